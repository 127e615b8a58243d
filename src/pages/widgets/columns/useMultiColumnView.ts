import { useMemo, useState } from 'react';
import { Positioning2 } from '../../../model/positions/Positioning2';
import { getPositionInPositionableGroupAtIndex } from '../../data/updates/getPositionInPositionableGroupAtIndex';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { type HeldOrderOptions, useHeldColumns } from '../../kit/lists/useHeldOrder';
import type { GroupingOptions } from './groupItemsByGroup';
import type { ColumnPlace, GroupedItems, MultiColumnGroup, MultiColumnItem } from './MultiColumnGroup';
import { useGroupedItems } from './useGroupedItems';

export interface ItemReposition {
  readonly id: string;
  readonly position: string;
  readonly groupId: string;
}

export interface MultiColumnViewOptions<Item> extends GroupingOptions<Item> {
  /** The owner applies the move and passes the updated `items`. */
  onItemReposition: (reposition: ItemReposition) => void;
  /** Unsortable items can't be moved, and no item can be dropped among them. */
  isItemSortable: (item: Item) => boolean;
  /** When set, a move changes only the column, and `sort` decides the position within it. */
  disableRepositionInGroup?: boolean | undefined;
  /** Returns what to show in the place of an item after a click on its checkbox. */
  findTickedItem?: HeldOrderOptions<Item>['find'];
}

export interface MultiColumnController<Item> {
  /** The columns in display order. */
  readonly groups: readonly MultiColumnGroup[];
  /** During a drag, a snapshot from its start with the dragged item at the current drop position. */
  readonly groupedItems: GroupedItems<Item>;
  /** The props of the element around the columns. */
  readonly listProps: ReturnType<typeof useHeldColumns>['listProps'];
  /** Returns the height that an item must keep, in pixels, while the user clicks the checkboxes around it. */
  readonly getHeldHeight: (id: string) => number | undefined;
  readonly draggedItem: Item | null;
  readonly overGroupId: string | null;
  readonly isItemSortable: (item: Item) => boolean;
  readonly disableRepositionInGroup: boolean;
  /** Distinguishes the copies of an item that is shown in several columns. */
  readonly getDragId: (item: Item, groupId: string) => string;
  readonly onDragStart: (item: Item, groupId: string) => void;
  /** Null means outside the columns, and returns the item to where the drag started. */
  readonly onDragOver: (place: ColumnPlace | null) => void;
  readonly onDragEnd: () => void;
  readonly onDragCancel: () => void;
  /** Moves an item without a drag, as the keyboard does. */
  readonly moveItem: (item: Item, sourceGroupId: string, place: ColumnPlace) => void;
}

interface Drag<Item> {
  readonly item: Item;
  readonly sourceGroupId: string;
  readonly groupedItems: GroupedItems<Item>;
  readonly place: ColumnPlace;
}

/** Groups records into columns and tracks the record being moved. It doesn't write to the store. */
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
    findTickedItem: find,
  } = options;
  const [drag, setDrag] = useState<Drag<Item> | null>(null);
  const held = useHeldColumns(useGroupedItems(options), { isDragging: !!drag, find });
  const current = held.shown;
  const groups = useMemo(
    () => [...options.groups.values()].sort(Positioning2.comparePositionProperty),
    [options.groups],
  );

  /** Returns the nearest position that the item is allowed to take, and the other items of that column. */
  const findAllowedPlace = (grouped: GroupedItems<Item>, item: Item, { groupId, index }: ColumnPlace) => {
    const others = (grouped.get(groupId) ?? []).filter(({ id }) => id !== item.id);
    const allowed = disableRepositionInGroup
      ? others.findLastIndex((other) => sort(other, item) < 0) + 1
      : Math.max(0, Math.min(index, others.findLastIndex(isItemSortable) + 1));
    return { others, place: { groupId, index: allowed } };
  };

  const reposition = ({ item, groupedItems, place }: Drag<Item>) => {
    const { id } = item;
    const { groupId } = place;
    // The item or the column may have been deleted on another device during the drag.
    if (!items.has(id) || !options.groups.has(groupId)) return;
    const { others, place: allowedPlace } = findAllowedPlace(groupedItems, item, place);
    if (groupedItems.get(groupId)?.[allowedPlace.index]?.id === id) return;
    const above = others.slice(0, allowedPlace.index).filter(isItemSortable);
    const position = disableRepositionInGroup
      ? (item.position ?? '')
      : getPositionInPositionableGroupAtIndex(others.filter(isItemSortable), above.length);
    onItemReposition({ id, position, groupId });
  };

  const onDragStart = useStableCallback((item: Item, groupId: string) => {
    const source = { item, sourceGroupId: groupId, groupedItems: current };
    setDrag({ ...source, place: getSourcePlace(source) });
  });
  const onDragOver = useStableCallback((wanted: ColumnPlace | null) => {
    if (!drag) return;
    const { place } = findAllowedPlace(drag.groupedItems, drag.item, wanted ?? getSourcePlace(drag));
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
  const groupedItems = useMemo(() => (drag ? getDragPreview(drag) : current), [drag, current]);

  return {
    rootController: {
      groups,
      groupedItems,
      listProps: held.listProps,
      getHeldHeight: (id) => held.getHeldPlace(id)?.height,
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

function getSourcePlace<Item>({ item, sourceGroupId, groupedItems }: Omit<Drag<Item>, 'place'>): ColumnPlace {
  return { groupId: sourceGroupId, index: groupedItems.get(sourceGroupId)?.indexOf(item) ?? 0 };
}

function getDragPreview<Item extends MultiColumnItem>({
  item,
  sourceGroupId,
  groupedItems,
  place,
}: Drag<Item>) {
  const getOthers = (groupId: string) => (groupedItems.get(groupId) ?? []).filter(({ id }) => id !== item.id);
  return new Map(groupedItems)
    .set(sourceGroupId, getOthers(sourceGroupId))
    .set(place.groupId, getOthers(place.groupId).toSpliced(place.index, 0, item));
}
