/*
 * Extends the deletions of a response to content that depends on something removed, in three
 * passes over the same change sets. Spaces that the user no longer lists go first, then boards and
 * grocery boards that an updated space no longer lists, and finally the descendants of what has
 * been deleted. The last pass reads deletions that the earlier ones added, so the order matters.
 * The store's indexes supply the old relations and stay unchanged, while the deletions are
 * modified in place.
 */
import type { ProcessedSyncResponse } from './ProcessedSyncResponse';
import type { StoreKind, StoreRecords } from './StoreRecords';
import type { ChildIds, SyncStore } from './SyncStore';

type Changes = Pick<ProcessedSyncResponse, 'deletions' | 'updates'>;

type IdSet = Iterable<string>;

/** Parent kind, child kind, the child's parent field, and the store's index; parents before their children. */
const DESCENDANTS = [
  ['board', 'section', 'boardId', 'boardsSectionIds'],
  ['board', 'tag', 'boardId', 'boardsTeamsTagIds'],
  ['board', 'customField', 'boardId', 'boardsCustomFieldsIds'],
  ['section', 'card', 'sectionId', 'sectionsCardIds'],
  ['customField', 'customFieldValue', 'customFieldId', 'boardsCustomFieldValuesIds'],
  ['card', 'myDayEntry', 'referencedObjectId', 'tasksMyDayEntryIds'],
  ['card', 'cardAttachment', 'cardId', 'cardsAttachmentIds'],
  ['card', 'cardChecklist', 'cardId', 'cardsChecklistIds'],
  ['cardChecklist', 'checklistItem', 'checklistId', 'cardsChecklistItemIds'],
  ['groceryBoard', 'grocerySection', 'groceryBoardId', 'groceryBoardsSectionIds'],
  ['grocerySection', 'groceryCard', 'grocerySectionId', 'grocerySectionsCardIds'],
] as const;

/** Adds to the deletions what the user left, and what lies in anything that goes. */
export function nestedContentCleanup(store: SyncStore, changes: Changes): void {
  const { deletions, updates } = changes;
  // Without a user in the response, no space counts as left.
  const [user] = updates.user.values();
  for (const spaceId of user ? getRemovedCurrentUserSpaces(store, user) : []) {
    deletions.space.add(spaceId);
    removeChildren(changes, 'space', 'board', 'spaceId', spaceId, store.spacesBoardIds.get(spaceId));
    removeChildren(
      changes,
      'space',
      'groceryBoard',
      'spaceId',
      spaceId,
      store.spacesGroceryBoardIds.get(spaceId),
    );
  }
  for (const space of updates.space.values()) {
    removeChildren(changes, 'space', 'board', 'spaceId', space.id, getRemovedCurrentUserBoards(store, space));
    removeChildren(
      changes,
      'space',
      'groceryBoard',
      'spaceId',
      space.id,
      getRemovedCurrentUserGroceryBoards(store, space),
    );
  }
  // One pass is enough because a row's children are in the deletions before a later row reads them
  // as parents: board b1 adds section s1, which adds card c1, which adds its checklists and then
  // their items.
  for (const [parentKind, childKind, parentField, index] of DESCENDANTS) {
    for (const parentId of deletions[parentKind]) {
      removeChildren(changes, parentKind, childKind, parentField, parentId, store[index].get(parentId));
    }
  }
}

function removeChildren(
  { deletions, updates }: Changes,
  parentKind: StoreKind,
  childKind: StoreKind,
  parentField: string,
  parentId: string,
  childIds: IdSet = [],
): void {
  for (const childId of childIds) {
    // With section s1 deleted, a card that the response puts in s2 is kept, unless s2 is deleted
    // too. A card without an update is taken to be still in s1 and goes with it.
    const child = updates[childKind].get(childId) as Record<string, unknown> | undefined;
    const nextParentId = child?.[parentField] as string | undefined;
    // Moved out by the same answer: what hangs on it, which the answer doesn't repeat, must stay.
    const hasMovedOut =
      child && nextParentId !== parentId && !deletions[parentKind].has(nextParentId as string);
    if (!hasMovedOut) deletions[childKind].add(childId);
  }
}

/** The workspaces of the stored user that the new record no longer lists. */
export function getRemovedCurrentUserSpaces(store: SyncStore, user: StoreRecords['user']): string[] {
  const [storedUser] = store.user.values();
  const remaining = new Set(user.currentUserSpaces);
  // Without a stored user there is nothing to compare with, so the result is empty.
  return (storedUser?.currentUserSpaces ?? []).filter((id) => !remaining.has(id));
}

export function getRemovedCurrentUserBoards(store: SyncStore, space: StoreRecords['space']): string[] {
  return withoutKeys(store.spacesBoardIds, space.id, space.currentUserBoards);
}

export function getRemovedCurrentUserGroceryBoards(store: SyncStore, space: StoreRecords['space']): string[] {
  return withoutKeys(store.spacesGroceryBoardIds, space.id, space.currentUserGroceryBoards);
}

function withoutKeys(index: ChildIds, parentId: string, remaining: object | null): string[] {
  // Only the keys of `remaining` count, not their values. Null counts as having no keys, so each
  // indexed id is then returned.
  return [...(index.get(parentId) ?? [])].filter((id) => !Object.hasOwn(remaining ?? {}, id));
}
