import { assertCanLeave } from '../boards/assertCanLeave';
import { membershipsOf, removeMembers } from '../boards/members';
import { keyOf } from '../kinds/RecordKind';
import type { RecordChanges } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** Refuses while a workspace or board would be left with nobody to look after it. */
export function deleteAccount(database: ServiceDatabase, changes: RecordChanges, user: string): void {
  const left = membershipsOf(changes, user);
  assertCanLeave(user, left);
  for (const record of left) removeMembers(changes, record, [user]);
  database.run('DELETE FROM record WHERE scope = ?', keyOf('user', user));
  database.run('DELETE FROM account WHERE id = ?', user);
}
