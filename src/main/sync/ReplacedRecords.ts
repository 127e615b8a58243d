import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';

/** Milliseconds for which every old copy is remembered. */
const RETENTION_TIME = 60_000;
/** So many records are remembered longer: a window may stand still for a while, and a dialog holds on to its copy. */
const MIN_RETAINED_RECORDS = 1000;
const MAX_VERSIONS = 20;

interface Versions {
  replacedAt: number;
  records: StoreRecord[];
}

/** Two copies of a record that the service sent at the same time. */
function isSameVersion(a: StoreRecord, b: StoreRecord): boolean {
  return a.lastUpdateDate === b.lastUpdateDate && getUserDate(a) === getUserDate(b);
}

/** The service has sent the second copy after the first. */
export function isOlderVersion(a: StoreRecord, b: StoreRecord): boolean {
  const isEarlier = (first: unknown, second: unknown) => Number(first ?? 0) < Number(second ?? 0);
  return isEarlier(a.lastUpdateDate, b.lastUpdateDate) || isEarlier(getUserDate(a), getUserDate(b));
}

/** The service's time of the last change of what only this user sees of the record. */
function getUserDate(record: StoreRecord): unknown {
  return 'userInfoLastUpdateDate' in record ? record.userInfoLastUpdateDate : undefined;
}

/** Records that an answer has replaced: for a while, pages go on writing on their old copies. */
export class ReplacedRecords {
  private readonly _versions = new Map<string, Versions>();

  remember(kind: StoreKind, record: StoreRecord): void {
    const now = Date.now();
    for (const [key, { replacedAt }] of this._versions) {
      if (now - replacedAt < RETENTION_TIME || this._versions.size <= MIN_RETAINED_RECORDS) break;
      this._versions.delete(key);
    }
    const key = `${kind}/${record.id}`;
    const records = this._versions.get(key)?.records ?? [];
    // Put at the end, so that the oldest come first.
    this._versions.delete(key);
    this._versions.set(key, { replacedAt: now, records: [...records, record].slice(-MAX_VERSIONS) });
  }

  /** The record that this copy was made of. */
  findOriginal<K extends StoreKind>(kind: K, copy: StoreRecords[K]): StoreRecords[K] | undefined {
    const records = this._versions.get(`${kind}/${copy.id}`)?.records ?? [];
    return records.findLast((record) => isSameVersion(record, copy)) as StoreRecords[K] | undefined;
  }

  clear(): void {
    this._versions.clear();
  }
}
