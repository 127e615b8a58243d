/*
 * Checks that the focus follows an item that Alt and an arrow key have moved, whatever happens to
 * its tile in between. The hook under test only remembers the item and looks for it again, so each
 * test presses the key and then plays the part of the data by rendering the grid with other days.
 * `Grid` imitates the class names and data attributes by which the hook finds tiles.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useRef } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { useTileFocus } from './useTileFocus';

// Were an earlier grid still mounted, `getByRole` would find several regions and throw.
afterEach(cleanup);

interface GridProps {
  /** The items of each day. Several with spaces between them share a tile. */
  days: Readonly<Record<string, readonly string[]>>;
  /** Whether the days have measured themselves. */
  hasTiles?: boolean;
  /** The IDs of items that don't have their name as their ID. */
  ids?: Readonly<Record<string, string>>;
}

/**
 * Shared by the tests, and `cleanup` doesn't reset its calls. The first test counts them exactly,
 * so a test that calls it shouldn't be put before that one.
 */
const onMoveHidden = vi.fn();

function Grid({ days, hasTiles = true, ids = {} }: GridProps) {
  const root = useRef<HTMLElement>(null);
  // `days` is the content whose change makes the hook look for the moved item. The second content
  // value isn't needed here, so it stays null.
  const { handlers } = useTileFocus(root, onMoveHidden, days, null);
  return (
    <section ref={root} aria-label="Calendar" {...handlers}>
      {Object.entries(days).map(([day, names]) => (
        <div key={day}>
          {(hasTiles ? names : []).map((name) =>
            name.includes(' ') ? (
              <button key="bundle" type="button" className="MyCalendarItemBundle" data-item-ids={name}>
                {name}
              </button>
            ) : (
              <div key={name} className="MyCalendarItem" data-item-id={ids[name] ?? name}>
                <button type="button" data-row-focus>
                  {name}
                </button>
              </div>
            ),
          )}
        </div>
      ))}
    </section>
  );
}

test('the focus waits for a moved event whose new month is still being read', () => {
  const { rerender } = render(<Grid days={{ 31: ['Glaze'] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  // This only makes the hook remember the ID. The move itself is the next render.
  fireEvent.keyDown(glaze, { key: 'ArrowRight', altKey: true });
  rerender(<Grid days={{ 1: ['Fire'] }} />);
  // Glaze has no tile now, so the grid itself holds the focus. On Fire, the next key press would
  // move the wrong event.
  expect(document.activeElement).toBe(screen.getByRole('region'));
  fireEvent.keyDown(screen.getByRole('region'), { key: 'ArrowRight', altKey: true });
  // The key was pressed on the grid, not on a tile, so the ID can only come from what the hook
  // remembered.
  expect(onMoveHidden).toHaveBeenCalledExactlyOnceWith('Glaze', expect.anything());

  rerender(<Grid days={{ 1: ['Fire', 'Glaze'] }} />);
  expect(document.activeElement?.textContent).toBe('Glaze');
  // The grid is focusable only while it holds the place of a tile. Focusing a tile removes the
  // attribute again.
  expect(screen.getByRole('region').hasAttribute('tabindex')).toBe(false);
});

test('a moved event is the tab stop after a question about its guests', () => {
  const { rerender } = render(<Grid days={{ 1: ['Fire', 'Glaze'], 2: [] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  fireEvent.keyDown(glaze, { key: 'ArrowRight', altKey: true });
  // Stands for the question. It is outside the grid, so focusing it doesn't make the hook forget
  // the moved event.
  const answer = document.body.appendChild(document.createElement('button'));
  answer.focus();
  rerender(<Grid days={{ 1: ['Fire'], 2: ['Glaze'] }} />);
  expect(document.activeElement).toBe(answer);
  answer.remove();
  const getTabIndex = (name: string) => screen.getByRole('button', { name }).tabIndex;
  // Glaze became the tab stop without taking the focus from the question.
  expect(['Fire', 'Glaze'].map(getTabIndex)).toEqual([-1, 0]);
});

test('a moved event no longer takes the focus once something else has been clicked', () => {
  const { rerender } = render(<Grid days={{ 1: ['Fire', 'Glaze'], 2: [] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  fireEvent.keyDown(glaze, { key: 'ArrowRight', altKey: true });
  fireEvent.pointerDown(document.body);
  // A simulated `pointerDown` doesn't move the focus as a real click would, so this does it. With
  // the focus on the body, the hook would fetch it back if it still remembered Glaze.
  glaze.blur();
  rerender(<Grid days={{ 1: ['Fire'], 2: ['Glaze'] }} />);
  expect(document.activeElement).toBe(document.body);
});

test('the focus follows a moved task into a tile that stands for several, and out of it', () => {
  // The space makes `Fire Sweep` one tile with two item IDs.
  const { rerender } = render(<Grid days={{ 1: ['Glaze'], 2: ['Fire Sweep'] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  fireEvent.keyDown(glaze, { key: 'ArrowRight', altKey: true });
  rerender(<Grid days={{ 1: [], 2: ['Fire Sweep Glaze'] }} />);
  const bundle = screen.getByRole('button', { name: 'Fire Sweep Glaze' });
  expect(document.activeElement).toBe(bundle);
  fireEvent.keyDown(bundle, { key: 'ArrowRight', altKey: true });
  // A bundle stands for several items, so the hook has to pass on the one that it remembers.
  expect(onMoveHidden).toHaveBeenLastCalledWith('Glaze', expect.anything());
  // The bundle of day 2 stays in the document and keeps the focus, but no longer includes Glaze.
  // The hook has to treat that as lost focus too.
  rerender(<Grid days={{ 2: ['Fire Sweep'], 3: ['Glaze'] }} />);
  expect(document.activeElement?.textContent).toBe('Glaze');
});

test('the focus follows a moved event into a month whose tiles are rendered later', async () => {
  const { rerender } = render(<Grid days={{ 31: ['Glaze'] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  fireEvent.keyDown(glaze, { key: 'ArrowDown', altKey: true });
  const days = { 7: ['Fire', 'Glaze'] };
  rerender(<Grid days={days} hasTiles={false} />);
  // `days` is the same object as before, so the hook's layout effect doesn't run again. Only its
  // `MutationObserver` can notice the new tiles, and it reports them asynchronously, hence
  // `waitFor`.
  rerender(<Grid days={days} />);
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Glaze'));
});

test('a moved event keeps the focus when its series is read again with other IDs', () => {
  const { rerender } = render(<Grid days={{ 1: ['Fire', 'Glaze'] }} />);
  const glaze = screen.getByRole('button', { name: 'Glaze' });
  glaze.focus();
  fireEvent.keyDown(glaze, { key: 'ArrowDown', altKey: true });
  // The search for the ID `Glaze` fails here, so the hook falls back to the text and place of the
  // tile that last had the focus. Without a layout engine, the positions are all 0 and the text
  // decides.
  rerender(<Grid days={{ 1: ['Fire'], 2: ['Glaze'] }} ids={{ Glaze: 'Glaze-2' }} />);
  expect(document.activeElement?.textContent).toBe('Glaze');
});
