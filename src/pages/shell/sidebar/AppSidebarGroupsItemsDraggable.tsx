import { type CollisionDetection, closestCenter, DndContext, useSensors } from '@dnd-kit/core';
import { SortableContext, useSortable, verticalListSortingStrategy } from '@dnd-kit/sortable';
import { createContext, type KeyboardEvent, type ReactNode, useContext, useEffect, useMemo } from 'react';
import type { Position } from '../../../model/positions/Positioning2';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { getInsertPositions } from '../../data/updates/getInsertPositions';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { announce } from '../../kit/utils/announce';
import { SILENT_DRAG, usePointerSensor } from '../../kit/utils/dragDefaults';
import { AppSidebarListItem, type AppSidebarListItemProps } from './AppSidebarListItem';

/** Milliseconds after a drop during which the browser may still fire the click that ends the drag. */
const CLICK_AFTER_DROP_TIMEOUT = 50;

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

  const sensors = useSensors(usePointerSensor());
  return (
    <DndContext
      sensors={sensors}
      collisionDetection={findRowInSidebar}
      // By default dnd-kit renders its hidden live region in place, which is invalid inside a list.
      accessibility={{ ...SILENT_DRAG, container: document.body }}
      onDragEnd={({ active, over }) => {
        if (over) moveTo(String(active.id), ids.indexOf(String(over.id)));
      }}
    >
      <SortableContext items={ids} strategy={verticalListSortingStrategy} disabled={ids.length < 2}>
        <MoveByContext value={moveBy}>{children}</MoveByContext>
      </SortableContext>
    </DndContext>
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
  const { setNodeRef, listeners, transform, transition, isDragging } = useSortable({
    id,
    ...(isFixed && { disabled: { draggable: true } }),
  });
  usePreventClickAfterDrag(isDragging);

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
        translate: transform ? `0 ${Math.round(transform.y)}px` : undefined,
        transition: transition?.replace('transform', 'translate'),
      }}
      data-dragging={isDragging || undefined}
      onKeyDown={handleKeyDown}
    />
  );
}

/** The browser fires a click when a drag ends, and that click would follow the row's link. */
function usePreventClickAfterDrag(isDragging: boolean): void {
  useEffect(() => {
    if (!isDragging) return;
    const preventClick = (event: Event) => event.preventDefault();
    window.addEventListener('click', preventClick, { capture: true });
    return () => {
      setTimeout(
        () => window.removeEventListener('click', preventClick, { capture: true }),
        CLICK_AFTER_DROP_TIMEOUT,
      );
    };
  }, [isDragging]);
}
