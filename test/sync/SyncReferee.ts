import { isEqual, without } from 'es-toolkit';
import { MyDayReferencedObjectType } from '../../src/model/enums/MyDayReferencedObjectType';
import { SYNC_LOGICS_BY_KIND } from '../../src/model/store/logics/SYNC_LOGICS';
import type { SyncLogic } from '../../src/model/store/logics/SyncLogic';
import type { StoreKind, StoreRecord } from '../../src/model/store/StoreRecords';
import { TYPES } from '../../src/model/store/TYPES';
import { keyOf } from '../../src/service/kinds/RecordKind';
import { RECORD_KINDS } from '../../src/service/kinds/recordKinds';
import type { Service } from '../../src/service/Service';
import {
  elementStampKey,
  isDeleted,
  isRemoved,
  LIVE,
  type RecordChanges,
  type StoredRecord,
} from '../../src/service/storage/RecordChanges';
import { findDeleted } from '../../src/service/sync/explainRefusal';
import { EditLog } from './EditLog';
import type { RandomDevice } from './RandomDevice';
import { type Fields, PARENTS } from './randomRecords';

/** These lists are merged by element, so each element is followed as a field of its own. */
const ID_LISTS = ['labels', 'owners', 'tags'];
/** What people type in these fields must be stored, or given back to them as a notification. */
const TEXTS = ['title', 'name', 'note', 'description', 'displayName', 'value'];

export interface Write {
  kind: StoreKind;
  /** Undefined for a new record. */
  before: StoreRecord | undefined;
  after: StoreRecord;
  /** The fields that the user set. */
  fields: readonly string[];
  /** The service's time up to which the window was up to date when it read `before`. */
  knownAt: number;
}

/**
 * Feeds an `EditLog` with the users' writes and with every change on the service, and knows when the service
 * may refuse an edit. A card that gets a new ID on another board is followed under its first ID, and so are
 * its My Day entries.
 */
export class SyncReferee {
  static create(service: Service): SyncReferee {
    const referee = new SyncReferee(service);
    // The user record is written only through REST requests and by the service.
    for (const kind of without(TYPES, 'user')) {
      service.records.onChange(kind, (changes, record) => referee._logStored(changes, record));
    }
    const push = service.exchange.push.bind(service.exchange);
    service.exchange.push = (caller, ...request) => {
      referee._pusher = referee._deviceNames.get(caller.device);
      return push(caller, ...request);
    };
    const addMove = service.movedCards.add.bind(service.movedCards);
    service.movedCards.add = (record, successor) => {
      const firstId = referee._firstIds.get(record.id) ?? record.id;
      referee._firstIds.set(successor.id, firstId);
      referee._latestIds.set(firstId, successor.id);
      addMove(record, successor);
    };
    const notify = service.updates.notify.bind(service.updates);
    service.updates.notify = (changes, userId, notification) => {
      // Several texts may be given back together, each on lines of its own. Custom values follow their field's name.
      const quote = notification.quoteText?.map(({ text }) => text).join('') ?? '';
      for (const line of quote.split('\n')) {
        referee._quotedTexts.add(`${userId} ${line.replace(/^Cost: /, '')}`);
      }
      return notify(changes, userId, notification);
    };
    return referee;
  }

  private readonly _log = new EditLog();
  private readonly _deviceNames = new Map<number, string>();
  private readonly _storedValues = new Map<string, Map<string, unknown>>();
  private readonly _firstIds = new Map<unknown, string>();
  private readonly _latestIds = new Map<unknown, string>();
  /** The IDs under which each device has edited a record that is still open. */
  private readonly _editedIds = new Map<string, Set<string>>();
  /** When each user last regained the right to edit a board. */
  private readonly _admittedAt = new Map<string, number>();
  private readonly _quotedTexts = new Set<string>();
  /** The records that each device's user has edited and deleted, alone or with what they belong to. */
  private readonly _deletions = new Set<string>();
  private _pusher: string | undefined;
  private _isInRequest = false;

  constructor(private readonly _service: Service) {}

  get problems(): readonly string[] {
    return this._log.problems;
  }

  addDevice({ name, account }: RandomDevice): void {
    const { sessions } = this._service;
    this._deviceNames.set(Number(sessions.find(sessions.start(account.userId, name))?.device), name);
  }

  /** Runs a REST request. Unlike a push, it may make the service change any field. */
  async watchRequest<Result>(send: () => Promise<Result>): Promise<Result> {
    this._log.noteRefusableEdits();
    this._isInRequest = true;
    const result = await send();
    this._isInRequest = false;
    return result;
  }

  noteAdmission(userId: string, boardId: string): void {
    this._admittedAt.set(`${userId} board/${boardId}`, this._service.records.clock.last);
  }

  addWrite(device: RandomDevice, write: Write): void {
    const { kind, before, after } = write;
    const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
    const old = before ? logic.mapModelToDto(before) : {};
    const data = logic.mapModelToDto(after) as Fields;
    const [seen, written] = [flatten(kind, old), flatten(kind, data)];
    const key = this._keyOf(kind, after.id);
    const editedKey = `${device.name} ${key}`;
    this._editedIds.set(editedKey, new Set(this._editedIds.get(editedKey)).add(after.id));
    this._noteDeletions(device, isDeleted({ kind, data }) ? [...this._editedIds.keys()] : [editedKey]);
    for (const field of findChangedFields(seen, written)) {
      const [name = ''] = field.split(' ');
      if (!write.fields.includes(name)) continue;
      const text = toText(written.get(field));
      // The copy of an unsynced record keeps the update time that its edit was based on.
      const fieldTime = before?.dirty ? old[`${name}UpdateTime`] : undefined;
      this._log.addEdit(device.name, key, {
        recordId: after.id,
        field,
        value: this._encode(written.get(field)),
        seen: this._encode(seen.get(field)),
        seenAt: Number(fieldTime ?? old.lastUpdateDate ?? 0),
        mayVanish: () => {
          // Nobody types the name of a grocery section.
          if (!TEXTS.includes(name) || kind === 'grocerySection' || !text) return true;
          if (this._quotedTexts.has(`${device.account.userId} ${text}`)) return true;
          if (this._find(kind, this._findLatestId(after.id))?.state !== LIVE)
            return this._deletions.has(editedKey);
          // Somebody else may have moved the record out of what the user has deleted.
          return isEqual(this._storedValues.get(key)?.get(field), written.get(field));
        },
        isRefusable: () => this._isRefusable(device.account.userId, write, field),
      });
    }
  }

  /** Checks the edits of the records that the device considers synced. */
  closeEdits({ name, client }: RandomDevice): void {
    if (client.pages.hasUndeliveredWrites() || !client.engine.isAfterFirstSync()) return;
    const store = client.engine.read();
    this._log.closeEdits(name, (key) => {
      const records = store[key.split('/')[0] as StoreKind];
      const ids = [...(this._editedIds.get(`${name} ${key}`) ?? [])];
      return ids.every((id) => !records.get(id)?.dirty) && this._editedIds.delete(`${name} ${key}`);
    });
  }

  private _logStored(changes: RecordChanges, record: StoredRecord): void {
    const { kind, id, data, stamps } = record;
    if (this._findLatestId(id) !== id) return;
    const key = this._keyOf(kind, id);
    const [before, after] = [this._storedValues.get(key), flatten(kind, data)];
    this._storedValues.set(key, after);
    const fields = before
      ? findChangedFields(before, after)
      : [...after.keys()].filter((field) => after.get(field) !== undefined);
    for (const field of fields) {
      const [name = '', element = ''] = field.split(' ');
      const stamp = stamps[elementStampKey(name, element)] ?? stamps[name] ?? stamps[''];
      const writer = this._deviceNames.get(Number(stamp?.[1]));
      const isExpected = !before || this._isInRequest || isSideEffect(changes, record, name, element);
      // A value that was pushed for a card's former ID is stored without a device.
      const isForwarded = !writer && !isExpected && this._firstIds.has(id);
      const device = isForwarded ? this._pusher : writer;
      const value = this._encode(after.get(field));
      // A forwarded tag is replaced by the new board's tag of the same name.
      // A moved My Day entry loses its pin, which a copy from before the move brings back.
      const needsEdit = !isExpected && !(isForwarded && ['tags', 'visibilityStatus'].includes(name));
      const isReachable = !findDeleted(changes, record);
      const hasJustMoved = this._firstIds.has(id) && stamps['']?.[0] === changes.time;
      const isAdapted = hasJustMoved && name === 'recurrence';
      const stored = { value, time: changes.time, device, isReachable, isAdapted };
      this._log.addStored(key, field, stored, needsEdit);
      if (!device && !isExpected) this._log.problems.push(`${key}/${field}: the service wrote ${value}`);
    }
  }

  /** Notes which of these records the device's user has just deleted, and therefore doesn't miss. */
  private _noteDeletions(device: RandomDevice, editedKeys: readonly string[]): void {
    for (const editedKey of editedKeys.filter((key) => key.startsWith(`${device.name} `))) {
      const kind = editedKey.slice(device.name.length + 1).split('/')[0] as StoreKind;
      const ids = [...(this._editedIds.get(editedKey) ?? [])];
      if (ids.some((id) => this._hasDeleted(device, keyOf(kind, id)))) this._deletions.add(editedKey);
    }
  }

  /** A window may still show what was deleted in another one. */
  private _hasDeleted(device: RandomDevice, key: string): boolean {
    const [kind, id = ''] = key.split('/') as [StoreKind, string];
    if (this._deletions.has(`${device.name} ${this._keyOf(kind, id)}`)) return true;
    const logic = SYNC_LOGICS_BY_KIND[kind] as unknown as SyncLogic;
    return device.client.windows.some((window) => {
      const record = window.read()[kind].get(id);
      const data = record && logic.mapModelToDto(record);
      if (!data || isDeleted({ kind, data })) return data !== undefined;
      return RECORD_KINDS[kind].belongsTo(data).some((parent) => this._hasDeleted(device, parent));
    });
  }

  private _isRefusable(userId: string, { kind, after, knownAt }: Write, field: string): boolean {
    const values = after as unknown as Fields;
    const [parentField = '', parentKind] = PARENTS[kind] ?? [];
    const parentId = values[parentField] ?? values.referencedObjectId;
    const own = this._find(kind, this._findLatestId(after.id));
    const parent = this._find(parentKind ?? 'card', this._findLatestId(parentId));
    const scopes = [own, parent, this._find(kind, after.id), this._find(parentKind ?? 'card', parentId)];
    if (scopes.some((row) => row && !this._mayEdit(userId, row.scope, knownAt))) return true;
    // The record's parent was created on this device, and was refused for one of the other reasons.
    const isOfCard = values.referencedObjectType === MyDayReferencedObjectType.VELMO_CARD;
    if ((parentKind || isOfCard) && !parent) return true;
    if (field === parentField && own) {
      // A client drops a move to a card whose former ID has just disappeared.
      const hasParentMoved = this._findLatestId(parentId) !== parentId;
      return parent?.state !== LIVE || parent.scope !== own.scope || hasParentMoved;
    }
    if (field.startsWith('owners ') && own) {
      const owner = field.slice('owners '.length);
      if (!this._isMember(owner, own.scope)) return true;
    }
    // Deleting a tag removes it from all cards.
    if (field.startsWith('tags ') && this._find('tag', field.slice('tags '.length))?.state !== LIVE)
      return true;
    // These values belong to one board, so a card leaves them behind when it moves to another.
    const hasMoved = this._findLatestId(after.id) !== after.id;
    if (kind === 'card' && /^(tags |position$|recurrence$)/.test(field)) return hasMoved;
    // Only the first late change of a moved entry's visibility is forwarded.
    if (field === 'visibilityStatus') return hasMoved;
    // So do the owners who are not members of the new board.
    if (field.startsWith('owners ') && own && hasMoved) {
      return !this._mayEdit(field.slice('owners '.length), own.scope, knownAt);
    }
    return kind === 'customFieldValue' && this._findLatestId(parentId) !== parentId;
  }

  private _isMember(userId: string, scope: string): boolean {
    const sql = 'SELECT 1 FROM access WHERE user = ? AND scope = ?';
    return this._service.database.first(sql, userId, scope) !== undefined;
  }

  private _mayEdit(userId: string, scope: string, since: number): boolean {
    const sql = 'SELECT level FROM access WHERE user = ? AND scope = ?';
    const level = this._service.database.first<{ level: string }>(sql, userId, scope)?.level ?? 'VIEWER';
    return level !== 'VIEWER' && (this._admittedAt.get(`${userId} ${scope}`) ?? 0) <= since;
  }

  private _find(kind: StoreKind, id: unknown) {
    const sql = 'SELECT scope, state FROM record WHERE key = ?';
    return this._service.database.first<{ scope: string; state: number }>(sql, `${kind}/${id}`);
  }

  private _findLatestId<Id>(id: Id): Id | string {
    return this._latestIds.get(this._firstIds.get(id) ?? id) ?? id;
  }

  private _keyOf(kind: StoreKind, id: string): string {
    return `${kind}/${this._firstIds.get(id) ?? id}`;
  }

  private _encode(value: unknown): string {
    return JSON.stringify(this._firstIds.get(value) ?? value ?? null);
  }
}

/** Returns the text of a field as a notification quotes it. Custom values are objects that hold a number. */
function toText(value: unknown): string {
  const { number } = Object(value);
  return String(number ?? value ?? '');
}

/** Whether a push may change this field although no user edited it. */
function isSideEffect(changes: RecordChanges, record: StoredRecord, field: string, element: string): boolean {
  const { kind, data } = record;
  switch (`${kind} ${field}`) {
    case 'card tags': {
      const tag = changes.find('tag', element);
      return tag !== null && isRemoved(tag);
    }
    case 'card owners':
    case 'checklistItem owners':
      return changes.levelOf(element, record.scope) === null;
    case 'card status':
      return isRemoved(changes.get('section', data.sectionId));
    case 'task categoryId':
      return changes.find('category', data.categoryId)?.data.isDefault === true;
    case 'category isDefault':
      return data.isDefault === true;
    case 'myDayEntry visibilityStatus':
      return isRemoved(record) && hasOtherEntry(changes, record);
    default:
      return false;
  }
}

function hasOtherEntry(changes: RecordChanges, { scope, data }: StoredRecord): boolean {
  const object =
    changes.find('card', data.referencedObjectId) ?? changes.get('task', data.referencedObjectId);
  return changes.childrenOf(object, 'myDayEntry').some((entry) => entry.scope === scope);
}

/** Returns the values of all fields that a push can write. An element of a list is named "<list> <ID>". */
function flatten(kind: StoreKind, data: Readonly<Fields>): Map<string, unknown> {
  const values = new Map([['id', data.id]]);
  for (const [name, { writer }] of Object.entries(RECORD_KINDS[kind].fields)) {
    if (writer === 'service' || writer === 'user') continue;
    if (!ID_LISTS.includes(name)) values.set(name, data[name]);
    else for (const id of (data[name] ?? []) as string[]) values.set(`${name} ${id}`, true);
  }
  return values;
}

function findChangedFields(before: Map<string, unknown>, after: Map<string, unknown>): string[] {
  const isChanged = (field: string) =>
    JSON.stringify(before.get(field) ?? null) !== JSON.stringify(after.get(field) ?? null);
  return [...new Set([...before.keys(), ...after.keys()])].filter(isChanged);
}
