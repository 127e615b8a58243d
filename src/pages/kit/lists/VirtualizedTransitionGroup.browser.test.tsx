/*
 * Checks the virtualised list against real layout: how many rows exist, where they sit and how
 * their height changes. A wrapper puts the list in a 400 px scroller below optional content, and
 * helpers read the result from texts and coordinates. Scrolling and animations take effect later,
 * so the checks that depend on them wait.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test } from 'vitest';
import { VirtualizedTransitionGroup } from './VirtualizedTransitionGroup';
import '../tokens.css';

afterEach(cleanup);

interface Item {
  id: number;
}

const rows = (ids: Iterable<number>): Item[] => Array.from(ids, (id) => ({ id }));
const renderRow = ({ id }: Item): ReactNode => `row ${id}.`;

function List({ items, above = 0 }: { items: Item[]; above?: number }) {
  return (
    <div data-testid="scroller" style={{ height: 400, overflow: 'auto' }}>
      <div>
        <div style={{ height: above }} />
        <VirtualizedTransitionGroup itemHeight={40} items={items}>
          {renderRow}
        </VirtualizedTransitionGroup>
      </div>
    </div>
  );
}

const countRenderedRows = () => screen.queryAllByText(/^row/).length;

/** Returns the text at the vertical centre of the scroll container. */
function getCenterText(): string | null | undefined {
  const { left, top } = screen.getByTestId('scroller').getBoundingClientRect();
  return document.elementFromPoint(left + 5, top + 200)?.textContent;
}

test('renders only the rows near the viewport in a list of 10,000', async () => {
  render(<List items={rows(Array(10_000).keys())} above={3000} />);
  const scroller = screen.getByTestId('scroller');
  expect(scroller.scrollHeight).toBe(3000 + 400_000);

  // Row 5000 starts at 3000 + 5000 × 40 = 203,000 px. Subtracting half the viewport brings its top
  // to the centre, and 10 px more moves the centre inside the row.
  scroller.scrollTop = 3000 + 200_000 - 200 + 10;
  await waitFor(() => expect(getCenterText()).toBe('row 5000.'));
  expect(countRenderedRows()).toBeLessThan(100);
});

test('a new row expands, and a removed row keeps its content while it collapses', async () => {
  const { rerender } = render(<List items={rows([1, 2])} />);
  rerender(<List items={rows([1, 3])} />);
  // Row 2 is looked up after its item was removed, so finding its text shows that the content was
  // kept.
  const [gone, added] = [screen.getByText('row 2.'), screen.getByText('row 3.')];
  expect(added.getBoundingClientRect().height).toBeLessThan(40);
  await waitFor(() => expect(gone.isConnected).toBe(false));
  await waitFor(() => expect(added.getBoundingClientRect().height).toBe(40));
  expect(added.getBoundingClientRect().top).toBe(screen.getByText('row 1.').getBoundingClientRect().bottom);
});

test('throws when there is no scrollable ancestor', () => {
  // Nothing around the list scrolls here. Even an empty list looks for its scroller when it
  // mounts.
  expect(() =>
    render(
      <VirtualizedTransitionGroup itemHeight={40} items={[]}>
        {renderRow}
      </VirtualizedTransitionGroup>,
    ),
  ).toThrow('top level scroller elements');
});
