/*
 * Sends the POST requests that create, join, leave, archive and restore grocery boards and change
 * their members. Only creation reads an answer, the new board's record data. The others resolve
 * without a value, so a caller learns of success from the promise alone. Member lists go through
 * `createMemberLevels` or `createMemberIds` before they are sent.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { BoardMemberLevels } from '../boards/boardCreationRequests';
import { createMemberIds, createMemberLevels } from '../members/memberLists';
import { type AuthToken, makePostRequest } from '../rest/makeRequest';
import type { RecordData } from '../rest/RecordData';

interface NewGroceryBoard {
  authToken: AuthToken;
  /**
   * Chosen by the caller and sent along, so it is known before the service answers.
   */
  id: string;
  /**
   * Holds access levels as well as members, unlike the requests below that add or remove members
   * by ID alone.
   */
  members: BoardMemberLevels;
  name: string;
  position: string;
  spaceId: string;
  /** E-mail addresses to invite to both the workspace and the board. */
  spaceInvites?: readonly string[] | undefined;
  signal?: AbortSignal | undefined;
}

/**
 * A missing or undefined `spaceInvites` becomes an empty list, so the body has that field in
 * either case. JSON would drop an undefined one.
 */
export async function fetchSyncHttpCreateGroceryBoard({
  authToken,
  id,
  members,
  name,
  position,
  spaceId,
  spaceInvites = [],
  signal,
}: NewGroceryBoard): Promise<RecordData<'groceryBoard'>> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateGroceryBoard',
    authToken,
    path: SERVICE_PATHS.createGroceryBoard,
    body: { id, spaceId, name, members: createMemberLevels(members), spaceInvites, position },
    signal,
    includeBodyInError: true,
  });
  return response.json();
}

/**
 * The body names only the board. Who joins is not a parameter, and the same goes for leaving.
 */
export async function fetchSyncHttpJoinGroceryBoard(
  authToken: AuthToken,
  groceryBoardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpJoinGroceryBoard',
    missingTokenMessage: 'Cannot join board without auth token',
    authToken,
    path: SERVICE_PATHS.joinGroceryBoard,
    body: { groceryBoardId },
    signal,
  });
}

export async function fetchSyncHttpLeaveGroceryBoard(
  authToken: AuthToken,
  groceryBoardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpLeaveGroceryBoard',
    missingTokenMessage: 'Cannot leave board without auth token',
    authToken,
    path: SERVICE_PATHS.leaveGroceryBoard,
    body: { groceryBoardId },
    signal,
    includeBodyInError: true,
  });
}

export async function fetchSyncHttpArchiveGroceryBoard(
  authToken: AuthToken,
  groceryBoardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpArchiveGroceryBoard',
    missingTokenMessage: 'Cannot archive board without auth token',
    authToken,
    path: SERVICE_PATHS.archiveGroceryBoard,
    body: { groceryBoardId },
    signal,
    includeBodyInError: true,
  });
}

/** The next sync delivers the restored board. */
export async function fetchSyncHttpRestoreGroceryBoard(
  authToken: AuthToken,
  groceryBoardId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpRestoreGroceryBoard',
    authToken,
    path: SERVICE_PATHS.restoreGroceryBoard,
    body: { groceryBoardId },
    signal,
  });
}

/**
 * Accepts any objects that have a `publicUserId`, so richer member records can be passed as they
 * are. Only their IDs are sent, without a level.
 */
export async function fetchSyncHttpAddGroceryBoardMembers(
  authToken: AuthToken,
  groceryBoardId: string,
  members: readonly { readonly publicUserId: string }[],
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpAddGroceryBoardMembers',
    authToken,
    path: SERVICE_PATHS.addGroceryBoardMembers,
    body: { groceryBoardId, members: createMemberIds(members.map(({ publicUserId }) => publicUserId)) },
    signal,
  });
}

/**
 * Takes plain IDs instead of objects, but `createMemberIds` gives the body the same member format
 * as when adding.
 */
export async function fetchSyncHttpRemoveGroceryBoardMembers(
  authToken: AuthToken,
  groceryBoardId: string,
  publicUserIds: readonly string[],
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpRemoveGroceryBoardMembers',
    authToken,
    path: SERVICE_PATHS.removeGroceryBoardMembers,
    body: { groceryBoardId, members: createMemberIds(publicUserIds) },
    signal,
    includeBodyInError: true,
  });
}
