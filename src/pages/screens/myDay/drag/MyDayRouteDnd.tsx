/*
 * Turns pointer movement into a drag state and, on a drop, into changes of the day. Each move
 * computes a fresh target from the two area refs and the entries, and the context hands the result
 * to the components below, which draw the preview. The drop handler acts on the last target: it
 * adds suggestions, dismisses an entry or repositions it. Area and overId are never both set, so a
 * drop has one meaning.
 */
import { minBy } from 'es-toolkit';
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { MyDayEntryVisibilityStatus } from '../../../../model/enums/MyDayEntryVisibilityStatus';
import type { MyDayEntryRecord } from '../../../../model/records/MyDayEntryRecord';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { getRepositionEdits, isEntryMovable } from '../../../data/myDay/myDayEntryEdits';
import { useSyncUpdateMyDayEntries } from '../../../data/myDay/useSyncUpdateMyDayEntries';
import { DragArea } from '../../../kit/drag/DragArea';
import { DragLayer } from '../../../kit/drag/DragLayer';
import type { Point } from '../../../kit/drag/findUnderPointer';
import { useDrag } from '../../../kit/drag/useDrag';
import { useLazyModule } from '../../../kit/hooks/LazyModule';
import { getRowIndexAt } from '../entries/entryLayout';
import { MyDayEntryRow } from '../entries/MyDayEntryRow';
import { suggestionsModule } from '../suggestions/suggestionsModule';
import { useAddSuggestions } from '../suggestions/useAddSuggestions';
import { type MyDayDrag, MyDayDragContext, type MyDayDragItem } from './MyDayDragContext';

interface MyDayRouteDndProps {
  entries: readonly MyDayEntryRecord[];
  children: ReactNode;
}

/** Lets the user reorder entries, drag suggestions into the day, and drag entries back to the suggestions. */
export function MyDayRouteDnd({ entries, children }: MyDayRouteDndProps) {
  const analytics = useAnalytics();
  const updateMyDayEntries = useSyncUpdateMyDayEntries();
  const addSuggestions = useAddSuggestions();

  /** An item that was added or removed has no place to return to. */
  const [hasDropAnimation, setHasDropAnimation] = useState(true);
  const dayRef = useRef<HTMLDivElement>(null);
  const suggestionsRef = useRef<HTMLElement>(null);

  /** The list is virtualised, so the target is computed from the pointer instead of from rendered rows. */
  const findTarget = ({ item }: MyDayDrag, { x, y }: Point): MyDayDrag => {
    // The edges count as inside, and an area that isn't mounted is never hit.
    const isOver = (element: Element | null) => {
      const box = element?.getBoundingClientRect();
      return !!box && x >= box.left && x <= box.right && y >= box.top && y <= box.bottom;
    };
    // Suggestions and shortcuts can only be added to the day as a whole, so they never get an
    // overId.
    if (item.type !== 'myDayEntry')
      return { item, area: isOver(dayRef.current) ? 'day' : null, overId: null };
    if (isOver(suggestionsRef.current)) return { item, area: 'suggestions', overId: null };
    // The row comes from the height of the pointer alone, so an entry can also be reordered while
    // the pointer is beside the list.
    const row = getRowIndexAt(dayRef.current, y);
    // The index is taken before filtering, so it still counts rows that can't move. With movable
    // entries at 2, 3 and 6, a pointer over row 0 picks the entry at 2. With none, overId is null.
    const movable = [...entries.entries()].filter(([, entry]) => isEntryMovable(entry));
    return { item, area: null, overId: minBy(movable, ([index]) => Math.abs(index - row))?.[1].id ?? null };
  };

  const { drag, areaProps } = useDrag<MyDayDrag>({
    start({ active }) {
      setHasDropAnimation(true);
      return { item: active.data.current as MyDayDragItem, area: null, overId: null };
    },
    move: findTarget,
    drop({ item, area, overId }) {
      // Area is null after a reorder and after a drop outside the targets, so the animation stays
      // on for both.
      setHasDropAnimation(area === null);
      if (item.type !== 'myDayEntry') {
        if (area === 'day') addSuggestions(item);
        return;
      }
      // From here on the item is an entry. Dropping it on its own place changes nothing, but is
      // still tracked.
      const { id } = item.model;
      analytics?.track('my_day_entry_drag_dropped');
      if (area === 'suggestions') {
        updateMyDayEntries([{ id, key: 'visibilityStatus', value: MyDayEntryVisibilityStatus.DISMISSED }]);
      } else if (overId && overId !== id) updateMyDayEntries(getRepositionEdits(entries, id, overId));
    },
  });

  // The refs keep their identity, so consumers get a new value only when the drag changes.
  const context = useMemo(() => ({ drag, dayRef, suggestionsRef }), [drag]);
  const item = drag?.item;
  // The module is requested once something other than an entry is dragged. Until it has loaded,
  // the layer stays empty.
  const suggestions = useLazyModule(suggestionsModule, !!item && item.type !== 'myDayEntry');
  return (
    <MyDayDragContext value={context}>
      <DragArea {...areaProps}>
        {children}
        <DragLayer dropAnimation={hasDropAnimation ? undefined : null}>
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
      </DragArea>
    </MyDayDragContext>
  );
}
