import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { assertCanLeave } from './assertCanLeave';
import { membershipsOf, removeMembers } from './members';

/**
 * Removes the user from the workspace; the member rules then remove them from its boards. Throws if the user
 * is the last admin or member that one of these needs.
 */
export function leaveSpace(changes: RecordChanges, space: StoredRecord, user: string): void {
  const memberships = membershipsOf(changes, user).filter(
    ({ id, data }) => id === space.id || data.spaceId === space.id,
  );
  assertCanLeave(user, memberships);
  removeMembers(changes, space, [user]);
}
