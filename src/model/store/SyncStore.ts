import { applySyncStoreRelationship, type RelationshipIndex } from './applySyncStoreRelationship';
import { areRecordsEqual } from './areRecordsEqual';
import { DirtyIds } from './DirtyIds';
import { mapKinds } from './mapKinds';
import { type PerKind, STORE_RECORD_CLASSES, type StoreKind, type StoreRecords } from './StoreRecords';
import { SYNC_STORE_RELATIONSHIPS, type SyncStoreRelationshipName } from './SYNC_STORE_RELATIONSHIPS';
import { TYPES } from './TYPES';

/** Records by ID, in insertion order. Replacing a record doesn't change its place in the order. */
export type RecordMap<K extends StoreKind> = ReadonlyMap<string, StoreRecords[K]>;

/** Maps each parent's ID to the IDs of its children. */
export type ChildIds = ReadonlyMap<string, ReadonlySet<string>>;

/**
 * Holds all records of the signed-in user. The main process has the authoritative store and each window has a
 * mirror. The maps keep their identity for the store's lifetime, and only the store may mutate them.
 */
export class SyncStore {
  /** True until the first response after the store was created or reset. */
  isFirstSync = true;
  /**
   * Each request increments this counter and uses the result as its sync ID. An edit copies the current value
   * into the field's `SyncCounter`, so a request includes all edits with a counter below its sync ID.
   */
  clientSyncCounter = 1;
  /** The sync ID of the last applied response, or -1 if there is none. */
  lastServerSyncId = -1;
  /**
   * The service's time up to which the store has received all changes, including removals, in epoch milliseconds.
   * It is 0 before the first response.
   */
  lastUpdateDate = 0;
  isSyncing = false;

  readonly attachment: RecordMap<'attachment'> = new Map();
  readonly category: RecordMap<'category'> = new Map();
  readonly label: RecordMap<'label'> = new Map();
  readonly task: RecordMap<'task'> = new Map();
  readonly space: RecordMap<'space'> = new Map();
  readonly board: RecordMap<'board'> = new Map();
  readonly section: RecordMap<'section'> = new Map();
  readonly userCustomView: RecordMap<'userCustomView'> = new Map();
  readonly customField: RecordMap<'customField'> = new Map();
  readonly customFieldValue: RecordMap<'customFieldValue'> = new Map();
  readonly card: RecordMap<'card'> = new Map();
  readonly myDayEntry: RecordMap<'myDayEntry'> = new Map();
  readonly tag: RecordMap<'tag'> = new Map();
  readonly user: RecordMap<'user'> = new Map();
  readonly groceryBoard: RecordMap<'groceryBoard'> = new Map();
  readonly grocerySection: RecordMap<'grocerySection'> = new Map();
  readonly groceryCard: RecordMap<'groceryCard'> = new Map();
  readonly cardChecklist: RecordMap<'cardChecklist'> = new Map();
  readonly checklistItem: RecordMap<'checklistItem'> = new Map();
  readonly cardAttachment: RecordMap<'cardAttachment'> = new Map();

  private readonly _indexes: Partial<PerKind<RelationshipIndex[]>> = {};
  readonly categoriesUncheckedTaskIds = this._createIndex('categoriesUncheckedTaskIds');
  readonly tasksAttachmentsIds = this._createIndex('tasksAttachmentsIds', { isCopyOnWrite: true });
  readonly tasksUncheckedSubTasksIds = this._createIndex('tasksUncheckedSubTasksIds', {
    isCopyOnWrite: true,
  });
  readonly tasksCheckedSubTasksIds = this._createIndex('tasksCheckedSubTasksIds', { isCopyOnWrite: true });
  readonly sectionsCardIds = this._createIndex('sectionsCardIds');
  readonly cardsAttachmentIds = this._createIndex('cardsAttachmentIds');
  readonly cardsChecklistIds = this._createIndex('cardsChecklistIds');
  readonly cardsChecklistItemIds = this._createIndex('cardsChecklistItemIds');
  readonly boardsTeamsTagIds = this._createIndex('boardsTeamsTagIds');
  readonly boardsCustomFieldsIds = this._createIndex('boardsCustomFieldsIds');
  readonly boardsCustomFieldValuesIds = this._createIndex('boardsCustomFieldValuesIds');
  readonly cardsCustomFieldValueIds = this._createIndex('cardsCustomFieldValueIds');
  readonly boardsSectionIds = this._createIndex('boardsSectionIds');
  readonly spacesBoardIds = this._createIndex('spacesBoardIds');
  readonly grocerySectionsCardIds = this._createIndex('grocerySectionsCardIds');
  readonly groceryBoardsSectionIds = this._createIndex('groceryBoardsSectionIds');
  readonly spacesGroceryBoardIds = this._createIndex('spacesGroceryBoardIds');
  /**
   * The My Day entries of each task or card. Unlike the other indexes, it keeps empty sets, and an entry
   * whose reference changes also stays listed under the old ID.
   */
  readonly tasksMyDayEntryIds: ChildIds = new Map();

  private readonly _dirtyIds = new DirtyIds();

  /** Accepts a record or plain data. If an equal record is already stored, that object is kept. */
  set<K extends StoreKind>(kind: K, data: Partial<StoreRecords[K]>): void {
    if (!Object.hasOwn(STORE_RECORD_CLASSES, kind)) {
      throw new Error(`StoreSync#set(): type "${kind}" isn't supported`);
    }
    const RecordClass = STORE_RECORD_CLASSES[kind] as unknown as new (source: object) => StoreRecords[K];
    const record = data instanceof RecordClass ? data : new RecordClass(data);
    const records = this._records(kind);
    const previous = records.get(record.id);
    if (previous && areRecordsEqual(previous, record)) return;

    for (const index of this._indexes[kind] ?? []) applySyncStoreRelationship(index, previous, record);
    if (kind === 'myDayEntry') this._listMyDayEntry(record as StoreRecords['myDayEntry']);
    records.set(record.id, record);
    this._dirtyIds.track(kind, record);
  }

  delete(kind: StoreKind, id: string): void {
    const records = this._records(kind);
    const record = records.get(id);
    if (!record) return;
    for (const index of this._indexes[kind] ?? []) applySyncStoreRelationship(index, record, undefined);
    if (kind === 'myDayEntry') this._unlistMyDayEntry(record as StoreRecords['myDayEntry']);
    records.delete(id);
    this._dirtyIds.forget(kind, id);
  }

  reset(): void {
    this.isFirstSync = true;
    this.clientSyncCounter = 1;
    this.lastServerSyncId = -1;
    this.lastUpdateDate = 0;
    this.isSyncing = false;
    for (const kind of TYPES) {
      this._records(kind).clear();
      for (const index of this._indexes[kind] ?? []) index.idsByParent.clear();
    }
    this._myDayEntryIds().clear();
    this._dirtyIds.clear();
  }

  /** Whether any record has a change that the service has not acknowledged. */
  isDirty(): boolean {
    return this._dirtyIds.hasAny();
  }

  getAllDirtyIds(): PerKind<Set<string>> {
    return mapKinds((kind) => this.getAllDirtyIdsOf(kind));
  }

  getAllDirtyIdsOf(kind: StoreKind): Set<string> {
    return this._dirtyIds.of(kind);
  }

  private _records<K extends StoreKind>(kind: K): Map<string, StoreRecords[K]> {
    return this[kind] as unknown as Map<string, StoreRecords[K]>;
  }

  private _createIndex(name: SyncStoreRelationshipName, { isCopyOnWrite = false } = {}): ChildIds {
    const mapper: RelationshipIndex['mapper'] = SYNC_STORE_RELATIONSHIPS[name];
    const idsByParent = new Map();
    const others = this._indexes[mapper.model] ?? [];
    this._indexes[mapper.model] = [...others, { idsByParent, mapper, isCopyOnWrite }];
    return idsByParent;
  }

  private _myDayEntryIds(): Map<string, Set<string>> {
    return this.tasksMyDayEntryIds as Map<string, Set<string>>;
  }

  private _listMyDayEntry({ id, referencedObjectId }: StoreRecords['myDayEntry']): void {
    const ids = this._myDayEntryIds();
    ids.set(referencedObjectId, new Set(ids.get(referencedObjectId)).add(id));
  }

  private _unlistMyDayEntry({ id, referencedObjectId }: StoreRecords['myDayEntry']): void {
    const rest = new Set(this._myDayEntryIds().get(referencedObjectId));
    rest.delete(id);
    this._myDayEntryIds().set(referencedObjectId, rest);
  }
}
