import type { RecordChanges } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

export function findUser(database: ServiceDatabase, email: string): string | null {
  const sql = 'SELECT id FROM account WHERE email = ?';
  return database.first<{ id: string }>(sql, email.trim().toLowerCase())?.id ?? null;
}

/**
 * Returns the ID under which workspaces and boards list the person with this address. It is the address itself until
 * somebody has an account with it and, if the address was invited before, has proved that it is theirs.
 */
export function findMemberId(database: ServiceDatabase, changes: RecordChanges, email: string): string {
  const address = email.trim().toLowerCase();
  const hasOpenInvites = changes.scopesOf(address).length > 0;
  return (hasOpenInvites ? null : findUser(database, address)) ?? address;
}
