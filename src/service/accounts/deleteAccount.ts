import { assertCanLeave } from '../boards/assertCanLeave';
import { membershipsOf, removeMembers } from '../boards/members';
import { keyOf } from '../kinds/RecordKind';
import type { RecordChanges } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** Throws if the user is the only admin of a workspace or board, or the only member of a grocery board. */
export function deleteAccount(database: ServiceDatabase, changes: RecordChanges, user: string): void {
  const memberships = membershipsOf(changes, user);
  assertCanLeave(user, memberships);
  for (const record of memberships) removeMembers(changes, record, [user]);
  database.run('DELETE FROM record WHERE scope = ?', keyOf('user', user));
  database.run("DELETE FROM document WHERE kind = 'calendarAccount' AND owner = ?", keyOf('user', user));
  database.run('DELETE FROM account WHERE id = ?', user);
}
