import type { ServiceDatabase } from '../storage/ServiceDatabase';

export function findUser(database: ServiceDatabase, email: string): string | null {
  const sql = 'SELECT id FROM account WHERE email = ?';
  return database.first<{ id: string }>(sql, email.trim().toLowerCase())?.id ?? null;
}
