import { forbidden, ServiceError } from '../http/ServiceError';
import {
  type BoardPermission,
  boardPermissionsOf,
  type SpacePermission,
  spacePermissionsOf,
} from '../kinds/permissions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/** The workspace, if the caller belongs to it and has the right. */
export function requireSpace(changes: RecordChanges, id: string, right?: SpacePermission): StoredRecord {
  const space = changes.get('space', id);
  const level = levelOf(changes, space);
  if (level === null || (right && !spacePermissionsOf(level).includes(right))) throw forbidden();
  return space;
}

/** So that a board outlives whoever managed it, the workspace's admins may see to these on every board. */
const FOR_SPACE_ADMINS: readonly (string | undefined)[] = [
  'add_member_to_board',
  'remove_member_from_board',
  'edit_members',
  'archive_board',
];

/** The board, if the caller belongs to it and has the right. */
export function requireBoard(changes: RecordChanges, id: string, right?: BoardPermission): StoredRecord {
  const board = changes.get('board', id);
  const level = levelOf(changes, board);
  if (level !== null && (!right || boardPermissionsOf(level, board.data).includes(right))) return board;
  const space = changes.get('space', board.data.spaceId);
  if (FOR_SPACE_ADMINS.includes(right) && levelOf(changes, space) === 'ADMIN') return board;
  throw forbidden();
}

export function levelOf(changes: RecordChanges, { scope }: StoredRecord): string | null {
  return changes.user === null ? null : changes.levelOf(changes.user, scope);
}

/**
 * What a client made before and asks for again, because the answer was lost; null when it is new. An id that stands
 * for something of others is refused.
 */
export function findAlreadyCreated(
  changes: RecordChanges,
  kind: 'space' | 'board' | 'groceryBoard',
  id: string,
): StoredRecord | null {
  const record = changes.find(kind, id);
  if (record && levelOf(changes, record) === null) throw new ServiceError(403, 'This id is taken');
  return record;
}
