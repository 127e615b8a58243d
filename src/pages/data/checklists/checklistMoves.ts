import { type Position, Positioning2 } from '../../../model/positions/Positioning2';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getPositionInPositionableGroupAtIndex } from '../updates/getPositionInPositionableGroupAtIndex';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCardChecklistItems, updateCardChecklists } from './checklistUpdates';
import { getCardChecklists } from './getCardChecklists';

/** The place that a checklist or item has after a move. */
export interface ChecklistMove {
  readonly id: string;
  readonly index: number;
}

export interface ChecklistItemMove extends ChecklistMove {
  readonly checklistId: string;
}

/**
 * Returns the position edits for a move. Two members who add an item at the same time give it the same
 * position, and nothing fits between those until they are repaired.
 */
function getPositionEdits(
  siblings: readonly { id: string; position: Position }[],
  { id, index }: ChecklistMove,
) {
  if (siblings[index]?.id === id) return [];
  const others = siblings.filter((other) => other.id !== id).map(({ id, position }) => ({ id, position }));
  const { updated } = Positioning2.healPositionsArray(others, (other, position) => ({ ...other, position }));
  const moved = { id, position: getPositionInPositionableGroupAtIndex(others, index) };
  return [...updated, moved].map(
    ({ id, position }) => ({ id, key: 'position', value: position ?? null }) as const,
  );
}

export function moveChecklist(store: SyncStoreSnapshot, move: ChecklistMove): SyncUpdates | undefined {
  const moved = store.cardChecklist.get(move.id);
  if (!moved) return undefined;
  const siblings = getCardChecklists(store, moved.cardId).map(({ checklist }) => checklist);
  const { cardChecklists } = updateCardChecklists({
    cardChecklists: store.cardChecklist,
    updates: getPositionEdits(siblings, move),
    clientSyncCounter: store.clientSyncCounter,
  });
  return cardChecklists.size > 0 ? { cardChecklist: [...cardChecklists.values()] } : undefined;
}

/** Moves an item within its checklist or into another one, which is expanded to show it. */
export function moveChecklistItem(
  store: SyncStoreSnapshot,
  move: ChecklistItemMove,
): SyncUpdates | undefined {
  const { id, checklistId } = move;
  const { clientSyncCounter } = store;
  const cardId = store.cardChecklist.get(checklistId)?.cardId ?? '';
  const target = getCardChecklists(store, cardId).find(({ checklist }) => checklist.id === checklistId);
  if (!target || !store.checklistItem.has(id)) return undefined;
  const { checklistItems } = updateCardChecklistItems({
    checklistItems: store.checklistItem,
    updates: [{ id, key: 'checklistId', value: checklistId }, ...getPositionEdits(target.items, move)],
    clientSyncCounter,
  });
  if (checklistItems.size === 0) return undefined;
  const { cardChecklists } = updateCardChecklists({
    cardChecklists: store.cardChecklist,
    updates: [{ id: checklistId, key: 'isCollapsed', value: 0 }],
    clientSyncCounter,
  });
  return { checklistItem: [...checklistItems.values()], cardChecklist: [...cardChecklists.values()] };
}
