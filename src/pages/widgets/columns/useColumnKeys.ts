import { type KeyboardEvent, useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { announce } from '../../kit/utils/announce';
import type { MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';
import type { MultiColumnController } from './useMultiColumnView';

/** An item that should get the focus as soon as its column has rendered it. */
export interface FocusRequest {
  readonly groupId: string;
  readonly itemId: string;
}

/** How many columns and rows each arrow key moves by. */
const STEPS: Partial<Record<string, readonly [columns: number, rows: number]>> = {
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
};

interface KeyboardColumns<Item> extends Pick<MultiColumnController<Item>, 'isItemSortable' | 'moveItem'> {
  readonly groups: readonly Pick<MultiColumnGroup, 'id' | 'title'>[];
  readonly groupedItems: Pick<MultiColumnController<Item>['groupedItems'], 'get'>;
  /** The keys are ignored during a drag. */
  readonly draggedItem: object | null;
}

/** Moves the focus between items with the arrow keys. Alt+arrow moves the item itself. */
export function useColumnKeys<Item extends MultiColumnItem>(controller: KeyboardColumns<Item>) {
  const { direction } = useI18n();
  const [focusRequest, setFocusRequest] = useState<FocusRequest | null>(null);
  const [movedId, setMovedId] = useState<string | null>(null);
  const { groups, groupedItems, isItemSortable, moveItem } = controller;

  const onKeyDown = (event: KeyboardEvent) => {
    const step = STEPS[event.key];
    if (!step || event.defaultPrevented || event.ctrlKey || event.metaKey || event.shiftKey) return;
    // Key presses in an item's menus and dialogs bubble here too, but their targets are not inside a column.
    const element = (event.target as Element).closest<HTMLElement>('[data-item-id]');
    const groupId = element?.closest<HTMLElement>('[data-group-id]')?.dataset.groupId;
    if (!element || groupId === undefined || controller.draggedItem) return;
    event.preventDefault();

    // The rendered index can be outdated when a colleague has just moved other items.
    const sourceItems = groupedItems.get(groupId) ?? [];
    const index = sourceItems.findIndex(({ id }) => id === element.dataset.itemId);
    const item = sourceItems[index];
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
    const nextGroups =
      side === 0 ? [groups[column]] : side > 0 ? groups.slice(column + 1) : groups.slice(0, column).reverse();
    for (const group of nextGroups) {
      const items = (group && groupedItems.get(group.id)) ?? [];
      const next = items[Math.min(index + step[1], items.length - 1)];
      if (!group || !next) continue;
      setFocusRequest({ groupId: group.id, itemId: next.id });
      setMovedId(null);
      return;
    }
  };

  // Announces the new position of the moved item to screen readers.
  const targetGroup =
    movedId !== null && focusRequest ? groups.find(({ id }) => id === focusRequest.groupId) : undefined;
  const row = targetGroup
    ? (groupedItems.get(targetGroup.id)?.findIndex(({ id }) => id === movedId) ?? -1)
    : -1;
  const announcement = targetGroup && row !== -1 ? `${targetGroup.title}: ${row + 1}` : '';
  // biome-ignore lint/correctness/useExhaustiveDependencies: later changes of the column are no moves of this user.
  useEffect(() => {
    if (announcement) announce(announcement);
  }, [focusRequest]);

  return { onKeyDown, focusRequest, forgetFocusRequest: () => setFocusRequest(null) };
}
