import { mapValues, omit } from 'es-toolkit';
import { areRecordsEqual } from '../../model/store/areRecordsEqual';
import { SYNC_LOGICS_BY_KIND } from '../../model/store/logics/SYNC_LOGICS';
import { toModel } from '../../model/store/logics/toModel';
import { mapKinds } from '../../model/store/mapKinds';
import { isOlderVersion, isSameVersion, isSuperseded } from '../../model/store/recordVersions';
import type { StoreKind, StoreRecord, StoreRecords } from '../../model/store/StoreRecords';
import type { SyncStore } from '../../model/store/SyncStore';
import { TYPES } from '../../model/store/TYPES';
import type { UnsyncedChanges } from '../../model/store/UnsyncedChanges';
import { digestValue } from './digestValue';
import { ReplacedRecords } from './ReplacedRecords';
import { type Fields, getTimeField, isSame, SERVICE_FIELDS } from './recordFields';
import { guessOriginal, keepLaterEdits, rebaseWrite, withEarlierEdits } from './staleWrites';

interface FieldEdit {
  /**
   * Digests of the older values that the service may still return: first the value before the edit, then each
   * intermediate value that a request has sent.
   */
  earlier: string[];
  /** The digest of the current local value. */
  value: string;
  /**
   * The update time that the edit was based on. For a field without an update time, it is the record's
   * `lastUpdateDate`, and it is only kept if the service may have to settle a conflict.
   */
  updateTime: unknown;
  /** The `clientSyncCounter` at the latest edit. Requests with a higher sync ID include the edit. */
  counter: number;
  /**
   * Set if the user had not seen the record's latest version, and the field has no update time of its own. The
   * whole record was then dated back, so the service may refuse the edits of other such fields as well.
   */
  isBackdating?: boolean;
}

/** The unacknowledged local edits of one record. This object is stored on disk as JSON. */
export interface RecordEdits {
  /**
   * The `clientSyncCounter` when the record was created locally. Absent if the record came from the service.
   */
  madeAt?: number;
  fields: Record<string, FieldEdit>;
}

/** A record with edits that the service has not acknowledged. */
export interface UnsyncedRecord {
  kind: StoreKind;
  record: StoreRecord;
  edits: RecordEdits;
}

/**
 * An edit of these fields is pushed even after a conflicting change has arrived. The service merges the sets
 * by element, and gives a text that it refuses back to its writer as a notification.
 */
const FIELDS_SETTLED_BY_SERVICE = new Set([
  ...['owners', 'tags', 'labels'],
  ...['title', 'name', 'note', 'description', 'displayName', 'value'],
]);

/** Whether the service has returned this record at least once. */
function isKnownToService(record: StoreRecord | undefined): boolean {
  return Boolean(record?.lastUpdateDate);
}

/**
 * Sets missing update times to 0, which means "this client has seen no version of the field". The service may
 * already have a new record if the response was lost, and another user may have edited it since. The service
 * accepts a value without an update time unconditionally, which would overwrite that user's edit.
 */
function zeroMissingUpdateTimes(record: StoreRecord): void {
  const fields = record as unknown as Fields;
  for (const field of Object.keys(fields)) {
    if (field.endsWith('UpdateTime') || field === 'lastUpdateDate') fields[field] ??= 0;
  }
}

/** Returns the edits made after request `syncId` was built, or undefined if there are none. */
function findEditsSince(edits: RecordEdits, syncId: number): RecordEdits | undefined {
  const fields = Object.entries(edits.fields).filter(([, { counter }]) => counter >= syncId);
  const isNew = edits.madeAt !== undefined && edits.madeAt >= syncId;
  return isNew || fields.length > 0 ? { ...edits, fields: Object.fromEntries(fields) } : undefined;
}

/**
 * Tracks each locally edited field until the response to a request that included the edit arrives. Before
 * that, a response or server push can still contain the old value, which must not overwrite the edit.
 */
export class LocalEdits {
  private readonly _edits = mapKinds(() => new Map<string, RecordEdits>());
  private readonly _replaced = new ReplacedRecords();

  constructor(private readonly _store: SyncStore) {}

  get(kind: StoreKind, id: string): RecordEdits | undefined {
    return this._edits[kind].get(id);
  }

  /** Restores edits that were loaded from disk. */
  restore({ kind, record, edits }: UnsyncedRecord): void {
    this._edits[kind].set(record.id, edits);
  }

  clear(): void {
    for (const edits of Object.values(this._edits)) edits.clear();
    this._replaced.clear();
  }

  /**
   * Records which fields a page's write has changed, and returns the record to put into the store, or undefined
   * if the write is obsolete. Only the changed fields are applied, because a response or another window may have
   * changed the others. `shown` is the copy that the write replaced in the page's mirror.
   */
  applyWrite<K extends StoreKind>(
    kind: K,
    data: Partial<StoreRecords[K]>,
    shown?: StoreRecords[K],
  ): StoreRecords[K] | undefined {
    const written = toModel(kind, data);
    if (!isKnownToService(written)) zeroMissingUpdateTimes(written);
    // The first sync lists no removals, so it couldn't remove a record that was added before it.
    const isObsolete = this._store.isFirstSync || isSuperseded(this._store, kind, written);
    if (written.dirty !== 1 && isObsolete) return undefined;
    // Custom fields are saved through their own REST requests, not through sync.
    if (kind === 'customField') return written;
    const current = this._get(kind, written.id);
    const { fields = {} } = this.get(kind, written.id) ?? {};
    if (written.dirty !== 1) {
      // A clean record comes from one of the page's REST requests and may predate the local edits.
      if (current) reapplyFields(written, current, fields);
      return written;
    }
    if (!current) this._edits[kind].set(written.id, { madeAt: this._store.clientSyncCounter, fields });
    // A missing record may not be new: a response may have removed it since the page made its copy.
    const base = current ?? this._replaced.findLatest(kind, written.id);
    if (!base) {
      this._recordFirstValues(kind, written);
      return written;
    }
    this._replaced.remember(kind, base);
    const original = this._findOriginal(kind, base, written, shown);
    // A page that has just created the record lacks the copy that another window has also created. Its counter may
    // lag behind that copy's.
    if (shown || isKnownToService(written)) keepLaterEdits(kind, written, original ?? base);
    const record = original ? rebaseWrite(kind, base, original, written) : written;
    this._recordEdits(kind, base, record, original);
    // The page may hold on to its own copy, which it showed until it received the rebased record.
    if (!areRecordsEqual(written, record)) this._replaced.remember(kind, written);
    this._replaced.remember(kind, record);
    return record;
  }

  /**
   * Returns the local edits made after request `syncId` was built; its response must not overwrite them.
   * Without a sync ID (a server push), all edits are returned.
   */
  getChangesSince(syncId: number | null | undefined): UnsyncedChanges {
    const since = syncId ?? 0;
    return {
      reapply: (kind, remote) => {
        const record = this._get(kind, remote.id);
        this._renewBackdatedEdits(kind, remote, since);
        const edits = this.get(kind, remote.id);
        if (record && edits) reapplyFields(remote, record, findEditsSince(edits, since)?.fields ?? {});
      },
      mustKeep: (kind, id) => {
        const edits = this.get(kind, id);
        if (!edits || this._get(kind, id)?.dirty !== 1) return false;
        return findEditsSince(edits, since) !== undefined;
      },
    };
  }

  /** Call before a response replaces or removes a record, because pages may still send writes based on it. */
  rememberReplaced(kind: StoreKind, id: string): void {
    const record = this._get(kind, id);
    if (record) this._replaced.remember(kind, record);
  }

  /**
   * Call after a response has updated or removed a record. Forgets the edits that the response acknowledged
   * and the edits that lost to a remote change.
   */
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

  /** Returns the records edited since request `sinceSyncId` was built. Pass 0 for all unsynced records. */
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

  /**
   * After the store has been replaced by a full sync, returns the record to put into the store in order to
   * restore the unsynced edits. Returns undefined if there is nothing left to restore.
   */
  reapplyAfterReset({ kind, record, edits }: UnsyncedRecord): StoreRecord | undefined {
    const current = this._get(kind, record.id);
    if (!current) {
      const { clientSyncCounter: counter } = this._store;
      const fields = mapValues(edits.fields, (edit) => ({ ...edit, counter }));
      this._edits[kind].set(record.id, { madeAt: counter, fields });
      // Clear the sync counters, because the count restarts after a sign-in.
      const stamps = SYNC_LOGICS_BY_KIND[kind].fieldsConfiguration.flatMap(({ syncCounter }) =>
        syncCounter ? [[syncCounter, null]] : [],
      );
      return toModel(kind, { ...record, ...Object.fromEntries(stamps) });
    }
    const copy = toModel(kind, current);
    // The user may have edited the same record again before the earlier edits could be read from the disk.
    const laterFields = Object.keys(this.get(kind, record.id)?.fields ?? {});
    reapplyFields(copy, record, omit(edits.fields, laterFields));
    if (copy.dirty !== 1) return undefined;
    this._recordEdits(kind, current, copy);
    return copy;
  }

  /**
   * If request `syncId` dated the record back for the sake of one edit, the other edits count as made after the
   * request. They are then sent again with the record's new date, unless the service accepted them.
   */
  private _renewBackdatedEdits(kind: StoreKind, remote: StoreRecord, syncId: number): void {
    const edits = this.get(kind, remote.id);
    const wasSent = ({ counter }: FieldEdit) => counter < syncId;
    if (!edits || !Object.values(edits.fields).some((edit) => edit.isBackdating && wasSent(edit))) return;
    const { clientSyncCounter: counter } = this._store;
    const fields = mapValues(edits.fields, (edit, field) => {
      const isUntimed = getTimeField(remote as unknown as Fields, field) === 'lastUpdateDate';
      return isUntimed && !edit.isBackdating && wasSent(edit) ? { ...edit, counter } : edit;
    });
    this._edits[kind].set(remote.id, { ...edits, fields });
  }

  private _get<K extends StoreKind>(kind: K, id: string): StoreRecords[K] | undefined {
    return (this._store[kind] as ReadonlyMap<string, StoreRecords[K]>).get(id);
  }

  /** Returns the version that the page changed, or undefined if the page's copy is newer than the stored one. */
  private _findOriginal<K extends StoreKind>(
    kind: K,
    base: StoreRecords[K],
    written: StoreRecords[K],
    shown: StoreRecords[K] | undefined,
  ): StoreRecords[K] | undefined {
    if (shown && isSameVersion(shown, written)) {
      const original = toModel(kind, shown);
      if (!isKnownToService(original)) zeroMissingUpdateTimes(original);
      return original;
    }
    const isNewer = !isOlderVersion(written, base) && !isSameVersion(written, base);
    if (isNewer && this._get(kind, base.id)) return undefined;
    const found = this._replaced.findOriginal(kind, written) ?? guessOriginal(kind, written, base);
    return withEarlierEdits(kind, found, written);
  }

  /**
   * Another client may have created the same record, because some IDs are derived from what a record belongs to.
   * The service must then receive this client's texts as well, in order to give them back.
   */
  private _recordFirstValues(kind: StoreKind, record: StoreRecord): void {
    const { clientSyncCounter: counter } = this._store;
    const values = Object.entries(record).filter(
      ([field, value]) => FIELDS_SETTLED_BY_SERVICE.has(field) && !isSame(value, null) && value !== '',
    );
    const fields = Object.fromEntries(
      values.map(([field, value]): [string, FieldEdit] => [
        field,
        { earlier: [digestValue(null)], value: digestValue(value), updateTime: 0, counter },
      ]),
    );
    this._edits[kind].set(record.id, { madeAt: counter, fields });
  }

  /** `seen` is the version that the page showed, if that differs from the stored one. */
  private _recordEdits<K extends StoreKind>(
    kind: K,
    before: StoreRecords[K],
    after: StoreRecords[K],
    seen = before,
  ): void {
    const { clientSyncCounter: counter } = this._store;
    const edits = this.get(kind, after.id);
    const fields = { ...edits?.fields };
    const { clientFields } = SYNC_LOGICS_BY_KIND[kind];
    const [old, next, shown] = [before, after, seen] as unknown as [Fields, Fields, Fields];
    for (const field of Object.keys(next)) {
      if (clientFields.has(field) || SERVICE_FIELDS.test(field) || isSame(old[field], next[field])) continue;
      const edit = fields[field];
      const value = digestValue(next[field]);
      // An earlier edit may already have dated the record back.
      const isUntimed = getTimeField(next, field) === 'lastUpdateDate';
      // The record was dated back for another edit, but the page knows a later version.
      const isUpToDate = isUntimed && Number(shown.lastUpdateDate) > Number(old.lastUpdateDate);
      const isUnseen = isUntimed && !isUpToDate && !isSame(shown[field], old[field]);
      const isBackdated = isUnseen || Number(next.lastUpdateDate) < Number(old.lastUpdateDate);
      const needsDate = isBackdated || isUpToDate || FIELDS_SETTLED_BY_SERVICE.has(field);
      const { lastUpdateDate } = isUpToDate ? shown : next;
      const updateTime = next[`${field}UpdateTime`] ?? (needsDate ? lastUpdateDate : edit?.updateTime);
      const wasSent = edit !== undefined && edit.counter < counter;
      const earlier = wasSent ? [...edit.earlier, edit.value] : (edit?.earlier ?? [digestValue(old[field])]);
      const isBackdating = isBackdated || (!isUpToDate && edit?.isBackdating);
      fields[field] = { earlier, value, updateTime, counter, ...(isBackdating && { isBackdating }) };
    }
    if (Object.keys(fields).length > 0) this._edits[kind].set(after.id, { ...edits, fields });
  }
}

function reapplyFields(target: StoreRecord, source: StoreRecord, edits: RecordEdits['fields']): void {
  const [fields, local] = [target, source] as unknown as [Fields, Fields];
  for (const [field, edit] of Object.entries(edits)) {
    const { earlier, updateTime } = edit;
    if (isSame(fields[field], local[field])) {
      // A request with an intermediate value may still be on its way, so the last value must follow it.
      if (earlier.length > 1) fields.dirty = 1;
      continue;
    }
    const index = earlier.indexOf(digestValue(fields[field]));
    // An unknown value is a change by another client. It reached the service first, so it wins.
    const isConflict = index === -1;
    if (isConflict && !FIELDS_SETTLED_BY_SERVICE.has(field)) continue;
    fields[field] = local[field];
    fields.dirty = 1;
    // Keep the update time that the edit was based on. The service uses it to detect conflicting changes.
    if (isConflict) {
      const time = getTimeField(fields, field);
      fields[time] = updateTime ?? 0;
      if (time === 'lastUpdateDate') edit.isBackdating = true;
    } else if (index === 0 && updateTime != null) fields[getTimeField(fields, field)] = updateTime;
  }
}
