/*
 * Checks when clicked rows stay in place and when they move, by clicking through a small list that
 * sorts done items to the end. The items sit in a jotai store outside the component, so a test can
 * change them while rows are held. Fake timers stand in for the time the pointer rests, and each
 * expectation reads the rendered rows as one string, such as "aBcDe".
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { partition } from 'es-toolkit';
import { atom, createStore, Provider, useAtom } from 'jotai';
import { useCallback } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useHeldOrder } from './useHeldOrder';

interface Item {
  readonly id: string;
  readonly isDone: boolean;
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const itemsAtom = atom<readonly Item[]>([]);

interface TestListProps {
  isDragging?: boolean;
  isDoneHidden?: boolean;
}

/** A list with its done items at the end, or without them. */
function TestList({ isDragging, isDoneHidden = false }: TestListProps) {
  const [items, setItems] = useAtom(itemsAtom);
  const [open, done] = partition(items, ({ isDone }) => !isDone);
  // Searches all items, because with `isDoneHidden` a ticked item is no longer in the list that
  // the hook receives. The callback is memoised because the hook computes the held items again
  // whenever `find` changes.
  const find = useCallback(({ id }: Item) => items.find((item) => item.id === id), [items]);
  const { shown, listProps } = useHeldOrder(isDoneHidden ? open : [...open, ...done], { isDragging, find });
  const toggle = (id: string) =>
    setItems(items.map((item) => (item.id === id ? { id, isDone: !item.isDone } : item)));
  return (
    <ul {...listProps}>
      {shown.map(({ id, isDone }) => (
        <li key={id} data-item-id={id}>
          {/* biome-ignore lint/a11y/useSemanticElements: the checkboxes of tasks are buttons too */}
          <button type="button" role="checkbox" aria-checked={isDone} onClick={() => toggle(id)}>
            {id}
          </button>
        </li>
      ))}
    </ul>
  );
}

/** Shows the items a to e. */
function show(props?: TestListProps) {
  // A new store for each test, so that ticks from one test don't reach the next.
  const store = createStore();
  store.set(
    itemsAtom,
    Array.from('abcde', (id) => ({ id, isDone: false })),
  );
  const { rerender } = render(<TestList {...props} />, {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  return {
    change: (change: (items: readonly Item[]) => readonly Item[]) => act(() => store.set(itemsAtom, change)),
    startDrag: () => rerender(<TestList {...props} isDragging />),
  };
}

/**
 * `detail` is the click count that the hook reads: 1 stands for the mouse, 0 for the keyboard.
 */
const click = (id: string, detail = 1) =>
  fireEvent.click(screen.getByRole('checkbox', { name: id }), { detail });
const wait = (milliseconds: number) => act(() => vi.advanceTimersByTime(milliseconds));
/** Returns the items in display order, with done items in capitals. */
const getRows = () =>
  screen
    .queryAllByRole('checkbox')
    .map((box) => (box.matches('[aria-checked="true"]') ? box.textContent.toUpperCase() : box.textContent))
    .join('');

test('clicked rows keep their places until the pointer has rested', () => {
  show();
  for (const id of 'abc') {
    click(id);
    // Shorter than the rest time of 1500 ms, and each click starts the wait again, so nothing
    // moves although 3600 ms pass in total.
    wait(1200);
  }
  expect(getRows()).toBe('ABCde');
  // A movement also starts the wait again: 1200 ms later the rows are still held, and after 2200
  // ms they have moved.
  fireEvent.mouseMove(screen.getByRole('list'));
  wait(1200);
  expect(getRows()).toBe('ABCde');
  wait(1000);
  expect(getRows()).toBe('deABC');
});

test.each<[string, (list: ReturnType<typeof show>) => void]>([
  ['the pointer leaves the list', () => fireEvent.mouseLeave(screen.getByRole('list'))],
  ['a key is pressed', () => fireEvent.keyDown(screen.getByRole('list'), { key: 'ArrowDown' })],
  ['a drag begins', ({ startDrag }) => startDrag()],
])('clicked rows move at once when %s', (_, act) => {
  const list = show();
  click('d');
  click('b');
  expect(getRows()).toBe('aBcDe');
  act(list);
  // Released rows follow the order of the items, not of the clicks, so B comes before D.
  expect(getRows()).toBe('aceBD');
});

test('a row that is ticked with the keyboard moves at once', () => {
  show();
  click('b', 0);
  expect(getRows()).toBe('acdeB');
});

test('a second click undoes the first', () => {
  show();
  click('a');
  click('b');
  // The row is already held, so this click adds no second place. It stays at index 0, now
  // unticked, and has nowhere to move afterwards.
  click('a');
  expect(getRows()).toBe('aBcde');
  wait(3000);
  expect(getRows()).toBe('acdeB');
});

// Each case gives the change, the rows while "b" is held at index 1, and the rows once it is
// released. A held item that is deleted gives up its place at once.
test.each<[string, (all: readonly Item[]) => readonly Item[], string, string]>([
  ['added', (all) => [...all, { id: 'x', isDone: false }], 'aBcdex', 'acdexB'],
  ['deleted below', (all) => all.filter(({ id }) => id !== 'd'), 'aBce', 'aceB'],
  ['deleted while it is held', (all) => all.filter(({ id }) => id !== 'b'), 'acde', 'acde'],
  ['moved', (all) => all.toReversed(), 'eBdca', 'edcaB'],
])('a row that is %s in the meantime is shown correctly', (_, change, held, settled) => {
  const list = show();
  click('b');
  list.change(change);
  expect(getRows()).toBe(held);
  wait(3000);
  expect(getRows()).toBe(settled);
});

test('a row that leaves a list of open items keeps its place too, and can be unticked there', () => {
  show({ isDoneHidden: true });
  click('a');
  click('b');
  expect(getRows()).toBe('ABcde');
  // Unticking puts "b" back among the open items, so after the hold only "a" disappears.
  click('b');
  wait(3000);
  expect(getRows()).toBe('bcde');
});
