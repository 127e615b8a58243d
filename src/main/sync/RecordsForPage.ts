import { setImmediate as waitForEvents } from 'node:timers/promises';
import { EncodedData } from '../../base/EncodedData';
import type { StoreKind, StoreRecord } from '../../model/store/StoreRecords';
import type { SyncStoreSnapshot } from '../../model/store/SyncStoreSnapshot';
import { TYPES } from '../../model/store/TYPES';

/** Encoding a slice takes a few milliseconds. */
const SLICE_SIZE = 1000;

interface EncodedList {
  records: readonly StoreRecord[];
  data: EncodedData;
}

/**
 * Encodes the records for the first page while the browser is still starting, because that page shows nothing until
 * it has read them.
 */
export class RecordsForPage {
  private readonly _lists = new Map<StoreKind, EncodedList>();

  async prepare(store: SyncStoreSnapshot): Promise<void> {
    for (const kind of TYPES) {
      const records: readonly StoreRecord[] = [...store[kind].values()];
      if (records.length < SLICE_SIZE) continue;
      const parts: EncodedData[] = [];
      for (let start = 0; start < records.length; start += SLICE_SIZE) {
        await waitForEvents();
        parts.push(EncodedData.of(records.slice(start, start + SLICE_SIZE)));
      }
      this._lists.set(kind, { records, data: EncodedData.fromLists(parts) });
    }
  }

  /** Returns the kind's records, encoded if they are still the ones that were prepared. */
  take(kind: StoreKind, store: SyncStoreSnapshot): EncodedData | readonly StoreRecord[] {
    const records: readonly StoreRecord[] = [...store[kind].values()];
    const list = this._lists.get(kind);
    this._lists.delete(kind);
    const isCurrent =
      list?.records.length === records.length && records.every((record, i) => record === list.records[i]);
    return list && isCurrent ? list.data : records;
  }
}
