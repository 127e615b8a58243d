import type { StoreKind, StoreRecords } from '../StoreRecords';
import type { SyncStoreRelationshipName } from '../SYNC_STORE_RELATIONSHIPS';
import type { ChildIds, SyncStore } from '../SyncStore';
import type { UnsyncedChanges } from '../UnsyncedChanges';
import type { ProcessedSyncResponse } from './ProcessedSyncResponse';

interface ParentChildRelation {
  readonly parent: StoreKind;
  readonly child: StoreKind;
  /** The child's field that holds the parent's ID. */
  readonly field: string;
  readonly index: SyncStoreRelationshipName | 'tasksMyDayEntryIds';
}

const BOARDS: ParentChildRelation = {
  parent: 'space',
  child: 'board',
  field: 'spaceId',
  index: 'spacesBoardIds',
};
const GROCERY_BOARDS: ParentChildRelation = {
  ...BOARDS,
  child: 'groceryBoard',
  index: 'spacesGroceryBoardIds',
};

/** Parents must be listed before their children, so that deletions cascade in one pass. */
const DESCENDANTS: readonly ParentChildRelation[] = [
  { parent: 'board', child: 'section', field: 'boardId', index: 'boardsSectionIds' },
  { parent: 'board', child: 'tag', field: 'boardId', index: 'boardsTeamsTagIds' },
  { parent: 'board', child: 'customField', field: 'boardId', index: 'boardsCustomFieldsIds' },
  { parent: 'section', child: 'card', field: 'sectionId', index: 'sectionsCardIds' },
  {
    parent: 'customField',
    child: 'customFieldValue',
    field: 'customFieldId',
    index: 'boardsCustomFieldValuesIds',
  },
  { parent: 'card', child: 'customFieldValue', field: 'cardId', index: 'cardsCustomFieldValueIds' },
  { parent: 'card', child: 'myDayEntry', field: 'referencedObjectId', index: 'tasksMyDayEntryIds' },
  { parent: 'card', child: 'cardAttachment', field: 'cardId', index: 'cardsAttachmentIds' },
  { parent: 'card', child: 'cardChecklist', field: 'cardId', index: 'cardsChecklistIds' },
  { parent: 'cardChecklist', child: 'checklistItem', field: 'checklistId', index: 'cardsChecklistItemIds' },
  {
    parent: 'groceryBoard',
    child: 'grocerySection',
    field: 'groceryBoardId',
    index: 'groceryBoardsSectionIds',
  },
  {
    parent: 'grocerySection',
    child: 'groceryCard',
    field: 'grocerySectionId',
    index: 'grocerySectionsCardIds',
  },
];

/**
 * Adds to `deletions` the workspaces and boards the user has left, and the descendants of deleted records.
 */
export function nestedContentCleanup(
  store: SyncStore,
  { deletions, updates }: Pick<ProcessedSyncResponse, 'deletions' | 'updates'>,
  unsyncedChanges?: UnsyncedChanges,
): void {
  const removeChildren = (
    { parent, child, field, index }: ParentChildRelation,
    parentId: string,
    childIds: Iterable<string> = store[index].get(parentId) ?? [],
  ): void => {
    for (const id of childIds) {
      // The My Day index also lists an entry under its former parents, so check the stored record too.
      const latest = updates[child].get(id) ?? store[child].get(id);
      const nextParentId = (latest as unknown as Record<string, string> | undefined)?.[field] ?? parentId;
      // Keep a child that the same response moves to another parent. Deleting it would also delete its
      // descendants, which the response doesn't include.
      const hasMovedOut = nextParentId !== parentId && !deletions[parent].has(nextParentId);
      if (!hasMovedOut && !unsyncedChanges?.mustKeep(child, id)) deletions[child].add(id);
    }
  };

  const [user] = updates.user.values();
  for (const spaceId of user ? getRemovedCurrentUserSpaces(store, user) : []) {
    deletions.space.add(spaceId);
    removeChildren(BOARDS, spaceId);
    removeChildren(GROCERY_BOARDS, spaceId);
  }
  for (const space of updates.space.values()) {
    removeChildren(BOARDS, space.id, getRemovedCurrentUserBoards(store, space));
    removeChildren(GROCERY_BOARDS, space.id, getRemovedCurrentUserGroceryBoards(store, space));
  }
  for (const relation of DESCENDANTS) {
    for (const parentId of deletions[relation.parent]) removeChildren(relation, parentId);
  }
}

/** Returns the IDs of the workspaces that the stored user has but the incoming record no longer lists. */
export function getRemovedCurrentUserSpaces(store: SyncStore, user: StoreRecords['user']): string[] {
  const [storedUser] = store.user.values();
  const remaining = new Set(user.currentUserSpaces);
  return (storedUser?.currentUserSpaces ?? []).filter((id) => !remaining.has(id));
}

export function getRemovedCurrentUserBoards(store: SyncStore, space: StoreRecords['space']): string[] {
  return withoutKeys(store.spacesBoardIds, space.id, space.currentUserBoards);
}

export function getRemovedCurrentUserGroceryBoards(store: SyncStore, space: StoreRecords['space']): string[] {
  return withoutKeys(store.spacesGroceryBoardIds, space.id, space.currentUserGroceryBoards);
}

function withoutKeys(index: ChildIds, parentId: string, remaining: object | null): string[] {
  return [...(index.get(parentId) ?? [])].filter((id) => !Object.hasOwn(remaining ?? {}, id));
}
