/*
 * Passes a due date and a recurrence to the service, which does the calculation; nothing here
 * touches the store.
 */
import type { CardRecurrence } from '../../../model/records/CardRecurrence';
import type { CardDateValue } from '../../../model/utils/cardDueDate';
import { fetchSyncHttpCalculateFirstOccurrence } from '../rest/cardRequests';
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from './useServiceRequest';

/**
 * Callers give one object, which is unpacked into positional arguments. The optional signal lets
 * them abort a request that is no longer wanted.
 */
async function request(
  authToken: AuthToken,
  {
    dueDate,
    recurrence,
    signal,
  }: { dueDate: CardDateValue; recurrence: CardRecurrence; signal?: AbortSignal },
) {
  return fetchSyncHttpCalculateFirstOccurrence(authToken, dueDate, recurrence, signal);
}

/** Gives a function that asks when a repeating card is first due. */
export function useSyncCalculateFirstOccurrence() {
  return useServiceRequest(request);
}
