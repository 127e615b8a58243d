/*
 * Sends the requests that change the state or settings of existing boards, and fetches the list of
 * archived ones. Each function makes a single call to `makePostRequest` or `makeGetRequest` and
 * keeps no state. Nothing is caught or stored here, so a rejected request reaches the caller, who
 * also has to bring the local store up to date where that is needed.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';

/**
 * This is a summary and not a `BoardRecord`: it has no members, rights or settings, so the
 * permission functions can't be used on it.
 */
export interface ArchivedBoard {
  readonly id: string;
  readonly spaceId: string;
  readonly name: string;
  readonly emoji?: string | null;
  /**
   * The time can be missing or null, so code that sorts by it needs a fallback.
   */
  readonly statusUpdateTime?: number | null;
}

/**
 * The two kinds of board come in separate lists, because an entry has no field that tells its
 * kind.
 */
export interface ArchivedBoards {
  readonly board: readonly ArchivedBoard[];
  readonly groceryBoard: readonly ArchivedBoard[];
}

export async function fetchSyncHttpArchiveBoard(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  // The response is awaited but dropped. Callers learn only that the request succeeded, or get the
  // rejection.
  await makePostRequest({
    requestName: 'fetchSyncHttpArchiveBoard',
    missingTokenMessage: 'Cannot archive board without auth token',
    authToken,
    path: SERVICE_PATHS.archiveBoard,
    body: { boardId },
    signal,
    includeBodyInError: true,
  });
}

export async function fetchSyncHttpLeaveBoard(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  // The body names no user, so the token alone determines who leaves. Whether the user may leave
  // is not checked here; `canMemberLeave` has the rule about the last admin.
  await makePostRequest({
    requestName: 'fetchSyncHttpLeaveBoard',
    missingTokenMessage: 'Cannot leave board without auth token',
    authToken,
    path: SERVICE_PATHS.leaveBoard,
    body: { boardId },
    signal,
    includeBodyInError: true,
  });
}

export async function fetchSyncHttpJoinBoard(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  // As with leaving, the token determines who joins, so this can't be used to add somebody else.
  await makePostRequest({
    requestName: 'fetchSyncHttpJoinBoard',
    missingTokenMessage: 'Cannot join board without auth token',
    authToken,
    path: SERVICE_PATHS.joinBoard,
    body: { boardId },
    signal,
  });
}

export async function fetchSyncHttpArchivedBoards(
  authToken: AuthToken,
  signal?: AbortSignal,
): Promise<ArchivedBoards> {
  // The request has no workspace filter. Callers that want the archived boards of one workspace
  // can select them by `spaceId`.
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpArchivedBoards',
    authToken,
    path: SERVICE_PATHS.archivedBoards,
    signal,
  });
  return response.json();
}

/** The next sync delivers the restored board. */
export async function fetchSyncHttpRestoreBoard({
  authToken,
  boardId,
  signal,
}: {
  authToken: AuthToken;
  boardId: string;
  signal?: AbortSignal | undefined;
}): Promise<void> {
  // Nothing is returned, so the caller can't put the board back into the store from this response.
  await makePostRequest({
    requestName: 'fetchSyncHttpRestoreBoard',
    authToken,
    path: SERVICE_PATHS.restoreBoard,
    body: { boardId },
    signal,
  });
}

export async function fetchSyncHttpTogglePrivateBoard(
  authToken: AuthToken,
  boardId: string,
  isPrivate: boolean,
  signal?: AbortSignal,
): Promise<void> {
  // The body carries the wanted state and not a command to flip it. Repeating a call with
  // `isPrivate` true asks for a private board again and doesn't make it public.
  await makePostRequest({
    requestName: 'fetchSyncHttpTogglePrivateBoard',
    missingTokenMessage: 'Cannot toggle private without auth token',
    authToken,
    path: SERVICE_PATHS.togglePrivateBoard,
    body: { boardId, isPrivate },
    signal,
    includeBodyInError: true,
  });
}

/** Replaces all custom permissions of the board. */
export async function fetchSyncHttpUpdateBoardCustomPermissions(
  authToken: AuthToken,
  boardId: string,
  customPermissions: BoardRecord['customPermissions'],
  signal?: AbortSignal,
): Promise<void> {
  // To change one override, pass the others along with it. If the board has overrides for
  // `archive_card` and `delete_card`, sending only the first drops the second.
  await makePostRequest({
    requestName: 'fetchSyncHttpUpdateBoardCustomPermissions',
    authToken,
    path: SERVICE_PATHS.boardCustomPermissions,
    body: { boardId, customPermissions },
    signal,
    includeBodyInError: true,
  });
}

/** Returns an e-mail address whose messages become cards in the section. Call again to change the section. */
export async function fetchSyncHttpEnableBoardEmail(
  authToken: AuthToken,
  boardId: string,
  defaultSectionId: string,
  signal?: AbortSignal,
): Promise<{ readonly email: string }> {
  // The section is sent along with the board each time, so there is no separate request for
  // changing it.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpEnableBoardEmail',
    authToken,
    path: SERVICE_PATHS.enableBoardEmail,
    body: { boardId, defaultSectionId },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

export async function fetchSyncHttpDisableBoardEmail(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  // The board ID is enough, as the address belongs to the board; neither the address nor the
  // section has to be known.
  await makePostRequest({
    requestName: 'fetchSyncHttpDisableBoardEmail',
    authToken,
    path: SERVICE_PATHS.disableBoardEmail,
    body: { boardId },
    signal,
    includeBodyInError: true,
  });
}

/** Returns a URL at which anyone can view the board. */
export async function fetchSyncHttpEnablePublicView(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<{ readonly url: string }> {
  // The URL comes from the service and is not built here, so callers must keep the returned value
  // if they want to show it.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpEnablePublicView',
    authToken,
    path: SERVICE_PATHS.enablePublicView,
    body: { boardId },
    signal,
  });
  return response.json();
}

export async function fetchSyncHttpDisablePublicView(
  authToken: AuthToken,
  boardId: string,
  signal?: AbortSignal,
): Promise<void> {
  // Only the board ID is sent, so the public view can be turned off without knowing its URL.
  await makePostRequest({
    requestName: 'fetchSyncHttpDisablePublicView',
    authToken,
    path: SERVICE_PATHS.disablePublicView,
    body: { boardId },
    signal,
  });
}
