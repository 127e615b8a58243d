/*
 * Sends the three board membership requests, each as a POST with the board ID and a list of
 * members. Adding and updating send a level with each member, whereas removing sends bare IDs.
 * Nothing from the response is passed on: a caller learns just that the request finished or was
 * rejected.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import { type AuthToken, makePostRequest } from '../rest/makeRequest';
import { createMemberIds, createMemberLevels } from './memberLists';

/** Keyed by public user ID. */
type Levels = Readonly<Record<string, BoardPermissionLevel>>;

export async function fetchSyncHttpAddBoardMembers(
  authToken: AuthToken,
  boardId: string,
  members: Levels,
  signal?: AbortSignal,
): Promise<void> {
  // The record becomes a Map because createMemberLevels takes one. A record with the key 'u1' is
  // sent as a list with one entry, whose memberPuid is 'u1' and whose permission is that key's
  // level.
  await makePostRequest({
    requestName: 'fetchSyncHttpAddBoardMembers',
    authToken,
    path: SERVICE_PATHS.addBoardMembers,
    body: { boardId, members: createMemberLevels(new Map(Object.entries(members))) },
    signal,
  });
}

export async function fetchSyncHttpUpdateBoardMembers(
  authToken: AuthToken,
  boardId: string,
  members: Levels,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpUpdateBoardMembers',
    authToken,
    path: SERVICE_PATHS.updateBoardMembers,
    body: { boardId, members: createMemberLevels(new Map(Object.entries(members))) },
    signal,
    includeBodyInError: true,
  });
}

export async function fetchSyncHttpRemoveBoardMembers(
  authToken: AuthToken,
  boardId: string,
  publicUserIds: readonly string[],
  signal?: AbortSignal,
): Promise<void> {
  // Two IDs become two objects that hold a memberPuid and no permission.
  await makePostRequest({
    requestName: 'fetchSyncHttpRemoveBoardMembers',
    authToken,
    path: SERVICE_PATHS.removeBoardMembers,
    body: { boardId, members: createMemberIds(publicUserIds) },
    signal,
    includeBodyInError: true,
  });
}
