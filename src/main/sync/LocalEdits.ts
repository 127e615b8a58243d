import { mapValues } from 'es-toolkit';
import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import { toModel } from '../../model/store/logics/toModel';
import { mapKinds } from '../../model/store/mapKinds';
import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
import type { SyncStore } from '../../model/store/SyncStore';
import { TYPES } from '../../model/store/TYPES';
import type { UnsyncedChanges } from '../../model/store/UnsyncedChanges';
import { digestValue } from './digestValue';
import { isOlderVersion, ReplacedRecords } from './ReplacedRecords';
import { type Fields, isSame, SERVICE_FIELDS } from './recordFields';
import { guessOriginal, keepLaterEdits, rebaseWrite } from './staleWrites';

interface FieldEdit {
  /** Digests of what the service may hold: first the value that was changed, then those that requests carried. */
  earlier: string[];
  /** Digest of the value now. */
  value: string;
  /** The service's time of the value that was changed. */
  updateTime: unknown;
  /** The sync counter at the last change: requests with a higher id carry it. */
  counter: number;
}

/** What was changed of a record here. */
export interface RecordEdits {
  /** The sync counter when the record was made here; absent on those that the service sent. */
  madeAt?: number;
  fields: Record<string, FieldEdit>;
}

/** A record with changes that the service has not acknowledged. */
export interface UnsyncedRecord {
  kind: StoreKind;
  record: StoreRecord;
  edits: RecordEdits;
}

/** No answer could take them away again, so they go with what they lie in, changed or not. */
const KINDS_WITHOUT_REMOVAL: readonly StoreKind[] = ['customFieldValue', 'grocerySection'];

/** The service has sent it at least once. */
function isKnownToService(record: StoreRecord | undefined): boolean {
  return Boolean(record?.lastUpdateDate);
}

/**
 * The service may know a new record already, if its answer was lost, and others may have changed it since. To a value
 * without a time it would give way.
 */
function zeroMissingUpdateTimes(record: StoreRecord): void {
  const fields = record as unknown as Fields;
  for (const field of Object.keys(fields)) {
    if (field.endsWith('UpdateTime')) fields[field] ??= 0;
  }
}

/** What the requests up to this one did not carry, if anything. */
function findEditsSince(edits: RecordEdits, syncId: number): RecordEdits | undefined {
  const fields = Object.entries(edits.fields).filter(([, { counter }]) => counter >= syncId);
  const isNew = edits.madeAt !== undefined && edits.madeAt >= syncId;
  return isNew || fields.length > 0 ? { ...edits, fields: Object.fromEntries(fields) } : undefined;
}

/**
 * Remembers each field that was changed here until a request that carried it is answered. Until then an answer, or
 * a change that the service sends unasked, may bring back what the field held before.
 */
export class LocalEdits {
  private readonly _edits = mapKinds(() => new Map<string, RecordEdits>());
  private readonly _replaced = new ReplacedRecords();

  constructor(private readonly _store: SyncStore) {}

  get(kind: StoreKind, id: string): RecordEdits | undefined {
    return this._edits[kind].get(id);
  }

  /** Takes over what was remembered before a restart. */
  restore({ kind, record, edits }: UnsyncedRecord): void {
    this._edits[kind].set(record.id, edits);
  }

  clear(): void {
    for (const edits of Object.values(this._edits)) edits.clear();
    this._replaced.clear();
  }

  /** Gives what the store takes of a record that a page has written, and remembers what the page has changed. */
  applyWrite<K extends StoreKind>(kind: K, data: Partial<StoreRecords[K]>): StoreRecords[K] {
    const written = toModel(kind, data);
    if (!isKnownToService(written)) zeroMissingUpdateTimes(written);
    // Custom fields are sent by requests of their own.
    if (kind === 'customField') return written;
    const current = this._get(kind, written.id);
    const { fields = {} } = this.get(kind, written.id) ?? {};
    if (written.dirty !== 1) {
      // What a request of the page has brought may be older than the changes here.
      if (current) reapplyFields(written, current, fields);
      return written;
    }
    if (!current) {
      this._edits[kind].set(written.id, { madeAt: this._store.clientSyncCounter, fields });
      // An answer has taken it away while the page was writing.
      const removed = this._replaced.findOriginal(kind, written);
      if (removed) this._recordEdits(kind, removed, written);
      return written;
    }
    if (!isOlderVersion(written, current)) {
      keepLaterEdits(kind, written, current);
      this._recordEdits(kind, current, written);
      return written;
    }
    const original = this._replaced.findOriginal(kind, written) ?? guessOriginal(kind, written, current);
    keepLaterEdits(kind, written, original);
    this._recordEdits(kind, original, written);
    // The page's next write starts from this one.
    this._replaced.remember(kind, written);
    return rebaseWrite(kind, current, original, written);
  }

  /** What no answer can contain that settles the requests up to this one; without an id, none is settled. */
  getChangesSince(syncId: number | null | undefined): UnsyncedChanges {
    const since = syncId ?? 0;
    return {
      reapply: (kind, remote) => {
        const record = this._get(kind, remote.id);
        const edits = this.get(kind, remote.id);
        if (record && edits) reapplyFields(remote, record, findEditsSince(edits, since)?.fields ?? {});
      },
      mustKeep: (kind, id) => {
        const edits = this.get(kind, id);
        if (!edits || KINDS_WITHOUT_REMOVAL.includes(kind)) return false;
        return this._get(kind, id)?.dirty === 1 && findEditsSince(edits, since) !== undefined;
      },
    };
  }

  /** Before an answer replaces or removes a record: pages may still write on the old copy. */
  rememberReplaced(kind: StoreKind, id: string): void {
    const record = this._get(kind, id);
    if (record) this._replaced.remember(kind, record);
  }

  /** After an answer that contained the record, or took it away. */
  settle(kind: StoreKind, id: string, syncId: number | null | undefined): void {
    const edits = this.get(kind, id);
    if (!edits) return;
    const record = this._get(kind, id) as unknown as Fields | undefined;
    const remaining = Object.entries(edits.fields).filter(([field, { counter, value }]) => {
      const isAcknowledged = syncId != null && counter < syncId;
      return !isAcknowledged && record?.dirty === 1 && digestValue(record[field]) === value;
    });
    if (remaining.length > 0) this._edits[kind].set(id, { fields: Object.fromEntries(remaining) });
    else this._edits[kind].delete(id);
  }

  /** All changes made since the request with this id was built; 0: all. */
  getUnsyncedRecords(sinceSyncId: number): UnsyncedRecord[] {
    return TYPES.flatMap((kind) =>
      [...this._store.getAllDirtyIdsOf(kind)].flatMap((id) => {
        const record = this._get(kind, id);
        const all = this.get(kind, id);
        const edits = all && findEditsSince(all, sinceSyncId);
        return record && edits ? [{ kind, record, edits }] : [];
      }),
    );
  }

  /** The record to write so that the changes are there again, after the service has sent everything anew. */
  reapplyAfterReset({ kind, record, edits }: UnsyncedRecord): StoreRecord | undefined {
    const current = this._get(kind, record.id);
    if (!current) {
      const { clientSyncCounter: counter } = this._store;
      this._edits[kind].set(record.id, { fields: mapValues(edits.fields, (edit) => ({ ...edit, counter })) });
      // Requests are counted anew after a sign-in.
      const stamps = SYNC_LOGICS_BY_KIND[kind].fieldsConfiguration.flatMap(({ syncCounter }) =>
        syncCounter ? [[syncCounter, null]] : [],
      );
      return toModel(kind, { ...record, ...Object.fromEntries(stamps) });
    }
    const copy = toModel(kind, current);
    reapplyFields(copy, record, edits.fields);
    return copy.dirty === 1 ? copy : undefined;
  }

  private _get<K extends StoreKind>(kind: K, id: string): StoreRecords[K] | undefined {
    return (this._store[kind] as ReadonlyMap<string, StoreRecords[K]>).get(id);
  }

  private _recordEdits<K extends StoreKind>(kind: K, before: StoreRecords[K], after: StoreRecords[K]): void {
    const { clientSyncCounter: counter } = this._store;
    const edits = this.get(kind, after.id);
    const fields = { ...edits?.fields };
    const { clientFields } = SYNC_LOGICS_BY_KIND[kind];
    const [old, next] = [before as unknown as Fields, after as unknown as Fields];
    for (const field of Object.keys(next)) {
      if (clientFields.has(field) || SERVICE_FIELDS.test(field) || isSame(old[field], next[field])) continue;
      const edit = fields[field];
      const value = digestValue(next[field]);
      if (!edit) {
        const updateTime = old[`${field}UpdateTime`];
        fields[field] = { earlier: [digestValue(old[field])], value, updateTime, counter };
      } else {
        const wasSent = edit.counter < counter;
        const earlier = wasSent ? [...edit.earlier, edit.value] : edit.earlier;
        fields[field] = { ...edit, earlier, value, counter };
      }
    }
    if (Object.keys(fields).length > 0) this._edits[kind].set(after.id, { ...edits, fields });
  }
}

function reapplyFields(target: StoreRecord, source: StoreRecord, edits: RecordEdits['fields']): void {
  const [fields, local] = [target, source] as unknown as [Fields, Fields];
  for (const [field, { earlier, updateTime }] of Object.entries(edits)) {
    if (isSame(fields[field], local[field])) continue;
    const index = earlier.indexOf(digestValue(fields[field]));
    // New to this client: somebody else's change, which wins.
    if (index === -1) continue;
    fields[field] = local[field];
    fields.dirty = 1;
    // By the time of the value that was changed, the service sees whether somebody else was faster.
    if (index === 0 && updateTime) fields[`${field}UpdateTime`] = updateTime;
  }
}
