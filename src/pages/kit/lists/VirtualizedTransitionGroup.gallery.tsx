/*
 * Shows the animated virtualised list in two forms, a fixed one with 10,000 rows to scroll and a
 * short one whose rows can be added and removed. Both use the same row renderer and row height.
 * Each sits in a box six rows high that scrolls, because the list needs a scrollable ancestor.
 */
import { useState } from 'react';
import { ButtonInlineText } from '../buttons/ButtonInlineText';
import type { GallerySection } from '../gallery/GallerySection';
import { VirtualizedTransitionGroup } from './VirtualizedTransitionGroup';

interface Row {
  id: number;
}

const ITEM_HEIGHT = 50;
const scrollerStyle = { blockSize: 6 * ITEM_HEIGHT, overflow: 'auto' };
const rowStyle = { display: 'flex', alignItems: 'center', blockSize: '100%' };

const renderRow = ({ id }: Row) => (
  <div style={rowStyle}>
    <span className="u-cut">{id}. Glaze the low bowls, then fire them with the set of four</span>
  </div>
);

const createRows = (count: number): Row[] => Array.from({ length: count }, (_, index) => ({ id: index + 1 }));

function LongList() {
  // State keeps the same array across renders; a new array would be merged as a changed list.
  const [rows] = useState(() => createRows(10_000));
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: focus lets the arrow keys scroll the list
    <section aria-label="Long list" style={scrollerStyle} tabIndex={0}>
      <VirtualizedTransitionGroup itemHeight={ITEM_HEIGHT} items={rows}>
        {renderRow}
      </VirtualizedTransitionGroup>
    </section>
  );
}

function ChangingList() {
  const [rows, setRows] = useState(() => createRows(4));
  // Inserts below the first row with an ID one above the highest: 1, 2, 3, 4 becomes 1, 5, 2, 3,
  // 4. The extra 0 gives an empty list the ID 1.
  const add = () =>
    setRows((old) => old.toSpliced(1, 0, { id: Math.max(0, ...old.map(({ id }) => id)) + 1 }));
  return (
    <div style={scrollerStyle}>
      <ButtonInlineText onClick={add}>Add a row</ButtonInlineText>{' '}
      <ButtonInlineText onClick={() => setRows((old) => old.toSpliced(1, 1))}>Remove a row</ButtonInlineText>
      <VirtualizedTransitionGroup itemHeight={ITEM_HEIGHT} items={rows}>
        {renderRow}
      </VirtualizedTransitionGroup>
    </div>
  );
}

export default {
  title: 'VirtualizedTransitionGroup',
  examples: {
    '10,000 rows': LongList,
    'adding and removing rows': ChangingList,
  },
} satisfies GallerySection;
