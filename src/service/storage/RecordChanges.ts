import { isEqual, pick, xor } from 'es-toolkit';
import { notFound, ServiceError } from '../http/ServiceError';
import { type KindName, keyOf, type RecordData, type RecordKind } from '../kinds/RecordKind';
import { RECORD_KINDS } from '../kinds/recordKinds';
import type { ServiceClock } from './ServiceClock';
import type { ServiceDatabase } from './ServiceDatabase';

/** The state of a record that is not removed itself, but has a removed ancestor. */
export const HIDDEN = 0;
/** The state of a record that clients should have in their store. */
export const LIVE = 1;
/** The state of a record whose own status is deleted, archived, done or dismissed. */
export const REMOVED = 2;

/** The device in the stamp of a value that was written by a REST request or by the service, not by a push. */
export const NO_DEVICE = 0;

/** When a value was written, and by which device's push (or `NO_DEVICE`). */
export type Stamp = readonly [time: number, device: number];

/**
 * Returns the key of the stamp that says when an element was last added to or removed from a set field, or when
 * a user last pushed their own value of a per-user field.
 */
export function elementStampKey(field: string, element: string): string {
  return `${field}/${element}`;
}

export interface StoredRecord {
  readonly key: string;
  readonly kind: KindName;
  readonly id: string;
  /** The key of the user, workspace or board that determines who can access the record. */
  scope: string;
  state: typeof HIDDEN | typeof LIVE | typeof REMOVED;
  changedAt: number;
  readonly data: RecordData;
  /** Keyed by field name. The entry '' applies to every field that has not changed since creation. */
  readonly stamps: Record<string, Stamp>;
}

interface RecordRow extends Omit<StoredRecord, 'id' | 'data' | 'stamps'> {
  readonly data: string;
  readonly stamps: string;
}

/** Runs after a record has changed and before the transaction commits. `before` is empty for a new record. */
export type ChangeRule = (changes: RecordChanges, record: StoredRecord, before: RecordData) => void;

/**
 * The unit of work of one transaction: it caches the records read and saves the changed ones. All its writes
 * have the same timestamp.
 */
export class RecordChanges {
  /** The members of `changedScopes` and the users in `changedUsers` are notified after the commit. */
  readonly changedScopes = new Set<string>();
  readonly changedUsers = new Set<string>();
  /** The timestamp of this transaction. */
  readonly time: number;
  /** What makes the changes if it isn't a user, as a sentence about them begins, such as "The form “Orders”". */
  source: string | null = null;
  /** The cards that this transaction creates to continue a series. Nobody has assigned them to anyone. */
  readonly repeatedCards = new Set<StoredRecord>();

  private readonly _loaded = new Map<string, StoredRecord | null>();
  private readonly _unsaved = new Set<StoredRecord>();
  private readonly _awaitingRules = new Map<StoredRecord, RecordData>();
  /** The per-user values that this transaction has replaced, by user and record key. */
  private readonly _replacedPersonal = new Map<string, RecordData>();

  constructor(
    private readonly _database: ServiceDatabase,
    private readonly _clock: ServiceClock,
    /** The ID of the user who made the request, or null if the service is acting on its own. */
    readonly user: string | null,
  ) {
    this.time = _clock.next();
  }

  /** Returns a new, later timestamp, for entries whose timestamps must be unique. */
  nextTime(): number {
    return this._clock.next();
  }

  find(kind: KindName, id: unknown): StoredRecord | null {
    return typeof id === 'string' ? this.findByKey(keyOf(kind, id)) : null;
  }

  /** Throws a 404 error if the record doesn't exist. */
  get(kind: KindName, id: unknown): StoredRecord {
    const record = this.find(kind, id);
    if (!record) throw notFound(kind);
    return record;
  }

  findByKey(key: string): StoredRecord | null {
    let record = this._loaded.get(key);
    if (record === undefined) {
      const row = this._database.first<RecordRow>(
        'SELECT key, kind, scope, state, changedAt, stamps, data FROM record WHERE key = ?',
        key,
      );
      record = row ? parseRow(row) : null;
      this._loaded.set(key, record);
    }
    return record;
  }

  /** Returns the children that are not removed themselves, even if the parent has just been removed. */
  childrenOf(parent: StoredRecord, kind: KindName): StoredRecord[] {
    return this._select(kind, `parent = ? AND state <> ${REMOVED}`, parent.key);
  }

  removedChildrenOf(parent: StoredRecord, kind: KindName): StoredRecord[] {
    return this._select(kind, `parent = ? AND state = ${REMOVED}`, parent.key);
  }

  /** Returns the live records of a user, workspace or board. */
  inScope(scope: string, kind: KindName): StoredRecord[] {
    return this._select(kind, `scope = ? AND state = ${LIVE}`, scope);
  }

  removedInScope(scope: string, kind: KindName): StoredRecord[] {
    return this._select(kind, `scope = ? AND state = ${REMOVED}`, scope);
  }

  /** Includes records that are removed or hidden, because they could be restored. */
  allInScope(scope: string, kind: KindName): StoredRecord[] {
    return this._select(kind, 'scope = ?', scope);
  }

  /** Throws a 403 error if the ID is in use, even by a removed record. Clients choose most IDs themselves. */
  create(kind: KindName, id: string, scope: string, values: RecordData, device = NO_DEVICE): StoredRecord {
    if (this.find(kind, id)) throw new ServiceError(403, 'This ID is already in use');
    const record: StoredRecord = {
      key: keyOf(kind, id),
      kind,
      id,
      scope,
      state: LIVE,
      changedAt: this.time,
      data: { id },
      stamps: { '': [this.time, device] },
    };
    for (const [name, field] of Object.entries(RECORD_KINDS[kind].fields)) {
      if (field.writer === 'user') continue;
      const value = values[name] ?? field.initial;
      if (value !== undefined) record.data[name] = value;
      if (field.isTimed) record.data[`${name}UpdateTime`] = this.time;
    }
    if ('creationDate' in record.data) record.data.creationDate ||= this.time;
    record.data.lastUpdateDate = this.time;
    this._loaded.set(record.key, record);
    this._unsaved.add(record);
    this._awaitingRules.set(record, {});
    return record;
  }

  /** Skips values that are unchanged, so they keep their stamp. */
  set(record: StoredRecord, values: RecordData, device = NO_DEVICE): void {
    const { fields } = RECORD_KINDS[record.kind];
    for (const [name, value] of Object.entries(values)) {
      if (isEqual(record.data[name], value)) continue;
      if (!this._awaitingRules.has(record)) this._awaitingRules.set(record, { ...record.data });
      if (fields[name]?.isSet) {
        for (const element of xor((record.data[name] ?? []) as string[], (value ?? []) as string[])) {
          record.stamps[elementStampKey(name, element)] = [this.time, device];
        }
      }
      record.data[name] = value;
      record.stamps[name] = [this.time, device];
      if (fields[name]?.isTimed) record.data[`${name}UpdateTime`] = this.time;
      this._markChanged(record);
    }
  }

  /** Moves a record to another board's scope. */
  move(record: StoredRecord, scope: string, values: RecordData): void {
    this._database.run(
      'INSERT OR REPLACE INTO departure VALUES (?, ?, ?)',
      record.scope,
      record.key,
      this.time,
    );
    this.changedScopes.add(record.scope);
    record.scope = scope;
    this._markChanged(record);
    this.set(record, values);
  }

  /** Marks a record as removed, so that clients drop it. The row stays in the database. */
  remove(record: StoredRecord): void {
    const { removal } = RECORD_KINDS[record.kind];
    if (!removal) throw new Error(`RecordChanges#remove(): a ${record.kind} can't be removed`);
    this.set(record, { [removal.field]: removal.removedValue });
  }

  /** Resends the record to all clients without changing it, because one of them may hold different values. */
  touch(record: StoredRecord): void {
    this._markChanged(record);
  }

  /** Whether the record was live when it was last saved, or will be live when this transaction commits. */
  isReachable(record: StoredRecord): boolean {
    if (record.state === LIVE) return true;
    return !isRemoved(record) && this._parentSatisfies(record, (parent) => this.isReachable(parent));
  }

  /** Whether `record` is `other` or one of its descendants. */
  isWithin(record: StoredRecord, other: StoredRecord): boolean {
    if (record === other) return true;
    const key = RECORD_KINDS[record.kind].parentOf(record.data);
    const parent = key === null ? null : this.findByKey(key);
    return parent !== null && this.isWithin(parent, other);
  }

  levelOf(user: string, scope: string): string | null {
    const sql = 'SELECT level FROM access WHERE user = ? AND scope = ?';
    return this._database.first<{ level: string }>(sql, user, scope)?.level ?? null;
  }

  /** Returns the keys of all scopes that the user can access, including the user's own. */
  scopesOf(user: string): string[] {
    return this._database
      .all<{ scope: string }>('SELECT scope FROM access WHERE user = ?', user)
      .map(({ scope }) => scope);
  }

  /**
   * Grants a user access to a scope, or changes their level. A new member is sent all records in the scope.
   */
  grant(user: string, scope: string, level: string): void {
    this._database.run(
      `INSERT INTO access (user, scope, level, grantedAt) VALUES (?, ?, ?, ?)
       ON CONFLICT (user, scope) DO UPDATE SET level = excluded.level`,
      user,
      scope,
      level,
      this.time,
    );
    this.changedUsers.add(user);
  }

  revoke(user: string, scope: string): void {
    this._database.run('DELETE FROM access WHERE user = ? AND scope = ?', user, scope);
    this.changedUsers.add(user);
  }

  personalOf(user: string, record: StoredRecord): { readonly changedAt: number; readonly data: RecordData } {
    const row = this._database.first<{ changedAt: number; data: string }>(
      'SELECT changedAt, data FROM personal WHERE user = ? AND key = ?',
      user,
      record.key,
    );
    return row ? { changedAt: row.changedAt, data: JSON.parse(row.data) } : { changedAt: 0, data: {} };
  }

  /** Returns the per-user values from before this transaction. */
  formerPersonalOf(user: string, record: StoredRecord): RecordData {
    return this._replacedPersonal.get(`${user} ${record.key}`) ?? this.personalOf(user, record).data;
  }

  /** Hands the unread mentions of an invited address to the user who has it now. */
  claimMentions(address: string, user: string): void {
    this._database.run(
      `UPDATE OR IGNORE personal SET user = ?, changedAt = ?
       WHERE user = ? AND data ->> 'unreadChatMentionCount' > 0`,
      user,
      this.time,
      address,
    );
    this._database.run('DELETE FROM personal WHERE user = ?', address);
  }

  /** Stores any given per-user values of the record, and resends the record to that user only. */
  setPersonal(user: string, record: StoredRecord, values: RecordData = {}): void {
    const { fields } = RECORD_KINDS[record.kind];
    const before = this.personalOf(user, record).data;
    const replacedKey = `${user} ${record.key}`;
    if (!this._replacedPersonal.has(replacedKey)) this._replacedPersonal.set(replacedKey, before);
    const data = { ...before, ...values };
    for (const name of Object.keys(values)) if (fields[name]?.isTimed) data[`${name}UpdateTime`] = this.time;
    this._savePersonal(user, record, data);
  }

  /** Remembers which device wrote a value, without resending the record to anybody. */
  stamp(record: StoredRecord, key: string, device: number): void {
    record.stamps[key] = [this.time, device];
    this._unsaved.add(record);
  }

  /** Copies a per-user field for every user, with the values from before this transaction. */
  copyPersonal(from: StoredRecord, to: StoredRecord, field: string): void {
    const sql = 'SELECT user FROM personal WHERE key = ?';
    for (const { user } of this._database.all<{ user: string }>(sql, from.key)) {
      const copied = pick(this.formerPersonalOf(user, from), [field, `${field}UpdateTime`]);
      if (field in copied) this._savePersonal(user, to, { ...this.personalOf(user, to).data, ...copied });
    }
  }

  private _savePersonal(user: string, record: StoredRecord, data: RecordData): void {
    this._database.run(
      `INSERT INTO personal (user, key, changedAt, data) VALUES (?, ?, ?, ?)
       ON CONFLICT (user, key) DO UPDATE SET changedAt = excluded.changedAt, data = excluded.data`,
      user,
      record.key,
      this.time,
      JSON.stringify(data),
    );
    this.changedUsers.add(user);
  }

  /** Runs the change rules for every change, including changes made by rules, and then saves all records. */
  finish(rules: (kind: KindName) => readonly ChangeRule[]): void {
    for (let next = this._takeNextAwaitingRules(); next; next = this._takeNextAwaitingRules()) {
      const [record, before] = next;
      for (const rule of rules(record.kind)) rule(this, record, before);
    }
    this._save();
  }

  private _takeNextAwaitingRules(): [StoredRecord, RecordData] | undefined {
    for (const entry of this._awaitingRules) {
      this._awaitingRules.delete(entry[0]);
      return entry;
    }
    return undefined;
  }

  private _markChanged(record: StoredRecord): void {
    record.data.lastUpdateDate = this.time;
    record.changedAt = this.time;
    this._unsaved.add(record);
  }

  private _select(kind: KindName, condition: string, value: string): StoredRecord[] {
    this._save();
    const keys = this._database.all<{ key: string }>(
      `SELECT key FROM record WHERE ${condition} AND kind = ?`,
      value,
      kind,
    );
    return keys.flatMap(({ key }) => this.findByKey(key) ?? []);
  }

  /** Whether the record's parent satisfies `predicate`. Returns true for a record that has no parent key. */
  private _parentSatisfies(record: StoredRecord, predicate: (parent: StoredRecord) => boolean): boolean {
    const key = RECORD_KINDS[record.kind].parentOf(record.data);
    if (key === null) return true;
    const parent = this.findByKey(key);
    return parent !== null && predicate(parent);
  }

  private _save(): void {
    const unsaved = [...this._unsaved];
    const toggled = unsaved.filter((record) => {
      const state = this._computeState(record);
      const hasToggled = (record.state === LIVE) !== (state === LIVE);
      record.state = state;
      // A record that only got a stamp may have lost its parent in the same transaction.
      if (hasToggled) record.changedAt = this.time;
      return hasToggled;
    });
    for (const record of unsaved) {
      this._database.run(
        `INSERT INTO record (key, kind, scope, parent, state, changedAt, stamps, data) VALUES (?, ?, ?, ?, ?, ?, ?, ?)
         ON CONFLICT (key) DO UPDATE SET scope = excluded.scope, parent = excluded.parent, state = excluded.state,
         changedAt = excluded.changedAt, stamps = excluded.stamps, data = excluded.data`,
        record.key,
        record.kind,
        record.scope,
        RECORD_KINDS[record.kind].parentOf(record.data),
        record.state,
        record.changedAt,
        JSON.stringify(record.stamps),
        JSON.stringify(record.data),
      );
      this.changedScopes.add(record.scope);
    }
    this._unsaved.clear();
    for (const record of toggled) this._toggleChildren(record.key, record.state === LIVE);
  }

  private _computeState(record: StoredRecord): StoredRecord['state'] {
    if (!this._unsaved.has(record)) return record.state;
    if (isRemoved(record)) return REMOVED;
    return this._parentSatisfies(record, (parent) => this._computeState(parent) === LIVE) ? LIVE : HIDDEN;
  }

  /**
   * Hides the descendants of a removed record, or shows those of a restored one. They are marked as changed
   * in both cases, because a client may hold a descendant without the records between it and `parent`.
   */
  private _toggleChildren(parent: string, isLive: boolean): void {
    const [from, to] = isLive ? ([HIDDEN, LIVE] as const) : ([LIVE, HIDDEN] as const);
    const toggled = this._database.all<{ key: string; scope: string }>(
      'UPDATE record SET state = ?, changedAt = ? WHERE parent = ? AND state = ? RETURNING key, scope',
      to,
      this.time,
      parent,
      from,
    );
    for (const { key, scope } of toggled) {
      const record = this._loaded.get(key);
      if (record) {
        record.state = to;
        record.changedAt = this.time;
      }
      this.changedScopes.add(scope);
      this._toggleChildren(key, isLive);
    }
  }
}

type KindAndData = Pick<StoredRecord, 'kind' | 'data'>;

export function isRemoved({ kind, data }: KindAndData): boolean {
  const { removal }: RecordKind = RECORD_KINDS[kind];
  return removal?.isRemoved(data[removal.field]) ?? false;
}

/** Whether the record is removed and nobody can find it any more, unlike one in the archive. */
export function isDeleted(record: KindAndData): boolean {
  const { removal } = RECORD_KINDS[record.kind];
  return isRemoved(record) && record.data[removal?.field ?? ''] !== removal?.archivedValue;
}

function parseRow({ data, stamps, ...row }: RecordRow): StoredRecord {
  return {
    ...row,
    id: row.key.slice(row.kind.length + 1),
    data: JSON.parse(data),
    stamps: JSON.parse(stamps),
  };
}
