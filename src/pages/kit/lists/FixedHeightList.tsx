/*
 * Renders a scrolling list of equally high rows, in full when it is short and only around the
 * viewport when it is long. The scrolling element is held in state, so attaching it causes the
 * render in which the virtualizer can find it. The virtualizer then supplies the range of rows to
 * slice out, while the list element keeps the height of all rows.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { type ComponentProps, type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { SimpleScrollView } from '../scroll/SimpleScrollView';
import './FixedHeightList.css';

/** A list up to this length is rendered in full, so that its rows keep their state while it scrolls. */
const MAX_UNVIRTUALIZED_LENGTH = 50;

interface FixedHeightListProps<Item> extends Pick<ComponentProps<'div'>, 'className' | 'onScroll'> {
  /** The scrolling element. */
  ref?: Ref<HTMLDivElement | null> | undefined;
  items: readonly Item[];
  /** In pixels. */
  rowHeight: number;
  getKey: (item: Item) => string;
  renderItem: (item: Item) => ReactNode;
}

/** A scrolling, virtualised list whose rows all have the same height. */
export function FixedHeightList<Item>({
  ref,
  items,
  rowHeight,
  getKey,
  renderItem,
  ...scrollProps
}: FixedHeightListProps<Item>) {
  const [scrollElement, setScrollElement] = useState<HTMLDivElement | null>(null);
  useImperativeHandle<HTMLDivElement | null, HTMLDivElement | null>(ref, () => scrollElement, [
    scrollElement,
  ]);
  // While disabled, the virtualizer returns no rows, so `start` stays 0 and a short list gets no
  // top padding.
  const isVirtualized = items.length > MAX_UNVIRTUALIZED_LENGTH;
  const rendered = useVirtualizer({
    enabled: isVirtualized,
    count: items.length,
    getScrollElement: () => scrollElement,
    estimateSize: () => rowHeight,
    overscan: 6,
  }).getVirtualItems();
  // The range has no gaps, so its first index and its length describe it. With rows of 20 px and a
  // range from 100 to 129, the padding is 2,000 px, which puts row 100 at its true offset.
  const start = rendered[0]?.index ?? 0;
  const rows = isVirtualized ? items.slice(start, start + rendered.length) : items;

  return (
    <SimpleScrollView {...scrollProps} ref={setScrollElement}>
      <ul
        className="FixedHeightList"
        style={{
          blockSize: items.length * rowHeight,
          paddingBlockStart: start * rowHeight,
          gridAutoRows: rowHeight,
        }}
      >
        {rows.map((item, offset) => (
          <li
            key={getKey(item)}
            aria-posinset={isVirtualized ? start + offset + 1 : undefined}
            aria-setsize={isVirtualized ? items.length : undefined}
          >
            {renderItem(item)}
          </li>
        ))}
      </ul>
    </SimpleScrollView>
  );
}
