import { type KeyboardEvent, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { MultiColumnItem } from './MultiColumnGroup';
import type { MultiColumnController } from './useMultiColumnView';

/** The item that is to have the keyboard as soon as its column shows it. */
export interface FocusRequest {
  readonly groupId: string;
  readonly itemId: string;
}

/** Columns and rows that an arrow key leads on by. */
const STEPS: Partial<Record<string, readonly [columns: number, rows: number]>> = {
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
};

/** The arrow keys lead from item to item; with Alt they take the item along. */
export function useColumnKeys<Item extends MultiColumnItem>(controller: MultiColumnController<Item>) {
  const { direction } = useI18n();
  const [focusRequest, setFocusRequest] = useState<FocusRequest | null>(null);
  const [movedId, setMovedId] = useState<string | null>(null);
  const { groups, groupedItems, isItemSortable, moveItem } = controller;

  const onKeyDown = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step || event.defaultPrevented || event.ctrlKey || event.metaKey || event.shiftKey) return;
    // Keys of the menus and dialogs that an item has opened pass here too: they stand in no column.
    const element = (event.target as Element).closest<HTMLElement>('[data-item-id]');
    const groupId = element?.closest<HTMLElement>('[data-group-id]')?.dataset.groupId;
    if (!element || groupId === undefined || controller.draggedItem) return;
    event.preventDefault();

    const index = Number(element.dataset.index);
    const item = groupedItems.get(groupId)?.[index];
    const side = direction === 'rtl' ? -step[0] : step[0];
    const column = groups.findIndex(({ id }) => id === groupId);
    if (event.altKey) {
      const target = groups[column + side];
      if (!item || !target || !isItemSortable(item)) return;
      moveItem(item, groupId, { groupId: target.id, index: index + step[1] });
      setFocusRequest({ groupId: target.id, itemId: item.id });
      setMovedId(item.id);
      return;
    }
    const ahead =
      side === 0 ? [groups[column]] : side > 0 ? groups.slice(column + 1) : groups.slice(0, column).reverse();
    for (const group of ahead) {
      const items = (group && groupedItems.get(group.id)) ?? [];
      const next = items[Math.min(index + step[1], items.length - 1)];
      if (!group || !next) continue;
      setFocusRequest({ groupId: group.id, itemId: next.id });
      setMovedId(null);
      return;
    }
  };

  // Screen readers learn where the moved item has landed.
  const landed =
    movedId !== null && focusRequest ? groups.find(({ id }) => id === focusRequest.groupId) : undefined;
  const row = landed ? (groupedItems.get(landed.id)?.findIndex(({ id }) => id === movedId) ?? -1) : -1;
  const announcement = landed && row !== -1 ? `${landed.title}: ${row + 1}` : '';

  return { onKeyDown, focusRequest, announcement, forgetFocusRequest: () => setFocusRequest(null) };
}
