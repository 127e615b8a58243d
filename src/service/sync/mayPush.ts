/*
 * Decides whether a user's level in a scope lets them set a field to a given value. The part of
 * the scope before the first slash selects the rule: spaces go by level and field, boards by the
 * permission that the change needs, and other scopes accept any user who has a level there. To ask
 * about creating a record, callers pass the field `id`.
 */
import { changesCards } from '../cards/findArchivedWith';
import { CardStatus } from '../kinds/enums';
import { type BoardPermission, boardPermissionsOf } from '../kinds/permissions';
import type { KindName, RecordData } from '../kinds/RecordKind';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

const MEMBER_WRITABLE_SPACE_FIELDS = ['metadata', 'aiFeatureConsent'];

function neededPermission(kind: KindName, field: string, value: unknown): BoardPermission {
  if (field !== 'status') return 'edit_board';
  // Restoring needs the same permission as archiving.
  if (kind === 'board') return 'archive_board';
  if (kind === 'card') {
    return value === CardStatus.ARCHIVED || value === CardStatus.ACTIVE ? 'archive_card' : 'delete_card';
  }
  return 'edit_board';
}

/**
 * Whether the pushing user's permission level in `scope` allows setting the field to this value. Pass the record
 * if it exists already.
 */
export function mayPush(
  changes: RecordChanges,
  scope: string,
  kind: KindName,
  field: string,
  value: unknown,
  record?: StoredRecord,
): boolean {
  const level = changes.user === null ? null : changes.levelOf(changes.user, scope);
  if (level === null) return false;
  const [owner] = scope.split('/');
  if (owner === 'space')
    return level === 'ADMIN' || (level === 'MEMBER' && MEMBER_WRITABLE_SPACE_FIELDS.includes(field));
  if (owner !== 'board') return true;
  const board: RecordData = changes.findByKey(scope)?.data ?? {};
  const permissions = boardPermissionsOf(level, board);
  // A section status change that affects cards needs two permissions: `archive_card` here and
  // `edit_board` from the general check below.
  if (kind === 'section' && field === 'status' && record && changesCards(changes, record)) {
    if (!permissions.includes('archive_card')) return false;
  }
  return permissions.includes(neededPermission(kind, field, value));
}
