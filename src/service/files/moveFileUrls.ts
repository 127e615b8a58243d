import type { RecordChanges } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

/** The tables whose `data` clients fetch on demand instead of syncing it. */
const UNSYNCED_TABLES = ['document', 'activity', 'notification'];

/** Points the stored URLs of uploaded files at the service's new origin. Clients get the change by sync. */
export function moveFileUrls(
  database: ServiceDatabase,
  changes: RecordChanges,
  oldOrigin: string,
  newOrigin: string,
): void {
  const from = `${oldOrigin}/files/`;
  const to = `${newOrigin}/files/`;
  for (const { key } of database.all<{ key: string }>('SELECT key FROM record WHERE instr(data, ?)', from)) {
    const record = changes.findByKey(key);
    if (record) changes.set(record, JSON.parse(JSON.stringify(record.data).replaceAll(from, to)));
  }
  for (const table of UNSYNCED_TABLES) {
    database.run(`UPDATE ${table} SET data = replace(data, ?, ?) WHERE instr(data, ?)`, from, to, from);
  }
}
