/*
 * Plays random steps of one client and a simulated service, and checks the store as it goes. A
 * step edits a record locally, changes an item on the service, pushes the dirty records or
 * delivers the pending response. Each delivery goes through the real merge and commit, after which
 * pending edits must still be there and unchanged records must still be the same objects. After
 * each step the store's indexes are compared with those of a store rebuilt from its records. A
 * logical clock, raised by each service write, orders the changes of both sides.
 */
import { expect, test } from 'vitest';
import { createRandom, type Random } from '../../../../test/createRandom';
import { createSyncResponse } from '../../../../test/sync/createSyncResponse';
import { SectionStatus } from '../../enums/SectionStatus';
import { areRecordsEqual } from '../areRecordsEqual';
import type { StoreRecord } from '../StoreRecords';
import { SYNC_STORE_RELATIONSHIPS, type SyncStoreRelationshipName } from '../SYNC_STORE_RELATIONSHIPS';
import { SyncStore } from '../SyncStore';
import { TYPES } from '../TYPES';
import { commitSyncFetchEvent } from './commitSyncFetchEvent';
import { filterDirtiesIds, someDirties } from './filterDirtiesIds';
import { prepareSyncRequestDtos } from './prepareSyncRequestDtos';
import { processSyncResponseDtos } from './processSyncResponseDtos';
import type { SyncResponseDto } from './SyncResponseDto';

type Kind = 'section' | 'card' | 'cardChecklist' | 'task';
type Item = Record<string, unknown> & { id: string };

const LISTS = ['home', 'work'];
const SECTIONS = ['todo', 'doing', 'done'];
/** The fields to edit and their possible values. An empty array means that each edit uses a random string. */
const FIELDS: Record<Kind, Record<string, readonly unknown[]>> = {
  section: { name: [], position: [] },
  card: { name: [], note: [], sectionId: SECTIONS },
  cardChecklist: { name: [] },
  task: { title: [], note: [], categoryId: LISTS, status: ['UNCHECKED', 'CHECKED'] },
};
const KINDS = Object.keys(FIELDS) as Kind[];

/** Simulates one client and a service that other clients also write to. At most one request is in flight. */
class Run {
  readonly store = new SyncStore();
  /**
   * Items carry an update time per editable field, which decides conflicts, and `changedAt`, which
   * decides whether a response includes the item.
   */
  private readonly _service = new Map<Kind, Map<string, Item>>(KINDS.map((kind) => [kind, new Map()]));
  /** The local edits that have not been pushed yet, keyed by kind, ID and field. */
  private readonly _unsynced = new Map<string, unknown>();
  /**
   * The clock time of the last foreign change to each field, under the same keys as `_unsynced`.
   */
  private readonly _changedElsewhere = new Map<string, number>();
  /**
   * Set while a request is in flight. It is computed at push time but delivered in a later step,
   * so edits can happen in between.
   */
  private _response: SyncResponseDto | undefined;
  /**
   * Starts above 0, so that `_changesSince(0)` returns the initial items.
   */
  private _clock = 1;

  /**
   * The lists go straight into the store because the service doesn't simulate categories.
   * Everything else is created on the service and arrives as a first push. Tasks 6 and 7 become
   * subtasks of task 0.
   */
  constructor(private readonly _random: Random) {
    for (const id of LISTS) this.store.set('category', { id, isDefault: id === 'home' });
    for (const id of SECTIONS) this._create('section', { id, boardId: 'board', name: id });
    for (let i = 0; i < 8; i++) {
      this._create('card', { id: `card ${i}`, sectionId: _random.pick(SECTIONS) });
      this._create('cardChecklist', { id: `checklist ${i}`, cardId: `card ${i}` });
      const parentGlobalTaskId = i > 5 ? 'task 0' : null;
      this._create('task', { id: `task ${i}`, categoryId: 'home', status: 'UNCHECKED', parentGlobalTaskId });
    }
    this._receive(this._changesSince(0));
  }

  /**
   * Values below 5 edit locally, 5 and 6 change the service, and the rest deliver the pending
   * response or, if there is none, push.
   */
  step(): void {
    const action = this._random.below(10);
    if (action < 5) this._edit();
    else if (action < 7) this._changeElsewhere();
    else if (this._response) this._receiveResponse();
    else this._push();
  }

  private _create(kind: Kind, item: Item): void {
    const times = Object.keys(FIELDS[kind]).map((field) => [`${field}UpdateTime`, this._clock]);
    this._service.get(kind)?.set(item.id, { ...item, ...Object.fromEntries(times), changedAt: this._clock });
  }

  private _pickChange(kind: Kind) {
    const field = this._random.pick(Object.keys(FIELDS[kind]));
    const values = FIELDS[kind][field] ?? [];
    return {
      field,
      value: values.length > 0 ? this._random.pick(values) : `text ${this._random.below(1e9)}`,
    };
  }

  private _edit(): void {
    const kind = this._random.pick(KINDS);
    const records = [...this.store[kind].values()];
    if (records.length === 0) return;
    const record = this._random.pick<StoreRecord>(records);
    const { field, value } = this._pickChange(kind);
    // Writing the same value is no edit. The merge may clear the dirty flag when both sides are
    // equal, which `_checkEdits` would report as a loss.
    if (record[field as keyof StoreRecord] === value) return;
    // The stamp tells the merge whether a request contained the edit. With the counter at 3, an
    // edit gets 3 and the next push has ID 4. An edit made after that push gets 4, so response 4
    // must not overwrite it.
    const stamp = { [`${field}SyncCounter`]: this.store.clientSyncCounter, dirty: 1 };
    this.store.set(kind, { ...(record as object), [field]: value, ...stamp });
    const key = `${kind}/${record.id}/${field}`;
    // The service already holds a newer value that the store hasn't received. If the store is at
    // date 10 and the field changed at 12, the edit may lose, so it isn't tracked.
    const isTooLate = (this._changedElsewhere.get(key) ?? 0) > this.store.lastUpdateDate;
    if (!isTooLate) this._unsynced.set(key, value);
  }

  private _changeElsewhere(): void {
    const kind = this._random.pick(KINDS);
    const item = this._random.pick([...(this._service.get(kind)?.values() ?? [])]);
    const { field, value } = this._pickChange(kind);
    this._write(item, field, value);
    // Archiving a section now and then makes the merge remove its cards and their checklists too.
    if (kind === 'section' && this._random.chance(0.1)) this._write(item, 'status', SectionStatus.ARCHIVED);
    // The change reached the service first, so it wins.
    this._unsynced.delete(`${kind}/${item.id}/${field}`);
    this._changedElsewhere.set(`${kind}/${item.id}/${field}`, this._clock);
    // Without a request in flight, the change arrives at once as a server push. Otherwise it stays
    // on the service, and a later response picks it up by its `changedAt`.
    if (!this._response) this._receive(this._changesSince(this.store.lastUpdateDate));
  }

  private _write(item: Item, field: string, value: unknown): void {
    this._clock++;
    Object.assign(item, { [field]: value, [`${field}UpdateTime`]: this._clock, changedAt: this._clock });
  }

  private _changesSince(date: number, syncId?: number): SyncResponseDto {
    const items = KINDS.map((kind) => {
      const all = [...(this._service.get(kind)?.values() ?? [])];
      // The items are copied because `_write` changes them in place, which would otherwise alter a
      // response still in flight.
      return [kind, all.filter((item) => Number(item.changedAt) > date).map((item) => ({ ...item }))];
    });
    const lastUpdateDate = this._clock;
    return createSyncResponse(Object.fromEntries(items), { lastUpdateDate, ...(syncId && { syncId }) });
  }

  private _push(): void {
    const { store } = this;
    // The counter must rise before the request is built, so that edits made from now on carry a
    // stamp equal to this sync ID and earlier ones a smaller stamp.
    const syncId = ++store.clientSyncCounter;
    const { models } = prepareSyncRequestDtos({ store, syncId, isFirstSync: false, isRecoverySync: false });
    for (const kind of KINDS) {
      for (const pushed of models[kind].items) {
        const item = this._service.get(kind)?.get(pushed.id as string) as Item;
        // Touching the item even if no field is accepted puts it into the response, so the client
        // learns the outcome for each pushed record.
        item.changedAt = ++this._clock;
        for (const field of Object.keys(FIELDS[kind])) {
          // A pushed value is accepted only if the client edited the version that the service
          // holds. If the client sends update time 5 and the service has 7, the other client's
          // value stays.
          const hasSeen = pushed[`${field}UpdateTime`] === item[`${field}UpdateTime`];
          if (hasSeen && pushed[field] !== item[field]) this._write(item, field, pushed[field]);
        }
      }
    }
    // The service has now taken or rejected these edits, so the response may replace them.
    this._unsynced.clear();
    this._response = this._changesSince(store.lastUpdateDate, syncId);
  }

  private _receiveResponse(): void {
    const response = this._response as SyncResponseDto;
    this._response = undefined;
    this._receive(response);
  }

  private _receive(syncResponseDtos: SyncResponseDto): void {
    const { store } = this;
    // Copies the maps, because the commit changes them in place. The records themselves are
    // shared, which `_checkIdentity` relies on.
    const before = TYPES.map((kind) => new Map<string, StoreRecord>(store[kind]));
    const processed = processSyncResponseDtos({ store, syncResponseDtos, isRecoverySync: false });
    commitSyncFetchEvent({
      processedSyncResponse: processed,
      serverSyncId: syncResponseDtos.syncId,
      store,
    });
    this._checkEdits();
    this._checkIdentity(before);
  }

  private _checkEdits(): void {
    for (const [key, value] of this._unsynced) {
      const [kind, id, field] = key.split('/') as [Kind, string, string];
      const record = store(this.store, kind).get(id);
      // The record was removed together with its section.
      if (!record) this._unsynced.delete(key);
      else expect({ key, ...record }).toMatchObject({ key, [field]: value, dirty: 1 });
    }
  }

  /**
   * A record whose content didn't change must remain the same object after a commit. New records
   * and real changes are ignored.
   */
  private _checkIdentity(before: readonly Map<string, StoreRecord>[]): void {
    const copies = TYPES.flatMap((kind, i) =>
      [...store(this.store, kind)].filter(([id, record]) => {
        const previous = before[i]?.get(id);
        return previous && previous !== record && areRecordsEqual(previous, record);
      }),
    );
    expect(copies).toEqual([]);
  }
}

function store(from: SyncStore, kind: (typeof TYPES)[number]): ReadonlyMap<string, StoreRecord> {
  return from[kind];
}

/**
 * Filling a new store from the same records gives the indexes that step-by-step updates should
 * have produced.
 */
function expectIndexesOf(actual: SyncStore): void {
  const rebuilt = new SyncStore();
  for (const kind of TYPES) for (const record of actual[kind].values()) rebuilt.set(kind, record);
  for (const name of Object.keys(SYNC_STORE_RELATIONSHIPS) as SyncStoreRelationshipName[]) {
    expect({ [name]: actual[name] }).toEqual({ [name]: rebuilt[name] });
  }
  // Spreading the sets into arrays makes the order count as well: dirty IDs must come in the order
  // of the record map.
  for (const kind of KINDS)
    expect([...actual.getAllDirtyIdsOf(kind)]).toEqual([...filterDirtiesIds(actual[kind])]);
  expect(actual.isDirty()).toBe(KINDS.some((kind) => someDirties(actual[kind])));
}

const seeds = Array.from({ length: 20 }, (_, i) => i + 1);

test.each(seeds)(
  'merging responses preserves local edits and keeps the indexes correct (seed %i)',
  (seed) => {
    const run = new Run(createRandom(seed));
    for (let i = 0; i < 150; i++) {
      run.step();
      // Checking after each of the 150 steps exposes a wrong index at the step that caused it.
      expectIndexesOf(run.store);
    }
  },
);
