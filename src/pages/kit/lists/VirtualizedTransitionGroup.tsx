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
  /** New rows from this index on were loaded by scrolling and appear at rest; -1 lets all grow in. */
  scrollLoadingIndex?: number | undefined;
  /** Keep it the same function, or every row is drawn again with the list. */
  children: (item: Item) => ReactNode;
}

type IsOver = (itemId: ItemId, index: number) => boolean;

/** Ends what rows are doing: a new one rests, a collapsed one goes. */
function settle(positions: readonly ItemPosition[], isOver: IsOver): ItemPosition[] {
  return positions.flatMap((position, index) => {
    if (position.status === ItemStatus.NONE || !isOver(position.itemId, index)) return position;
    return position.status === ItemStatus.NEW ? { ...position, status: ItemStatus.NONE } : [];
  });
}

/** A long list inside a scrolling ancestor: draws the rows near the visible part, lets new ones grow in and removed ones collapse. */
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
  const drawn = useDrawnRows(listRef, positions.length, itemHeight);
  if (rows.items !== items) {
    // Below the last row there may still be room in sight.
    const range = drawn.end < positions.length ? drawn : { ...drawn, end: Number.POSITIVE_INFINITY };
    setRows({ items, positions: mergePositionsWithNewItems(positions, items, range, scrollLoadingIndex) });
  }

  const endMovement = useCallback((isOver: IsOver) => {
    setRows((current) => ({ ...current, positions: settle(current.positions, isOver) }));
  }, []);
  const isMoving = positions.some(({ status }) => status !== ItemStatus.NONE);
  useEndWhileHidden(isMoving, () => endMovement(() => true));
  // What is scrolled away while it moves is not drawn any more, so no event ends it.
  const { start, end } = drawn;
  useEffect(() => {
    if (isMoving) endMovement((_, index) => !isIndexInRange(index, { start, end }));
  }, [isMoving, start, end, endMovement]);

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
          onMovementEnd={endMovement}
        >
          {children as (item: ListItem) => ReactNode}
        </Row>
      ))}
    </div>
  );
}

function useDrawnRows(listRef: RefObject<HTMLElement | null>, count: number, itemHeight: number) {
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

  // Whatever stands above the list may have grown since the last drawing.
  useLayoutEffect(() => {
    if (!scroller || !listRef.current) return;
    const distance = listRef.current.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    setScrollMargin(Math.round(distance + scroller.scrollTop));
  });

  const drawn = virtualizer.getVirtualItems();
  return { start: drawn[0]?.index ?? 0, end: (drawn.at(-1)?.index ?? -1) + 1 };
}

interface RowProps {
  item: ListItem | undefined;
  itemId: ItemId;
  status: ItemStatus;
  onMovementEnd: (isOver: IsOver) => void;
  children: (item: ListItem) => ReactNode;
}

const Row = memo(function Row({ item, itemId, status, onMovementEnd, children }: RowProps) {
  const handleAnimationEnd = (event: AnimationEvent) => {
    if (event.target === event.currentTarget) onMovementEnd((id) => id === itemId);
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
      {/* What collapses keeps its last look: its item is gone. */}
      <ShouldUpdate shouldUpdate={status !== ItemStatus.DELETED}>{item && children(item)}</ShouldUpdate>
    </div>
  );
});
