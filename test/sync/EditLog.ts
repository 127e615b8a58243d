/** One user's change of one field. Values are JSON texts. */
export interface Edit {
  /** A card has another ID after moving to another board. Edits under two IDs conflict, even on one device. */
  readonly recordId: string;
  readonly field: string;
  readonly value: string;
  /** The value that the user saw before the edit. */
  readonly seen: string;
  /** The service's time up to which the user had seen the changes of this field. */
  readonly seenAt: number;
  /** Whether the service currently has a reason other than a conflict to refuse the edit. */
  isRefusable(): boolean;
  /** False for a typed text that must be stored or given back to its writer, and has not been given back. */
  mayVanish(): boolean;
}

export interface StoredValue {
  readonly value: string;
  readonly time: number;
  /** The device whose push wrote the value, or undefined if the service itself did. */
  readonly device: string | undefined;
  /** Whether anybody can find the value, because its record was not deleted yet. */
  readonly isReachable: boolean;
  /** Whether moving the card has adapted the value to its new board. An edit of the earlier value may replace it. */
  readonly isAdapted?: boolean;
  /** The `recordId` of the edit that the value came from. */
  readonly recordId?: string | undefined;
}

/** One device's edits of one field, from the first until the device considers the record synced. */
interface OpenEdits {
  readonly edits: Edit[];
  /** The index of the first edit that the service may still store. */
  next: number;
  wasRefusable: boolean;
}

const NO_VALUE = 'null';

/**
 * Compares what users wrote with what the service stored, field by field. It reports four kinds of problem:
 *
 * - A device stored a value that its user didn't write, or stored it again after a later one.
 * - A device overwrote somebody else's value that its user had not seen.
 * - A device considers a record synced although its last edit of a field is missing, and nobody else changed
 *   that field in the meantime.
 * - A typed text was never stored where anybody can find it, and its writer was not told.
 */
export class EditLog {
  readonly problems: string[] = [];
  /** Keyed by device, record and field. */
  private readonly _open = new Map<string, Map<string, Map<string, OpenEdits>>>();
  /** A window's old copy may send a refused edit again, at a time when the service accepts it. */
  private readonly _refused = new Map<string, OpenEdits>();
  private readonly _stored = new Map<string, StoredValue[]>();

  addEdit(device: string, record: string, edit: Edit): void {
    const records = getOrAdd(this._open, device, () => new Map<string, Map<string, OpenEdits>>());
    const fields = getOrAdd(records, record, () => new Map<string, OpenEdits>());
    const open = getOrAdd(fields, edit.field, (): OpenEdits => ({ edits: [], next: 0, wasRefusable: false }));
    open.edits.push(edit);
    open.wasRefusable ||= edit.isRefusable();
  }

  /** Pass `needsEdit` false for a value that a client may write by itself, such as a new record's default. */
  addStored(record: string, field: string, stored: StoredValue, needsEdit: boolean): void {
    const history = getOrAdd(this._stored, `${record}/${field}`, (): StoredValue[] => []);
    const previous = history.at(-1);
    const { device, value } = stored;
    const refused = this._refused.get(`${device} ${record}/${field}`);
    const open =
      this._open
        .get(device ?? '')
        ?.get(record)
        ?.get(field) ?? refused;
    const waiting = open?.edits.slice(open.next) ?? [];
    const index = waiting.findIndex((edit) => edit.value === value);
    history.push({ ...stored, recordId: waiting[index]?.recordId });
    if (device === undefined) return;
    const report = (text: string) => this.problems.push(`${record}/${field}: ${device} ${text}`);
    if (!open || index === -1) {
      if (needsEdit) report(`replaced ${previous?.value ?? NO_VALUE} with ${value} without an edit`);
      return;
    }
    open.next += index + 1;
    // A user has also seen a value that they wrote themselves, even if somebody else stored it.
    if (
      previous &&
      !previous.isAdapted &&
      previous.device !== device &&
      ![...open.edits, ...(refused?.edits ?? [])].some((edit) =>
        [edit.seen, edit.value].includes(previous.value),
      )
    ) {
      report(`replaced ${previous.value} with ${value} without having seen it`);
    }
  }

  /** Call before anything that may end a reason to refuse an edit, such as a member rejoining a board. */
  noteRefusableEdits(): void {
    for (const records of this._open.values()) {
      for (const fields of records.values()) for (const open of fields.values()) noteIfRefusable(open);
    }
  }

  /** Checks the device's edits of each record that it now considers synced. */
  closeEdits(device: string, isSynced: (record: string) => boolean): void {
    const records = this._open.get(device);
    for (const [record, fields] of records ?? []) {
      if (!isSynced(record)) continue;
      records?.delete(record);
      for (const [field, open] of fields) this._checkLastEdit(device, `${record}/${field}`, open);
    }
  }

  private _checkLastEdit(device: string, key: string, open: OpenEdits): void {
    const history = this._stored.get(key) ?? [];
    const { value, recordId, mayVanish } = open.edits.at(-1) as Edit;
    const stored = history.at(-1)?.value ?? NO_VALUE;
    const wasReachable = history.some((other) => other.value === value && other.isReachable);
    if (!wasReachable && !mayVanish()) this.problems.push(`${key}: ${device} did not get ${value} back`);
    const refusedBefore = this._refused.get(`${device} ${key}`)?.edits ?? [];
    this._refused.delete(`${device} ${key}`);
    if (stored === value) return;
    if (noteIfRefusable(open)) {
      // The user has also seen what the earlier refused edits were based on.
      const edits = [...refusedBefore, ...open.edits];
      this._refused.set(`${device} ${key}`, { ...open, edits, next: refusedBefore.length + open.next });
      return;
    }
    const seenAt = Math.min(...open.edits.map((edit) => edit.seenAt));
    const isConflict = history.some(
      (other) =>
        (other.device !== device || (other.recordId ?? recordId) !== recordId) && other.time > seenAt,
    );
    if (!isConflict) this.problems.push(`${key}: ${device} wrote ${value}, but it is ${stored}`);
  }
}

function noteIfRefusable(open: OpenEdits): boolean {
  open.wasRefusable ||= (open.edits.at(-1) as Edit).isRefusable();
  return open.wasRefusable;
}

function getOrAdd<Value>(map: Map<string, Value>, key: string, create: () => Value): Value {
  const value = map.get(key) ?? create();
  map.set(key, value);
  return value;
}
