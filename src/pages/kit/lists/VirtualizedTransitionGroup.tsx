import { useVirtualizer } from '@tanstack/react-virtual';
import {
  type AnimationEvent,
  type CSSProperties,
  memo,
  type ReactNode,
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useEndWhileHidden } from '../animation/useEndWhileHidden';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { findScroller } from '../scroll/findScroller';
import { classNames } from '../utils/classNames';
import { getThresholdHeight } from './getThresholdHeight';
import { ItemStatus } from './ItemStatus';
import {
  type ItemId,
  type ItemPosition,
  isIndexInRange,
  mergePositionsWithNewItems,
} from './mergePositionsWithNewItems';
import './VirtualizedTransitionGroup.css';

interface ListItem {
  readonly id: ItemId;
}

interface VirtualizedTransitionGroupProps<Item extends ListItem> {
  /** In pixels, the same for every row. */
  itemHeight: number;
  items: readonly Item[];
  /** New rows from this index on were loaded by scrolling and don't animate. With -1, all rows animate. */
  scrollLoadingIndex?: number | undefined;
  /** Pass a stable function; otherwise every row re-renders whenever the list does. */
  children: (item: Item) => ReactNode;
}

type RowPredicate = (itemId: ItemId, index: number) => boolean;

/** Ends the animation of the matching rows: new rows become idle and collapsed rows are removed. */
function endRowAnimations(positions: readonly ItemPosition[], shouldEnd: RowPredicate): ItemPosition[] {
  return positions.flatMap((position, index) => {
    if (position.status === ItemStatus.NONE || !shouldEnd(position.itemId, index)) return position;
    return position.status === ItemStatus.NEW ? { ...position, status: ItemStatus.NONE } : [];
  });
}

/**
 * A virtualised list inside a scrollable ancestor. It renders only the rows near the viewport; added rows
 * expand and removed rows collapse.
 */
export function VirtualizedTransitionGroup<Item extends ListItem>({
  itemHeight,
  items,
  scrollLoadingIndex = -1,
  children,
}: VirtualizedTransitionGroupProps<Item>) {
  const listRef = useRef<HTMLDivElement>(null);
  const [rows, setRows] = useState(() => ({
    items,
    positions: items.map(({ id }): ItemPosition => ({ itemId: id, status: ItemStatus.NONE })),
  }));
  const { positions } = rows;
  const rendered = useRenderedRange(listRef, positions.length, itemHeight);
  if (rows.items !== items) {
    // If the last row is rendered, rows appended after it may be in the viewport too.
    const range = rendered.end < positions.length ? rendered : { ...rendered, end: Number.POSITIVE_INFINITY };
    setRows({ items, positions: mergePositionsWithNewItems(positions, items, range, scrollLoadingIndex) });
  }

  const endAnimations = useCallback((shouldEnd: RowPredicate) => {
    setRows((current) => ({ ...current, positions: endRowAnimations(current.positions, shouldEnd) }));
  }, []);
  const isAnimating = positions.some(({ status }) => status !== ItemStatus.NONE);
  useEndWhileHidden(isAnimating, () => endAnimations(() => true));
  // A row that is scrolled out of range during its animation unmounts and never fires `animationend`.
  const { start, end } = rendered;
  useEffect(() => {
    if (isAnimating) endAnimations((_, index) => !isIndexInRange(index, { start, end }));
  }, [isAnimating, start, end, endAnimations]);

  const itemsById = useMemo(() => new Map(items.map((item) => [item.id, item])), [items]);
  const style = {
    height: itemHeight * items.length,
    '--VirtualizedTransitionGroup-item-height': itemHeight ? `${itemHeight}px` : undefined,
  } as CSSProperties;
  return (
    <div ref={listRef} className="VirtualizedTransitionGroup" style={style}>
      <div style={{ height: itemHeight * start }} />
      {positions.slice(start, end).map(({ itemId, status }) => (
        <Row
          key={itemId}
          item={itemsById.get(itemId)}
          itemId={itemId}
          status={status}
          onAnimationsEnd={endAnimations}
        >
          {children as (item: ListItem) => ReactNode}
        </Row>
      ))}
    </div>
  );
}

function useRenderedRange(listRef: RefObject<HTMLElement | null>, count: number, itemHeight: number) {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const [scrollMargin, setScrollMargin] = useState(0);
  const virtualizer = useVirtualizer({
    count,
    getScrollElement: () => scroller,
    estimateSize: () => itemHeight,
    overscan: Math.ceil(getThresholdHeight() / Math.max(itemHeight, 1)),
    scrollMargin,
    initialRect: { width: 0, height: window.innerHeight },
  });

  useLayoutEffect(() => {
    const list = listRef.current;
    if (!list) throw new TypeError('VirtualizedTransitionGroup - ref.current is null instead of <div>');
    setScroller(findScroller(list));
  }, [listRef]);

  // The content above the list may have changed height since the last render.
  useLayoutEffect(() => {
    if (!scroller || !listRef.current) return;
    const distance = listRef.current.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    setScrollMargin(Math.round(distance + scroller.scrollTop));
  });

  const rendered = virtualizer.getVirtualItems();
  return { start: rendered[0]?.index ?? 0, end: (rendered.at(-1)?.index ?? -1) + 1 };
}

interface RowProps {
  item: ListItem | undefined;
  itemId: ItemId;
  status: ItemStatus;
  onAnimationsEnd: (shouldEnd: RowPredicate) => void;
  children: (item: ListItem) => ReactNode;
}

const Row = memo(function Row({ item, itemId, status, onAnimationsEnd, children }: RowProps) {
  const handleAnimationEnd = (event: AnimationEvent) => {
    if (event.target === event.currentTarget) onAnimationsEnd((id) => id === itemId);
  };
  return (
    <div
      className={classNames(
        'VirtualizedTransitionGroup__item',
        status === ItemStatus.NEW && 'VirtualizedTransitionGroup__item--enter',
        status === ItemStatus.DELETED && 'VirtualizedTransitionGroup__item--leave',
      )}
      onAnimationEnd={handleAnimationEnd}
    >
      {/* A collapsing row keeps its last content, because its item no longer exists. */}
      <ShouldUpdate shouldUpdate={status !== ItemStatus.DELETED}>{item && children(item)}</ShouldUpdate>
    </div>
  );
});
