import { DndContext, type DragStartEvent, useSensors } from '@dnd-kit/core';
import { minBy } from 'es-toolkit';
import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { MyDayEntryVisibilityStatus } from '../../../../model/enums/MyDayEntryVisibilityStatus';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { getRepositionEdits, isEntryMovable } from '../../../data/myDay/myDayEntryEdits';
import { useSyncUpdateMyDayEntries } from '../../../data/myDay/useSyncUpdateMyDayEntries';
import { useLazyModule } from '../../../kit/hooks/LazyModule';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { DragLayer } from '../../../kit/overlays/DragLayer';
import { SILENT_DRAG, TASK_DROP_ANIMATION, usePointerSensor } from '../../../kit/utils/dragDefaults';
import { getRowIndexAt } from '../entries/entryLayout';
import { MyDayEntryRow } from '../entries/MyDayEntryRow';
import { suggestionsModule } from '../suggestions/suggestionsModule';
import { useAddSuggestions } from '../suggestions/useAddSuggestions';
import { type MyDayDrag, MyDayDragContext, type MyDayDragItem } from './MyDayDragContext';

/** The list is virtualised, so the target is computed from the pointer instead of from rendered rows. */
const NO_TARGETS = () => [];
const AUTO_SCROLL = { threshold: { x: 0, y: 0.08 }, layoutShiftCompensation: false };

interface MyDayRouteDndProps {
  entries: readonly MyDayEntryRecord[];
  children: ReactNode;
}

/** Lets the user reorder entries, drag suggestions into the day, and drag entries back to the suggestions. */
export function MyDayRouteDnd({ entries, children }: MyDayRouteDndProps) {
  const analytics = useAnalytics();
  const sensors = useSensors(usePointerSensor());
  const updateMyDayEntries = useSyncUpdateMyDayEntries();
  const addSuggestions = useAddSuggestions();

  const [drag, setDrag] = useState<MyDayDrag | null>(null);
  /** An item that was added or removed has no place to return to. */
  const [hasDropAnimation, setHasDropAnimation] = useState(true);
  const dayRef = useRef<HTMLDivElement>(null);
  const suggestionsRef = useRef<HTMLElement>(null);
  const point = useRef({ x: -1, y: -1 });

  const findTarget = (item: MyDayDragItem): MyDayDrag => {
    const { x, y } = point.current;
    const isOver = (element: Element | null) => {
      const box = element?.getBoundingClientRect();
      return !!box && x >= box.left && x <= box.right && y >= box.top && y <= box.bottom;
    };
    if (item.type !== 'myDayEntry')
      return { item, area: isOver(dayRef.current) ? 'day' : null, overId: null };
    if (isOver(suggestionsRef.current)) return { item, area: 'suggestions', overId: null };
    const row = getRowIndexAt(dayRef.current, y);
    const movable = [...entries.entries()].filter(([, entry]) => isEntryMovable(entry));
    return { item, area: null, overId: minBy(movable, ([index]) => Math.abs(index - row))?.[1].id ?? null };
  };

  const updateTarget = useStableCallback(() => {
    const next = drag && findTarget(drag.item);
    // The drag may have ended since the last render.
    if (next?.area !== drag?.area || next?.overId !== drag?.overId) setDrag((last) => last && next);
  });

  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, passive: true, signal: controller.signal };
    const move = ({ clientX: x, clientY: y }: PointerEvent) => {
      point.current = { x, y };
      updateTarget();
    };
    window.addEventListener('pointermove', move, options);
    // Auto-scrolling changes the row under the pointer even when the pointer doesn't move.
    window.addEventListener('scroll', updateTarget, options);
    return () => controller.abort();
  }, [updateTarget]);

  const start = ({ active }: DragStartEvent) => {
    setHasDropAnimation(true);
    setDrag(findTarget(active.data.current as MyDayDragItem));
  };

  const drop = () => {
    setDrag(null);
    if (!drag) return;
    const { item, area, overId } = findTarget(drag.item);
    setHasDropAnimation(area === null);
    if (item.type !== 'myDayEntry') {
      if (area === 'day') addSuggestions(item);
      return;
    }
    const { id } = item.model;
    analytics?.track('my_day_entry_drag_dropped');
    if (area === 'suggestions') {
      updateMyDayEntries([{ id, key: 'visibilityStatus', value: MyDayEntryVisibilityStatus.DISMISSED }]);
    } else if (overId && overId !== id) updateMyDayEntries(getRepositionEdits(entries, id, overId));
  };

  const context = useMemo(() => ({ drag, dayRef, suggestionsRef }), [drag]);
  const item = drag?.item;
  const suggestions = useLazyModule(suggestionsModule, !!item && item.type !== 'myDayEntry');
  return (
    <MyDayDragContext value={context}>
      <DndContext
        sensors={sensors}
        accessibility={SILENT_DRAG}
        autoScroll={item?.type === 'myDayEntry' && AUTO_SCROLL}
        collisionDetection={NO_TARGETS}
        onDragStart={start}
        onDragEnd={drop}
        onDragCancel={() => setDrag(null)}
      >
        {children}
        <DragLayer dropAnimation={hasDropAnimation ? TASK_DROP_ANIMATION : null}>
          {item && (
            <div inert>
              {item.type === 'myDayEntry' ? (
                <MyDayEntryRow model={item.model} isDragOverlay />
              ) : (
                suggestions && <suggestions.MyDaySuggestionDragOverlay item={item} />
              )}
            </div>
          )}
        </DragLayer>
      </DndContext>
    </MyDayDragContext>
  );
}
