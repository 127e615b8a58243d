/*
 * Sends the workspace requests to the service, with one function per endpoint. Each function takes
 * the auth token and an optional abort signal, picks its path from `SERVICE_PATHS`, and leaves the
 * transport to `makeGetRequest` or `makePostRequest`. Functions that return data parse the JSON
 * body, while the others only wait for the request to finish. Nothing here touches the store, so
 * applying a result is up to the caller.
 */
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import type { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import type { WorkspaceTypeT } from '../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { createMemberIds, createMemberLevels } from '../members/memberLists';
import { type AuthToken, makeGetRequest, makePostRequest } from '../rest/makeRequest';
import type { RecordData } from '../rest/RecordData';

export interface SpaceBoards {
  readonly board: readonly RecordData<'board'>[];
  readonly groceryBoard: readonly RecordData<'groceryBoard'>[];
}

/**
 * An option that is left out or undefined is sent as false.
 */
export interface SpaceBoardsOptions {
  includeArchived?: boolean | undefined;
  /** Private boards that the user is a member of are always included. */
  includePrivate?: boolean | undefined;
  includeGrocery?: boolean | undefined;
}

/**
 * The caller chooses the `id`, so it is known before the service answers. Besides it, only the
 * name is required.
 */
export interface NewWorkspace {
  id: string;
  spaceName: string;
  spaceDescription?: string | undefined;
  spaceType?: WorkspaceTypeT | undefined;
  metadata?: SpaceRecord['metadata'] | undefined;
  signal?: AbortSignal | undefined;
}

export interface NewWorkspaceMember {
  readonly memberEmail: string;
  readonly permission: WorkspacePermissionLevel;
}

/**
 * Taken from the record's own field, so the response to a member change has the same type as
 * `members` in a workspace record.
 */
type Members = SpaceRecord['members'];

/**
 * Joins the workspace ID with the setting to change. With `{ aiFeaturesEnabled: boolean }` as
 * `Values`, `values` holds `aiFeaturesEnabled` and `spaceId`.
 */
interface ToggleRequest<Values> {
  authToken: AuthToken;
  values: Values & { readonly spaceId: string };
  signal?: AbortSignal | undefined;
}

/**
 * Creates the workspace and returns its data as the service answers it. An omitted description
 * becomes an empty string, while an omitted type or metadata stays undefined.
 */
export async function fetchSyncHttpCreateWorkspace({
  authToken,
  id,
  spaceName,
  spaceDescription = '',
  spaceType,
  metadata,
  signal,
}: NewWorkspace & { authToken: AuthToken }): Promise<RecordData<'space'>> {
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpCreateWorkspace',
    authToken,
    path: SERVICE_PATHS.createSpace,
    body: { id, name: spaceName, description: spaceDescription, spaceType, metadata },
    signal,
  });
  return response.json();
}

/** Fetches all boards of a workspace that the user may see, including those the user is not a member of. */
export async function fetchSyncHttpGetBoardsBySpace(
  authToken: AuthToken,
  spaceId: string,
  { includeArchived = false, includePrivate = false, includeGrocery = false }: SpaceBoardsOptions = {},
  signal?: AbortSignal,
): Promise<SpaceBoards> {
  // The defaults turn missing options into explicit flags: `{ includeArchived: true }` gives true
  // for archived boards and false for the other two.
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpGetBoardsBySpace',
    authToken,
    path: SERVICE_PATHS.spaceBoards,
    query: { spaceId, includeArchived, includePrivate, includeGrocery },
    signal,
  });
  return response.json();
}

/** Returns all members of the workspace after the change. */
export async function addWorkspaceMembers(
  authToken: AuthToken,
  spaceId: string,
  members: readonly NewWorkspaceMember[],
  signal?: AbortSignal,
): Promise<Members> {
  const response = await makePostRequest({
    requestName: 'addWorkspaceMembers',
    authToken,
    path: SERVICE_PATHS.addSpaceMembers,
    body: { spaceId, members },
    signal,
  });
  return response.json();
}

/** Returns the remaining members. */
export async function removeWorkspaceMember(
  authToken: AuthToken,
  spaceId: string,
  publicUserId: string,
  signal?: AbortSignal,
): Promise<Members> {
  // The body takes a list of members even for one removal, so the single ID is wrapped in an
  // array.
  const response = await makePostRequest({
    requestName: 'removeWorkspaceMember',
    authToken,
    path: SERVICE_PATHS.removeSpaceMembers,
    body: { spaceId, members: createMemberIds([publicUserId]) },
    signal,
  });
  return response.json();
}

/** `levels` is keyed by public user ID. Returns all members of the workspace after the change. */
export async function fetchSyncHttpUpdateWorkspaceMembers(
  authToken: AuthToken,
  spaceId: string,
  levels: Readonly<Record<string, WorkspacePermissionLevel>>,
  signal?: AbortSignal,
): Promise<Members> {
  // `createMemberLevels` is given a map, so the plain object is converted first, with one entry
  // per public user ID.
  const response = await makePostRequest({
    requestName: 'fetchSyncHttpUpdateWorkspaceMembers',
    authToken,
    path: SERVICE_PATHS.updateSpaceMembers,
    body: { spaceId, members: createMemberLevels(new Map(Object.entries(levels))) },
    signal,
  });
  return response.json();
}

/** If the user may not invite directly, this creates a request for the workspace's admins to approve. */
export async function inviteWorkspaceMember(
  authToken: AuthToken,
  spaceId: string,
  email: string,
  boardId?: string,
  signal?: AbortSignal,
): Promise<void> {
  // The response is dropped, so a caller can't tell from the result whether an invitation or a
  // request for approval came of it.
  await makePostRequest({
    requestName: 'inviteWorkspaceMember',
    authToken,
    path: SERVICE_PATHS.inviteSpaceMember,
    body: { spaceId, email, boardId },
    signal,
  });
}

export async function fetchSyncHttpLeaveWorkspace(
  authToken: AuthToken,
  spaceId: string,
  signal?: AbortSignal,
): Promise<void> {
  // The body names only the workspace, so the auth token is what tells who is leaving.
  await makePostRequest({
    requestName: 'fetchSyncHttpLeaveWorkspace',
    authToken,
    path: SERVICE_PATHS.leaveSpace,
    body: { spaceId },
    signal,
  });
}

export async function fetchSyncHttpDeleteWorkspace(
  authToken: AuthToken,
  spaceId: string,
  signal?: AbortSignal,
): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpDeleteWorkspace',
    authToken,
    path: SERVICE_PATHS.deleteSpace,
    body: { spaceId },
    signal,
  });
}

export async function fetchSyncHttpWorkspaceInviteUrl(
  authToken: AuthToken,
  spaceId: string,
  signal?: AbortSignal,
): Promise<{ readonly url: string }> {
  const response = await makeGetRequest({
    requestName: 'fetchSyncHttpWorkspaceInviteUrl',
    authToken,
    path: SERVICE_PATHS.spaceInviteUrl,
    query: { spaceId },
    signal,
  });
  // Resolves to the whole object, from which `useSyncWorkspaceInviteUrl` takes the `url`.
  return response.json();
}

export async function fetchSyncHttpToggleAiFeatures({
  authToken,
  values: { spaceId, aiFeaturesEnabled },
  signal,
}: ToggleRequest<{ readonly aiFeaturesEnabled: boolean }>): Promise<void> {
  // Sends the wanted state and not a flip, despite the name, so repeating a call with the same
  // value asks for the same state.
  await makePostRequest({
    requestName: 'fetchSyncHttpToggleAiFeatures',
    authToken,
    path: SERVICE_PATHS.toggleAiFeatures,
    body: { spaceId, aiFeaturesEnabled },
    signal,
  });
}

/**
 * The setting is a mode and not a boolean. `setCheckboxVisibility` writes it to the store before
 * calling this, and needs a failure to reject here so that it can restore the former mode.
 */
export async function fetchSyncHttpToggleCheckboxVisibility({
  authToken,
  values: { spaceId, showCheckboxConfig },
  signal,
}: ToggleRequest<{ readonly showCheckboxConfig: ShowCardCheckboxMode }>): Promise<void> {
  await makePostRequest({
    requestName: 'fetchSyncHttpToggleCheckboxVisibility',
    authToken,
    path: SERVICE_PATHS.toggleCheckboxVisibility,
    body: { spaceId, showCheckboxConfig },
    signal,
  });
}
