import { minBy } from 'es-toolkit';
import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import { isSameVersion } from '../../model/store/recordVersions';
import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
import { type Fields, isSame } from './recordFields';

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

/** Ignores the sync counters and other bookkeeping, which would outweigh the edit itself. */
function countDifferences(kind: StoreKind, a: StoreRecord, b: StoreRecord): number {
  const { clientFields } = SYNC_LOGICS_BY_KIND[kind];
  const [first, second] = [a, b] as unknown as [Fields, Fields];
  return Object.keys(first).filter(
    (field) => !clientFields.has(field) && !isSame(first[field], second[field]),
  ).length;
}

/**
 * Keeps recent versions of records that have been replaced or removed. A page may still send a write based on
 * such a version, and comparing the write with that version shows which fields the page changed.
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
    if (records.at(-1) !== record) records.push(record);
    // Delete and re-insert the key to keep the map ordered from oldest to newest.
    this._versions.delete(key);
    this._versions.set(key, { replacedAt: now, records: records.slice(-MAX_VERSIONS) });
  }

  /**
   * Returns the remembered version that `copy` was based on. Local edits give several records the same version
   * from the service, so this picks the one from which `copy` is the smallest change.
   */
  findOriginal<K extends StoreKind>(kind: K, copy: StoreRecords[K]): StoreRecords[K] | undefined {
    const candidates = this._getAll(kind, copy.id).filter((record) => isSameVersion(record, copy));
    return minBy(candidates.reverse(), (record) => countDifferences(kind, copy, record) || Infinity);
  }

  /** Returns what the store last held of a record that has been removed. */
  findLatest<K extends StoreKind>(kind: K, id: string): StoreRecords[K] | undefined {
    return this._getAll(kind, id).at(-1);
  }

  clear(): void {
    this._versions.clear();
  }

  private _getAll<K extends StoreKind>(kind: K, id: string): readonly StoreRecords[K][] {
    return (this._versions.get(`${kind}/${id}`)?.records ?? []) as StoreRecords[K][];
  }
}
