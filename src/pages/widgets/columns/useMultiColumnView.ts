import { useMemo, useState } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { getPositionInPositionableGroupAtIndex } from '../../data/updates/getPositionInPositionableGroupAtIndex';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { ColumnPlace, GroupedItems, MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';
import { type GroupingOptions, useGroupedItems } from './useGroupedItems';

export interface ItemReposition {
  readonly id: string;
  readonly position: string;
  readonly groupId: string;
}

export interface MultiColumnViewOptions<Item> extends GroupingOptions<Item> {
  /** The owner makes the change, which then comes back in `items`. */
  onItemReposition: (reposition: ItemReposition) => void;
  /** The others can't be moved, and nothing lands among them. */
  isItemSortable: (item: Item) => boolean;
  /** A move only chooses the column; inside it `sort` decides. */
  disableRepositionInGroup?: boolean | undefined;
}

export interface MultiColumnController<Item> {
  /** In the order in which they are shown. */
  readonly groups: readonly MultiColumnGroup[];
  /** During a drag as they were when it began, with the dragged item where it would land. */
  readonly groupedItems: GroupedItems<Item>;
  readonly draggedItem: Item | null;
  readonly overGroupId: string | null;
  readonly isItemSortable: (item: Item) => boolean;
  readonly disableRepositionInGroup: boolean;
  /** Tells the copies of an item apart that stands in several columns. */
  readonly getDragId: (item: Item, groupId: string) => string;
  readonly onDragStart: (item: Item, groupId: string) => void;
  readonly onDragOver: (place: ColumnPlace) => void;
  readonly onDragEnd: () => void;
  readonly onDragCancel: () => void;
  /** A move without a drag. */
  readonly moveItem: (item: Item, sourceGroupId: string, place: ColumnPlace) => void;
}

interface Drag<Item> {
  readonly item: Item;
  readonly sourceGroupId: string;
  readonly groupedItems: GroupedItems<Item>;
  readonly place: ColumnPlace;
}

/** Puts records into columns and follows one that is moved among them. It writes nothing itself. */
export function useMultiColumnView<Item extends MultiColumnItem>(
  options: MultiColumnViewOptions<Item>,
): { rootController: MultiColumnController<Item> } {
  const {
    items,
    groupBy,
    sort,
    isItemSortable,
    onItemReposition,
    disableRepositionInGroup = false,
  } = options;
  const current = useGroupedItems(options);
  const [drag, setDrag] = useState<Drag<Item> | null>(null);
  const groups = useMemo(
    () => [...options.groups.values()].sort(Positioning2.comparePositionProperty),
    [options.groups],
  );

  /** The nearest place that the item may take, and the items around it there. */
  const settle = (grouped: GroupedItems<Item>, item: Item, { groupId, index }: ColumnPlace) => {
    const others = (grouped.get(groupId) ?? []).filter(({ id }) => id !== item.id);
    const allowed = disableRepositionInGroup
      ? others.findLastIndex((other) => sort(other, item) < 0) + 1
      : Math.max(0, Math.min(index, others.findLastIndex(isItemSortable) + 1));
    return { others, place: { groupId, index: allowed } };
  };

  const reposition = ({ item, groupedItems, place }: Drag<Item>) => {
    const { id } = item;
    const { groupId } = place;
    // Either may have been deleted on another device meanwhile.
    if (!items.has(id) || !options.groups.has(groupId)) return;
    const { others, place: settled } = settle(groupedItems, item, place);
    if (groupedItems.get(groupId)?.[settled.index]?.id === id) return;
    const above = others.slice(0, settled.index).filter(isItemSortable);
    const position = disableRepositionInGroup
      ? (item.position ?? '')
      : getPositionInPositionableGroupAtIndex(others.filter(isItemSortable), above.length);
    onItemReposition({ id, position, groupId });
  };

  const onDragStart = useStableCallback((item: Item, groupId: string) => {
    const index = current.get(groupId)?.indexOf(item) ?? 0;
    setDrag({ item, sourceGroupId: groupId, groupedItems: current, place: { groupId, index } });
  });
  const onDragOver = useStableCallback((wanted: ColumnPlace) => {
    if (!drag) return;
    const { place } = settle(drag.groupedItems, drag.item, wanted);
    if (place.groupId !== drag.place.groupId || place.index !== drag.place.index) setDrag({ ...drag, place });
  });
  const onDragEnd = useStableCallback(() => {
    setDrag(null);
    if (drag) reposition(drag);
  });
  const onDragCancel = useStableCallback(() => setDrag(null));
  const moveItem = useStableCallback((item: Item, sourceGroupId: string, place: ColumnPlace) =>
    reposition({ item, sourceGroupId, groupedItems: current, place }),
  );
  const getDragId = (item: Item, groupId: string) =>
    typeof groupBy(item) === 'string' ? item.id : `${groupId}:${item.id}`;
  const groupedItems = useMemo(() => (drag ? arrange(drag) : current), [drag, current]);

  return {
    rootController: {
      groups,
      groupedItems,
      draggedItem: drag?.item ?? null,
      overGroupId: drag?.place.groupId ?? null,
      isItemSortable,
      disableRepositionInGroup,
      getDragId,
      onDragStart,
      onDragOver,
      onDragEnd,
      onDragCancel,
      moveItem,
    },
  };
}

function arrange<Item extends MultiColumnItem>({ item, sourceGroupId, groupedItems, place }: Drag<Item>) {
  const getOthers = (groupId: string) => (groupedItems.get(groupId) ?? []).filter(({ id }) => id !== item.id);
  return new Map(groupedItems)
    .set(sourceGroupId, getOthers(sourceGroupId))
    .set(place.groupId, getOthers(place.groupId).toSpliced(place.index, 0, item));
}
