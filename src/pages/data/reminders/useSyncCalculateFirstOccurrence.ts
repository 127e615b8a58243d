import type { CardDateValue } from '../../../model/cards/cardDueDate';
import type { CardRecurrence } from '../../../model/records/CardRecurrence';
import { fetchSyncHttpCalculateFirstOccurrence } from '../cards/cardRequests';
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';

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

/** Returns a function that requests the first due date of a recurring card from the service. */
export function useSyncCalculateFirstOccurrence() {
  return useServiceRequest(request);
}
