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
  /** `cardId` is the new card's. */
  values: { readonly taskId: string; readonly sectionId: string; readonly cardId: string };
  signal?: AbortSignal | undefined;
}

export async function fetchSyncHttpDuplicateCard(
  authToken: AuthToken,
  card: { readonly id: string },
  targetSectionId: string,
  values: { readonly position: string; readonly name: string },
  signal?: AbortSignal,
): Promise<RecordData<'card'>> {
  const { position, name } = values;
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpDuplicateCard',
    missingTokenMessage: 'Cannot duplicate card without auth token',
    authToken,
    path: SERVICE_PATHS.duplicateCard,
    body: { cardId: card.id, targetSectionId, card: { position, name } },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

/** The card comes, and the task leaves, with the next synchronisation. */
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

/** Moves cards to a section of another board, where they get new ids. Answers them in the given order. */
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

/** Takes the tag off all cards. */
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

/** The first day, on or after the due date, that fits the rule. */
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
