import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { assertCanLeave } from './assertCanLeave';
import { membershipsOf, removeMembers } from './members';

/** Takes somebody out of a workspace and so out of its boards; refuses while one of them needs the person. */
export function leaveSpace(changes: RecordChanges, space: StoredRecord, user: string): void {
  const left = membershipsOf(changes, user).filter(
    ({ id, data }) => id === space.id || data.spaceId === space.id,
  );
  assertCanLeave(user, left);
  removeMembers(changes, space, [user]);
}
