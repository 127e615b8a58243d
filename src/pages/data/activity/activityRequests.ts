import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { Page } from '../rest/RecordData';
import type { ActivityItem, ActivityUpdate } from './ActivityUpdate';

export interface FeedRange {
  /** The language of the texts. */
  readonly locale: string;
  readonly limit?: number | undefined;
  /** Requests the newest updates before this time, in epoch milliseconds. */
  readonly before?: number | undefined;
  /** Requests the oldest updates after this time, in epoch milliseconds. Takes precedence over `before`. */
  readonly after?: number | undefined;
}

const DEFAULT_LIMIT = 20;

/** How often an open feed is polled, in milliseconds. */
export const POLLING_INTERVAL = 10_000;

/** Builds the query for either newer (`after`) or older (`before`) updates, never both. */
export function createRangeQuery({ after, before = Date.now() }: Pick<FeedRange, 'after' | 'before'>) {
  return after ? { after } : { before };
}

export async function fetchSyncHttpCardActivity(
  authToken: AuthToken,
  cardId: string,
  { locale, limit = DEFAULT_LIMIT, chatOnly = false, ...range }: FeedRange & { readonly chatOnly?: boolean },
  signal?: AbortSignal,
): Promise<Page<ActivityUpdate>> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpCardActivity',
    authToken,
    path: `${SERVICE_PATHS.cardUpdates}/${encodeURIComponent(cardId)}`,
    query: {
      language: locale,
      pageSize: limit,
      ...createRangeQuery(range),
      chatOnly: chatOnly || undefined,
    },
    signal,
  });
  return response.json();
}

/** Posts a comment and returns it as a feed entry. The service accepts only one comment with the same ID. */
export async function fetchSyncHttpCardAddChatActivity(
  authToken: AuthToken,
  cardId: string,
  content: readonly ActivityItem[],
  // The browser itself repeats a request if the connection breaks before the response.
  commentId: string = crypto.randomUUID(),
  signal?: AbortSignal,
): Promise<ActivityUpdate> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCardAddChatActivity',
    authToken,
    path: `${SERVICE_PATHS.cardUpdates}/${encodeURIComponent(cardId)}/comment`,
    body: { content, commentId },
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpBoardActivity(
  authToken: AuthToken,
  boardId: string,
  { locale, limit = DEFAULT_LIMIT, ...range }: FeedRange,
  signal?: AbortSignal,
): Promise<Page<ActivityUpdate>> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpBoardActivity',
    authToken,
    path: `${SERVICE_PATHS.boardUpdates}/${encodeURIComponent(boardId)}`,
    query: { language: locale, pageSize: limit, ...createRangeQuery(range) },
    signal,
  });
  return response.json();
}

/** The service e-mails the whole feed to the user. */
export async function fetchSyncHttpExportBoardActivity(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makeGetRequest({
    requestName: 'fetchSyncHttpExportBoardActivity',
    authToken,
    path: `${SERVICE_PATHS.boardUpdates}/${encodeURIComponent(boardId)}/export`,
    signal,
  });
}

/** `config` selects the events that the user is notified about, and how often. */
export async function fetchSyncHttpBoardActivitySubscribe(
  authToken: AuthToken,
  boardId: string,
  config: Readonly<Record<string, unknown>>,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpBoardActivitySubscribe',
    authToken,
    path: SERVICE_PATHS.subscribeBoardActivity,
    body: { boardId, config },
    signal,
  });
}

export async function fetchSyncHttpBoardActivityUnsubscribe(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpBoardActivityUnsubscribe',
    authToken,
    path: SERVICE_PATHS.unsubscribeBoardActivity,
    body: { boardId },
    signal,
  });
}
