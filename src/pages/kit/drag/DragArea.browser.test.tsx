import { type CollisionDetection, useDraggable, useDroppable } from '@dnd-kit/core';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { DragArea } from './DragArea';
import { findUnderPointer } from './findUnderPointer';
import { SCROLLABLE_CONTAINER_CLASSNAME } from './scrollNearEdges';
import { useDrag } from './useDrag';

const HEIGHT = 300;

function Card({ onOpen }: { onOpen: () => void }) {
  const { setNodeRef, listeners } = useDraggable({ id: 'card' });
  return (
    <div {...listeners} ref={setNodeRef} style={{ height: 60 }}>
      <button type="button" onClick={onOpen} style={{ width: 150, height: 30 }}>
        Card
      </button>
      <input aria-label="Title" />
    </div>
  );
}

function Column({ name, children }: { name: string; children: ReactNode }) {
  const { setNodeRef } = useDroppable({ id: name });
  return (
    <section
      ref={setNodeRef}
      aria-label={name}
      data-column={name}
      className={SCROLLABLE_CONTAINER_CLASSNAME}
      style={{ width: 200, height: HEIGHT, overflow: 'auto' }}
    >
      {children}
      <div style={{ height: 900 }} />
    </section>
  );
}

interface ColumnsProps {
  column: string;
  onMove: (column: string) => void;
  onOpen: () => void;
}

function Columns({ column, onOpen }: Pick<ColumnsProps, 'column' | 'onOpen'>) {
  return (
    <div style={{ display: 'flex' }}>
      {['Left', 'Right'].map((name) => (
        <Column key={name} name={name}>
          {name === column && <Card onOpen={onOpen} />}
        </Column>
      ))}
    </div>
  );
}

const findColumn: CollisionDetection = ({ droppableRects, pointerCoordinates }) =>
  [...droppableRects].flatMap(([id, { left, right }]) => {
    const x = pointerCoordinates?.x ?? -1;
    return x >= left && x < right ? [{ id }] : [];
  });

/** Leaves it to dnd-kit to find the drop target, like the short lists. */
function ShortList({ onMove, ...props }: ColumnsProps) {
  return (
    <DragArea collisionDetection={findColumn} onDragEnd={({ over }) => over && onMove(String(over.id))}>
      <Columns {...props} />
    </DragArea>
  );
}

/** Finds the drop target itself, like the long lists and the boards. */
function LongList({ onMove, ...props }: ColumnsProps) {
  const { drag, areaProps } = useDrag<{ over: string | undefined }>({
    start: () => ({ over: undefined }),
    move: (_, point) => ({
      over: findUnderPointer(point)?.closest<HTMLElement>('[data-column]')?.dataset.column,
    }),
    drop: ({ over }) => over && onMove(over),
  });
  return (
    <DragArea {...areaProps}>
      <Columns {...props} />
      {drag && <p>Dragging</p>}
    </DragArea>
  );
}

function show(List: typeof ShortList) {
  const onOpen = vi.fn();
  function App() {
    const [column, setColumn] = useState('Left');
    return <List column={column} onMove={setColumn} onOpen={onOpen} />;
  }
  render(<App />);
  const card = screen.getByRole('button', { name: 'Card' });
  return { card, onOpen, isIn: (name: string) => screen.getByRole('region', { name }).contains(getCard()) };
}

const getCard = () => screen.getByRole('button', { name: 'Card' });

/** Presses the element and moves the pointer, without releasing it. */
function drag(element: HTMLElement, ...path: [x: number, y: number][]): void {
  fireEvent.pointerDown(element, { clientX: 20, clientY: 20, isPrimary: true });
  element.focus();
  for (const [clientX, clientY] of path) fireEvent.pointerMove(document.body, { clientX, clientY });
}

/** Presses, moves and releases in one go. `fireEvent` would render after each event. */
function flick(element: HTMLElement, ...path: number[]): void {
  const dispatch = (type: string, clientX = 20) =>
    element.dispatchEvent(new PointerEvent(type, { clientX, clientY: 20, isPrimary: true, bubbles: true }));
  dispatch('pointerdown');
  for (const x of path) dispatch('pointermove', x);
  dispatch('pointerup', path.at(-1));
}

function release(): void {
  fireEvent.pointerUp(document.body);
  fireEvent.click(getCard());
}

afterEach(cleanup);

describe.each([
  ['a short list', ShortList],
  ['a long list', LongList],
])('in %s', (_, List) => {
  test.each([
    ['a click', [0, 0], 1],
    ['a click that slips sideways', [7, 0], 1],
    ['a click that slips down', [5, 6], 1],
    ['a short drag', [12, 0], 0],
  ] as const)('%s of %j pixels opens the card %i times', async (_, [x, y], times) => {
    const { card, onOpen } = show(List);
    await page.elementLocator(card).dropTo(page.elementLocator(card), {
      sourcePosition: { x: 20, y: 10 },
      targetPosition: { x: 20 + x, y: 10 + y },
      steps: 4,
    });
    expect(onOpen).toHaveBeenCalledTimes(times);
  });

  test('a drop moves the card and keeps the focus on it', async () => {
    const { card, onOpen, isIn } = show(List);
    drag(card, [40, 20], [300, 60], [301, 60]);
    release();
    await expect.poll(() => isIn('Right')).toBe(true);
    expect(getCard()).not.toBe(card);
    await expect.poll(() => document.activeElement).toBe(getCard());
    expect(onOpen).not.toHaveBeenCalled();
  });

  test('a card that is flicked into another column arrives there', async () => {
    const { card, isIn } = show(List);
    flick(card, 300);
    await expect.poll(() => isIn('Right')).toBe(true);
  });

  test('a card that is flicked across another column and beyond stays', async () => {
    const { card, isIn } = show(List);
    flick(card, 40, 300, 600);
    for (const _ of 'ab') await new Promise(requestAnimationFrame);
    expect(isIn('Left')).toBe(true);
  });

  test('a card that is picked up by a text field leaves the field', async () => {
    const { isIn } = show(List);
    drag(screen.getByRole('textbox'), [40, 20], [300, 60], [301, 60]);
    expect(document.activeElement).toBe(document.body);
    release();
    await expect.poll(() => isIn('Right')).toBe(true);
    for (const _ of 'ab') await new Promise(requestAnimationFrame);
    expect(document.activeElement).toBe(document.body);
  });

  test('Escape cancels the drag and nothing else', async () => {
    const { card, onOpen, isIn } = show(List);
    const closeDialog = vi.fn();
    const listener = (event: KeyboardEvent) => event.defaultPrevented || closeDialog();
    window.addEventListener('keydown', listener);
    drag(card, [40, 20], [300, 60], [301, 60]);
    await userEvent.keyboard('{Escape}');
    release();
    expect(isIn('Left')).toBe(true);
    expect(document.activeElement).toBe(card);
    expect(closeDialog).not.toHaveBeenCalled();
    expect(onOpen).not.toHaveBeenCalled();

    await userEvent.keyboard('{Escape}');
    window.removeEventListener('keydown', listener);
    expect(closeDialog).toHaveBeenCalledOnce();
  });

  test('shortcuts do nothing during a drag and work again after it', async () => {
    const { card, isIn } = show(List);
    const handleShortcut = vi.fn();
    window.addEventListener('keydown', handleShortcut);
    drag(card, [40, 20], [300, 60], [301, 60]);
    await userEvent.keyboard('{Alt>}b{/Alt} ');
    expect(handleShortcut).not.toHaveBeenCalled();
    release();
    await expect.poll(() => isIn('Right')).toBe(true);
    await userEvent.keyboard('b');
    window.removeEventListener('keydown', handleShortcut);
    expect(handleShortcut).toHaveBeenCalledOnce();
  });

  test('the list scrolls when the pointer moves towards its edge', async () => {
    const { card } = show(List);
    drag(card, [40, 20], [40, HEIGHT - 5]);
    await expect.poll(() => screen.getByRole('region', { name: 'Left' }).scrollTop).toBeGreaterThan(50);
    fireEvent.pointerUp(document.body);
  });
});

test('a card that is released before its drag has rendered can be dragged again', async () => {
  const { card, isIn } = show(LongList);
  flick(card, 40);
  for (const _ of 'ab') await new Promise(requestAnimationFrame);
  expect(screen.queryByText('Dragging')).toBeNull();
  drag(getCard(), [40, 20], [300, 60], [301, 60]);
  release();
  await expect.poll(() => isIn('Right')).toBe(true);
});
