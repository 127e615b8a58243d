import {
  type CardDateValue,
  cardDueDateFromString,
  cardRecordDueDateToString,
} from '../../../model/cards/cardDueDate';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { CardRecurrence } from '../../../model/records/CardRecurrence';
import { type AuthToken, makePostRequest } from '../rest/makeRequest';
import type { RecordData } from '../rest/RecordData';

interface TaskConversion {
  authToken: AuthToken;
  /** `cardId` is the ID to give the new card. */
  values: { readonly taskId: string; readonly sectionId: string; readonly cardId: string };
  signal?: AbortSignal | undefined;
}

/** The service creates only one copy with the same ID. */
export async function fetchSyncHttpDuplicateCard(
  authToken: AuthToken,
  card: { readonly id: string },
  targetSectionId: string,
  values: { readonly id?: string; readonly position: string; readonly name: string },
  signal?: AbortSignal,
): Promise<RecordData<'card'>> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpDuplicateCard',
    missingTokenMessage: 'Cannot duplicate card without auth token',
    authToken,
    path: SERVICE_PATHS.duplicateCard,
    body: { cardId: card.id, targetSectionId, card: values },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

/** The next sync adds the card to the store and removes the task. */
export async function fetchSyncHttpConvertTaskToCard({
  authToken,
  values,
  signal,
}: TaskConversion): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpConvertTaskToCard',
    authToken,
    path: SERVICE_PATHS.createCardFromTask,
    body: values,
    signal,
  });
}

/**
 * Moves cards to a section of another board. Returns the moved cards, which have new IDs, in the order given.
 */
export async function fetchSyncHttpCardMove(
  authToken: AuthToken,
  cardIds: readonly string[],
  targetSectionId: string,
  signal?: AbortSignal,
): Promise<readonly RecordData<'card'>[]> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCardMove',
    authToken,
    path: SERVICE_PATHS.moveCards,
    body: { cardIds, targetSectionId },
    signal,
  });
  return response.json();
}

/** Also removes the tag from all cards. */
export async function fetchSyncHttpDeleteBoardTag(
  authToken: AuthToken,
  tagId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteBoardTag',
    authToken,
    path: SERVICE_PATHS.deleteTag,
    body: { tagId },
    signal,
  });
}

/** Returns the first day on or after the due date that matches the recurrence rule. */
export async function fetchSyncHttpCalculateFirstOccurrence(
  authToken: AuthToken,
  dueDate: CardDateValue,
  recurrence: CardRecurrence,
  signal?: AbortSignal,
): Promise<{ readonly firstOccurrence: CardDateValue }> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCalculateFirstOccurrence',
    missingTokenMessage: 'No auth token',
    authToken,
    path: SERVICE_PATHS.calculateFirstOccurrence,
    body: { dueDate: cardRecordDueDateToString(dueDate), recurrenceConfig: recurrence },
    signal,
  });
  const { firstOccurrence } = await response.json();
  return { firstOccurrence: cardDueDateFromString(firstOccurrence) };
}
