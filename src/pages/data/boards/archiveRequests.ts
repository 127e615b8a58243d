/*
 * Sends the requests for a board's archive: listing archived cards and sections page by page,
 * restoring them, and deleting a card for good or bad input alike as the service decides. The two
 * lists share one query builder. Nothing here writes to the store, so callers have to handle the
 * returned records themselves.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { Page, RecordData } from '../rest/RecordData';

/**
 * Every field is optional. createArchiveQuery fills in the page size and the time, so an empty
 * range asks for the newest page.
 */
export interface ArchiveRange {
  readonly limit?: number | undefined;
  /** Only returns items from before this time, in epoch milliseconds. */
  readonly before?: number | undefined;
  /** Only returns items whose name contains this text. */
  readonly search?: string | undefined;
}

/** What belongs to an archived card. It is not in the store. */
export interface ArchivedCardContent {
  /**
   * A missing list has to be handled apart from an empty one, as each of these may be undefined.
   */
  readonly cardChecklist?: readonly RecordData<'cardChecklist'>[] | undefined;
  readonly checklistItem?: readonly RecordData<'checklistItem'>[] | undefined;
  readonly cardAttachment?: readonly RecordData<'cardAttachment'>[] | undefined;
  readonly customFieldValue?: readonly RecordData<'customFieldValue'>[] | undefined;
}

export interface ArchivedSection {
  readonly id: string;
  readonly name: string;
  /**
   * The section comes with a number and not with its cards.
   */
  readonly cardCount: number;
  readonly creationDate: number;
}

/**
 * The default time is taken anew at each call. To go on to older items, the caller must pass
 * `before`, or the request starts from the present again.
 */
function createArchiveQuery(boardId: string, { limit = 20, before = Date.now(), search }: ArchiveRange) {
  // An empty search text becomes undefined, which means no filter by name.
  return { boardId, pageSize: limit, before, search: search || undefined };
}

export async function fetchSyncHttpBoardArchiveCards(
  authToken: AuthToken,
  boardId: string,
  range: ArchiveRange = {},
  signal?: AbortSignal,
): Promise<Page<RecordData<'card'> & ArchivedCardContent>> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardArchiveCards',
    authToken,
    path: SERVICE_PATHS.archivedCards,
    query: createArchiveQuery(boardId, range),
    signal,
  });
  // The type is only asserted. The JSON is returned without a check.
  return response.json();
}

export async function fetchSyncHttpBoardArchiveSections(
  authToken: AuthToken,
  boardId: string,
  range: ArchiveRange = {},
  signal?: AbortSignal,
): Promise<Page<ArchivedSection>> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardArchiveSections',
    authToken,
    path: SERVICE_PATHS.archivedSections,
    query: createArchiveQuery(boardId, range),
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpRestoreArchiveCard(
  authToken: AuthToken,
  cardId: string,
  signal?: AbortSignal,
): Promise<RecordData<'card'>> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpRestoreArchiveCard',
    authToken,
    path: SERVICE_PATHS.restoreCard,
    body: { cardId },
    signal,
  });
  // Unlike the restoring of a section, this hands the restored card back to the caller directly.
  return response.json();
}

/** The next sync delivers the section and the cards that were archived with it. */
export async function fetchSyncHttpRestoreArchiveSection(
  authToken: AuthToken,
  sectionId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpRestoreArchiveSection',
    authToken,
    path: SERVICE_PATHS.restoreSection,
    body: { sectionId },
    signal,
  });
}

/**
 * Takes the card's ID alone, without its board. The response body is ignored, so success shows
 * only in the promise being fulfilled.
 */
export async function fetchSyncHttpDeleteArchiveCard(
  authToken: AuthToken,
  cardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteArchiveCard',
    authToken,
    path: SERVICE_PATHS.deleteCard,
    body: { cardId },
    signal,
  });
}
