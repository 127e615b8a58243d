import { forbidden, ServiceError } from '../http/ServiceError';
import {
  type BoardPermission,
  boardPermissionsOf,
  type SpacePermission,
  spacePermissionsOf,
} from '../kinds/permissions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/** Returns the workspace. Throws unless the caller is a member and has the permission, if one is given. */
export function requireSpace(changes: RecordChanges, id: string, permission?: SpacePermission): StoredRecord {
  const space = changes.get('space', id);
  const level = levelOf(changes, space);
  if (level === null || (permission && !spacePermissionsOf(level).includes(permission))) throw forbidden();
  return space;
}

/**
 * Workspace admins have these permissions on every board, so that a board can be managed without its admin.
 */
const FOR_SPACE_ADMINS: readonly (string | undefined)[] = [
  'add_member_to_board',
  'remove_member_from_board',
  'edit_members',
  'archive_board',
];

/**
 * Returns the board. Throws unless the caller is a member and has the permission, if one is given, or has it
 * as a workspace admin.
 */
export function requireBoard(changes: RecordChanges, id: string, permission?: BoardPermission): StoredRecord {
  const board = changes.get('board', id);
  if (!hasBoardAccess(changes, board, permission)) throw forbidden();
  return board;
}

/** Whether `requireBoard` returns the board. */
export function hasBoardAccess(
  changes: RecordChanges,
  board: StoredRecord,
  permission?: BoardPermission,
): boolean {
  const level = levelOf(changes, board);
  if (level !== null && (!permission || boardPermissionsOf(level, board.data).includes(permission)))
    return true;
  const space = changes.get('space', board.data.spaceId);
  return FOR_SPACE_ADMINS.includes(permission) && levelOf(changes, space) === 'ADMIN';
}

/**
 * Returns what the caller wants to leave. Returns null if there is nothing to leave, because the client repeats a
 * request whose response it has not received.
 */
export function findToLeave(
  changes: RecordChanges,
  kind: 'space' | 'board' | 'groceryBoard',
  id: string,
): StoredRecord | null {
  const record = changes.find(kind, id);
  return record && levelOf(changes, record) !== null ? record : null;
}

export function levelOf(changes: RecordChanges, { scope }: StoredRecord): string | null {
  return changes.user === null ? null : changes.levelOf(changes.user, scope);
}

/**
 * Detects a create request that is retried after a lost response. Returns the existing record, or null if the
 * ID is new. Throws if the ID belongs to a record that the caller can't access.
 */
export function findAlreadyCreated(
  changes: RecordChanges,
  kind: 'space' | 'board' | 'groceryBoard',
  id: string,
): StoredRecord | null {
  const record = changes.find(kind, id);
  if (record && levelOf(changes, record) === null) throw new ServiceError(403, 'This ID is already in use');
  return record;
}
