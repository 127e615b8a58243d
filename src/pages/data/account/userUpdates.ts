import type { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';
import { updateRecord } from '../updates/changeRecord';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

interface UsersUpdate {
  users: ReadonlyMap<string, UserDetailsSyncRecord>;
  updates: Iterable<RecordEdit<'user'>>;
  clientSyncCounter: number;
}

export function updateUser(update: RecordUpdate<'user'>): UserDetailsSyncRecord {
  return updateRecord('user', update);
}

export function updateUsers({ users, ...batch }: UsersUpdate): { users: Map<string, UserDetailsSyncRecord> } {
  const rules = { caller: 'updateUsers', noun: 'user', update: updateUser };
  return { users: updateRecords(rules, { records: users, ...batch }) };
}
