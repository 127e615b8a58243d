import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';

/** The minimum time for which a replaced record is kept, in milliseconds. */
const RETENTION_TIME = 60_000;
/**
 * The most recent records are kept beyond `RETENTION_TIME`, because a window can be suspended and a dialog
 * can hold on to its copy for a long time.
 */
const MIN_RETAINED_RECORDS = 1000;
const MAX_VERSIONS = 20;

interface Versions {
  replacedAt: number;
  records: StoreRecord[];
}

/** Whether both copies are based on the same version from the service. */
function isSameVersion(a: StoreRecord, b: StoreRecord): boolean {
  return a.lastUpdateDate === b.lastUpdateDate && getUserDate(a) === getUserDate(b);
}

/** Whether `a` is based on an older version from the service than `b`. */
export function isOlderVersion(a: StoreRecord, b: StoreRecord): boolean {
  const isEarlier = (first: unknown, second: unknown) => Number(first ?? 0) < Number(second ?? 0);
  return isEarlier(a.lastUpdateDate, b.lastUpdateDate) || isEarlier(getUserDate(a), getUserDate(b));
}

/** Returns the update time of the record's per-user fields, if it has any. */
function getUserDate(record: StoreRecord): unknown {
  return 'userInfoLastUpdateDate' in record ? record.userInfoLastUpdateDate : undefined;
}

/**
 * Keeps recent versions of records that a response has replaced or removed. A page may still send a write
 * based on such a version, and comparing the write with that version shows which fields the page changed.
 */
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
    // Delete and re-insert the key to keep the map ordered from oldest to newest.
    this._versions.delete(key);
    this._versions.set(key, { replacedAt: now, records: [...records, record].slice(-MAX_VERSIONS) });
  }

  /** Returns the remembered version that `copy` was based on. */
  findOriginal<K extends StoreKind>(kind: K, copy: StoreRecords[K]): StoreRecords[K] | undefined {
    const records = this._versions.get(`${kind}/${copy.id}`)?.records ?? [];
    return records.findLast((record) => isSameVersion(record, copy)) as StoreRecords[K] | undefined;
  }

  clear(): void {
    this._versions.clear();
  }
}
