import { observeElementRect, useVirtualizer } from '@tanstack/react-virtual';
import { range } from 'es-toolkit';
import {
  type FocusEvent,
  type ReactNode,
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { useHasPainted } from '../../kit/hooks/useHasPainted';
import { markRowPositions } from '../../kit/lists/markRowPositions';
import type { useHeldOrder } from '../../kit/lists/useHeldOrder';
import { SimpleScrollView } from '../../kit/scroll/SimpleScrollView';
import { afterPaint } from '../../kit/utils/afterPaint';
import type { ScrollState } from '../viewLayout/scrollStates';
import type { MultiColumnItem } from './MultiColumnGroup';
import { useSlidingItems } from './useSlidingItems';
import './ColumnList.css';

/** How many pixels are rendered beyond each edge of the viewport. */
const OVERSCAN = 200;
/** The same for the edge towards which the column scrolls, so that rendering may lag behind on a busy computer. */
const OVERSCAN_AHEAD = 700;
/** Roughly how many pixels of the window's height the toolbar and a column's header and footer take. */
const SURROUNDING_HEIGHT = 200;

const estimateFullHeight = () => Math.max(window.innerHeight - SURROUNDING_HEIGHT, OVERSCAN);

/**
 * Reports how much of the list can be in view. A column that isn't full yet is only as high as its items, and would
 * leave out those that are added until the browser has measured it again.
 */
const observeRoomForItems: typeof observeElementRect = (virtualizer, report) =>
  observeElementRect(virtualizer, ({ width, height }) => {
    // The element's own `scrollHeight` would include items that are still sliding up from below.
    const isFull = Math.floor(virtualizer.getTotalSize()) > height;
    report({ width, height: isFull ? height : Math.max(height, estimateFullHeight()) });
  });

/** Shared by all columns, because a column that is mounted again must not repeat an old request. */
const handledRequests = new WeakSet<object>();

/** Names an item to scroll to as soon as it appears in the column. Each request object is handled once. */
export interface ItemRequest {
  readonly itemId: string;
}

/** The props that a `ColumnList` passes on to each `SortableItem`. */
export interface ColumnRowProps {
  index: number;
  isDragging: boolean;
  isVirtualized: boolean;
  isTabStop: boolean;
  measure: ((element: HTMLElement | null) => void) | undefined;
}

interface ColumnListProps<Item> {
  /** The element that `scrollerRef` received. */
  scroller: HTMLElement | null;
  scrollerRef: (element: HTMLElement | null) => void;
  items: readonly Item[];
  /** The index of the dragged item's placeholder, or -1. */
  dragIndex: number;
  /** Whether only the items near the viewport are rendered. */
  isVirtualized: boolean;
  /** The height, in pixels, that is assumed for an item until it has been measured. */
  estimatedItemHeight: number;
  focusRequest: ItemRequest | null;
  scrollRequest: ItemRequest | null;
  /** Must return a `SortableItem`, or an `li` that `measure` can measure, with a key. */
  renderRow: (item: Item, row: ColumnRowProps) => ReactNode;
  /** The props of the element around the items. */
  heldOrderProps?: ReturnType<typeof useHeldOrder>['listProps'] | undefined;
  initialScroll?: ScrollState | undefined;
  /** Called with a function that reads the state, which is too costly to compute on every scroll event. */
  onScroll?: ((getState: () => ScrollState) => void) | undefined;
}

/** The scrolling items of one column. */
export function ColumnList<Item extends MultiColumnItem>({
  scroller,
  scrollerRef,
  items,
  dragIndex,
  isVirtualized,
  estimatedItemHeight,
  focusRequest,
  scrollRequest,
  renderRow,
  heldOrderProps,
  initialScroll,
  onScroll,
}: ColumnListProps<Item>) {
  const list = useRef<HTMLUListElement>(null);
  /** The request whose item is far away, so that the column jumps there instead of scrolling smoothly. */
  const [jumpRequest, setJumpRequest] = useState<ItemRequest | null>(null);
  const hasPainted = useHasPainted(jumpRequest);
  /** Kept after the scrolling, because the user often continues in the same direction. */
  const scrollDirection = useRef<'forward' | 'backward'>(null);
  const virtualizer = useVirtualizer({
    enabled: isVirtualized,
    // The overscan leaves enough time for an asynchronous render.
    useFlushSync: false,
    count: items.length,
    getScrollElement: () => scroller,
    getItemKey: useCallback((index: number) => items[index]?.id ?? index, [items]),
    estimateSize: () => estimatedItemHeight,
    rangeExtractor({ startIndex, endIndex, count }) {
      scrollDirection.current = virtualizer.scrollDirection ?? scrollDirection.current;
      const getOverscan = (direction: 'forward' | 'backward') => {
        // What can't be seen yet must not delay what can.
        if (!hasPainted) return 0;
        const pixels = direction === scrollDirection.current ? OVERSCAN_AHEAD : OVERSCAN;
        return Math.ceil(pixels / estimatedItemHeight);
      };
      const first = Math.max(startIndex - getOverscan('backward'), 0);
      return range(first, Math.min(endIndex + getOverscan('forward') + 1, count));
    },
    observeElementRect: observeRoomForItems,
    initialRect: { width: 0, height: estimateFullHeight() },
    initialOffset: initialScroll?.top ?? 0,
    initialMeasurementsCache: initialScroll?.measurements ?? [],
  });
  const virtualItems = virtualizer.getVirtualItems();
  const firstIndex = virtualItems[0]?.index ?? 0;
  const shown = isVirtualized ? items.slice(firstIndex, firstIndex + virtualItems.length) : items;
  useSlidingItems(list, items);
  useLayoutEffect(() => {
    if (isVirtualized) markRowPositions(list.current, items.length, (_, offset) => firstIndex + offset);
  });

  // The virtualizer scrolls by itself.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the column must not return there later.
  useLayoutEffect(() => {
    if (!isVirtualized && initialScroll) scroller?.scrollTo({ top: initialScroll.top, behavior: 'instant' });
  }, [scroller]);

  const revealed = useKeepRevealedInView(list, scroller);
  useLayoutEffect(() => {
    for (const request of [scrollRequest, focusRequest]) {
      if (!request || !scroller || handledRequests.has(request)) continue;
      const index = items.findIndex(({ id }) => id === request.itemId);
      if (index === -1) continue;
      const element = list.current?.children[index - firstIndex] as HTMLElement | undefined;
      if (!element) setJumpRequest(request);
      const isJump = !element || request === focusRequest || request === jumpRequest;
      const behavior = isJump ? 'instant' : 'smooth';
      // The virtualizer corrects the position while the items on the way are measured.
      const scrollToItem = () => virtualizer.scrollToIndex(index, { behavior });
      // That measuring would delay a new item's first frame, which doesn't depend on it.
      if (isVirtualized && behavior === 'smooth') afterPaint(scrollToItem);
      else if (isVirtualized) scrollToItem();
      else if (element) revealInColumn(element, scroller, behavior);
      if (!element) {
        // The browser reports the new position a frame later. Until then the item would be missing and nothing would
        // have the focus, so the next key would be lost or, after `useFocusFallback`, move another item.
        scroller.dispatchEvent(new Event('scroll'));
        continue;
      }
      handledRequests.add(request);
      revealed.current = { itemId: request.itemId, height: element.offsetHeight };
      if (request === focusRequest)
        element.querySelector<HTMLElement>('[data-row-focus]')?.focus({ preventScroll: true });
      scroller.scrollIntoView({ block: 'nearest', inline: 'nearest', behavior });
    }
  });

  const [focused, setFocused] = useState({ id: '', index: 0 });
  // When the focused item is removed, the item that takes its place becomes the tab stop.
  const replacementIndex = Math.min(focused.index, items.length - 1) - firstIndex;
  const tabStop = shown.find(({ id }) => id === focused.id) ?? shown[replacementIndex] ?? shown[0];
  const rememberFocus = ({ target }: FocusEvent) => {
    const id = target.closest<HTMLElement>('[data-item-id]')?.dataset.itemId;
    if (id !== undefined && id !== focused.id)
      setFocused({ id, index: items.findIndex((item) => item.id === id) });
  };

  const reportScroll = () => {
    const top = scroller?.scrollTop ?? 0;
    onScroll?.(() => ({ top, measurements: virtualizer.takeSnapshot() }));
  };

  return (
    <SimpleScrollView
      ref={scrollerRef}
      className="ColumnList"
      tabIndex={-1}
      onScroll={onScroll && reportScroll}
    >
      <ul
        {...heldOrderProps}
        ref={list}
        className="ColumnList__items"
        onFocus={rememberFocus}
        // The number of items above the rendered range, not counting the dragged item.
        data-first-index={dragIndex !== -1 && dragIndex < firstIndex ? firstIndex - 1 : firstIndex}
        style={
          isVirtualized
            ? { blockSize: virtualizer.getTotalSize(), paddingBlockStart: virtualItems[0]?.start }
            : undefined
        }
      >
        {shown.map((item, offset) =>
          renderRow(item, {
            index: firstIndex + offset,
            isDragging: firstIndex + offset === dragIndex,
            isVirtualized,
            isTabStop: item === tabStop,
            measure: isVirtualized ? virtualizer.measureElement : undefined,
          }),
        )}
      </ul>
    </SimpleScrollView>
  );
}

/**
 * Scrolls by the item's layout position. `scrollIntoView` on the item would use its mid-animation position.
 */
function revealInColumn(item: HTMLElement, scroller: HTMLElement, behavior: ScrollBehavior): void {
  const lowest = item.offsetTop + item.offsetHeight - scroller.clientHeight;
  scroller.scrollTo({ top: Math.min(item.offsetTop, Math.max(scroller.scrollTop, lowest)), behavior });
}

/**
 * Scrolls on when the item in the returned ref grows beyond the end of the column. A new card does so when the date in
 * its name has been recognised.
 */
function useKeepRevealedInView(list: RefObject<HTMLElement | null>, scroller: HTMLElement | null) {
  const revealed = useRef<ItemRequest & { height: number }>(null);
  useEffect(() => {
    if (!list.current || !scroller) return;
    // The item itself may be rendered anew while a long column scrolls to it.
    const observer = new ResizeObserver(() => {
      if (!revealed.current) return;
      const { itemId, height } = revealed.current;
      const item = list.current?.querySelector<HTMLElement>(`[data-item-id="${CSS.escape(itemId)}"]`);
      if (!item) return;
      revealed.current = { itemId, height: item.offsetHeight };
      // The scroll position can be a fraction of a pixel short.
      const end = scroller.scrollTop + scroller.clientHeight + 1;
      const wasInView = item.offsetTop + height <= end;
      if (wasInView && item.offsetTop + item.offsetHeight > end) revealInColumn(item, scroller, 'instant');
    });
    observer.observe(list.current);
    return () => observer.disconnect();
  }, [list, scroller]);
  return revealed;
}
