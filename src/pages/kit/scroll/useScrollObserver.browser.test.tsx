/*
 * Runs `useScrollObserver` against a real container that is 200px high and filled with rows of
 * 100px, so the number of rows decides which edges are visible. The container is created outside
 * React and has to be in the document before the hook is rendered. Observer results arrive later,
 * so the tests poll the hook's state for them.
 */
import { act, cleanup, renderHook, waitFor } from '@testing-library/react';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { useScrollObserver } from './useScrollObserver';

let container: HTMLElement;

function addRow(id = ''): HTMLElement {
  const row = document.createElement('div');
  row.id = id;
  row.style.height = '100px';
  return container.appendChild(row);
}

beforeEach(() => {
  container = document.createElement('div');
  container.style.cssText = 'height: 200px; overflow: auto';
  document.body.append(container);
});

afterEach(() => {
  cleanup();
  container.remove();
});

test('reports which edges are visible, including after rows are appended', async () => {
  addRow();
  const { result } = renderHook(() => useScrollObserver(container));
  const expectEdges = (top: boolean, bottom: boolean) =>
    waitFor(() => {
      const { scrolledToTop, scrolledToBottom } = result.current;
      expect([scrolledToTop, scrolledToBottom]).toEqual([top, bottom]);
    });
  // A single row fits into the 200px, so both edges are visible.
  await expectEdges(true, true);

  // These rows land after the hook's bottom marker, which has to move behind them. Five rows make
  // 500px, so the bottom is then out of view.
  for (let i = 0; i < 4; i++) addRow();
  await expectEdges(true, false);
  result.current.scrollToBottom('instant');
  await expectEdges(false, true);

  await act(() => result.current.scrollToTop('instant'));
  expect(container.scrollTop).toBeLessThan(2);
});

test('scrolls to an element by an ID that needs escaping, and reports the visible element', async () => {
  const rows = ['1:a', 'b', 'c', 'd'].map(addRow);
  const { result } = renderHook(() => useScrollObserver(container));
  // Only `c` and `d` are observed, so `a` and `b` can't be reported although they are visible at
  // first.
  act(() => result.current.setObservableElements(rows.slice(2)));
  result.current.scrollToElement('c', { block: 'start' });
  // The last 200px show `c` and `d` completely. Of several visible elements, the last one is
  // reported.
  await waitFor(() => expect(result.current.elementInView).toBe('d'));

  // An ID that starts with a digit and contains a colon is not a valid selector unless it is
  // escaped.
  result.current.scrollToElement('1:a');
  expect(container.scrollTop).toBe(0);
});

test('retainScrollPositionOnce undoes only the next scroll', async () => {
  for (let i = 0; i < 6; i++) addRow();
  const { result } = renderHook(() => useScrollObserver(container));
  const scrollTo = async (top: number) => {
    container.scrollTop = top;
    // The browser dispatches scroll events later, not during the assignment, so listening
    // afterwards misses nothing. The hook's own listener was added earlier and has restored the
    // position before this promise resolves.
    await new Promise((resolve) => container.addEventListener('scroll', resolve, { once: true }));
  };
  await scrollTo(240);
  result.current.retainScrollPositionOnce();
  await scrollTo(0);
  expect(container.scrollTop).toBe(240);
  await scrollTo(100);
  expect(container.scrollTop).toBe(100);
});
