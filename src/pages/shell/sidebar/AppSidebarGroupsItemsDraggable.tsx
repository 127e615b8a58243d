import { type CollisionDetection, closestCenter } from '@dnd-kit/core';
import { SortableContext, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { createContext, type KeyboardEvent, type ReactNode, useContext, useMemo } from 'react';
import type { Position } from '../../../model/positions/Positioning2';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getInsertPositions } from '../../data/updates/getInsertPositions';
import { DragArea } from '../../kit/drag/DragArea';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { announce } from '../../kit/utils/announce';
import { AppSidebarListItem, type AppSidebarListItemProps } from './AppSidebarListItem';

/** Outside the sidebar there is no drop target, so a row that is dropped there returns to its place. */
const findRowInSidebar: CollisionDetection = (drag) => {
  const sidebar = drag.droppableContainers[0]?.node.current?.closest('nav')?.getBoundingClientRect();
  const x = drag.pointerCoordinates?.x;
  return sidebar && x !== undefined && (x < sidebar.left || x > sidebar.right) ? [] : closestCenter(drag);
};

const MoveByContext = createContext<((id: string, step: -1 | 1) => void) | null>(null);

interface AppSidebarGroupsItemsDraggableProps<Item> {
  /** The records behind the rows, sorted by position. */
  items: readonly Item[];
  /** Called with the position edits of the move. Neighbours with equal positions also get new ones. */
  onReposition: (edits: ReturnType<typeof getInsertPositions>) => void;
  /** One `AppSidebarSortableListItem` per record. */
  children: ReactNode;
}

/** Lets the user reorder rows by dragging them or with Alt+Up and Alt+Down. */
export function AppSidebarGroupsItemsDraggable<
  Item extends { readonly id: string; readonly name: string; readonly position?: Position },
>({ items, onReposition, children }: AppSidebarGroupsItemsDraggableProps<Item>) {
  const analytics = useAnalytics();
  const ids = useMemo(() => items.map(({ id }) => id), [items]);

  /** Returns the record if it has moved. */
  const moveTo = (id: string, index: number): Item | undefined => {
    const item = items[ids.indexOf(id)];
    const target = items[index];
    // Sync can delete either record during the drag.
    if (!item || !target || item === target) return undefined;
    const others = items.filter((other) => other !== item);
    analytics?.track('drag_dropped_list');
    onReposition(getInsertPositions(others, index, [id]));
    return item;
  };
  const moveBy = useStableCallback((id: string, step: -1 | 1) => {
    const index = ids.indexOf(id) + step;
    const moved = moveTo(id, index);
    if (moved) announce(`${moved.name}: ${index + 1}`);
  });

  return (
    <DragArea
      collisionDetection={findRowInSidebar}
      onDragEnd={({ active, over }) => {
        if (over) moveTo(String(active.id), ids.indexOf(String(over.id)));
      }}
    >
      <SortableContext items={ids} strategy={verticalListSortingStrategy} disabled={ids.length < 2}>
        <MoveByContext value={moveBy}>{children}</MoveByContext>
      </SortableContext>
    </DragArea>
  );
}

interface AppSidebarSortableListItemProps
  extends Omit<AppSidebarListItemProps, 'ref' | 'style' | 'onKeyDown'> {
  /** The ID of the row's record in `items`. */
  id: string;
  /** The row can't be moved, but others can be moved past it. */
  isFixed?: boolean;
}

/** A row of `AppSidebarGroupsItemsDraggable`. */
export function AppSidebarSortableListItem({
  id,
  isFixed = false,
  ...rowProps
}: AppSidebarSortableListItemProps) {
  const moveBy = useContext(MoveByContext);
  const { setNodeRef, listeners, transform, transition, isDragging, index, items } = useSortable({
    id,
    ...(isFixed && { disabled: { draggable: true } }),
  });

  const handleKeyDown = (event: KeyboardEvent) => {
    if (isFixed || !event.altKey || (event.key !== 'ArrowUp' && event.key !== 'ArrowDown')) return;
    event.preventDefault();
    moveBy?.(id, event.key === 'ArrowUp' ? -1 : 1);
    const row = event.currentTarget;
    requestAnimationFrame(() => row.scrollIntoView({ block: 'nearest' }));
  };

  return (
    <AppSidebarListItem
      // A new board's row is at the end of its workspace, often below the visible part.
      shouldScrollIntoViewOnActive
      {...rowProps}
      {...listeners}
      ref={setNodeRef}
      style={{
        // The rows are equally high. Beyond the first and the last place, the sidebar would cut off the dragged row.
        translate: transform
          ? `0 clamp(${-index * 100}%, ${Math.round(transform.y)}px, ${(items.length - 1 - index) * 100}%)`
          : undefined,
        transition: transition?.replace('transform', 'translate'),
      }}
      data-dragging={isDragging || undefined}
      onKeyDown={handleKeyDown}
    />
  );
}
