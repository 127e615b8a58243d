/*
 * Checks that after a cancelled drag the copy flies to the row's final place, not to where the row
 * is at that moment. `List` starts a one-minute glide of its row, the drop animation is stretched
 * to the same length, and both are compared just before their end.
 */
import { useDraggable } from '@dnd-kit/core';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useLayoutEffect, useRef, useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DragArea } from './DragArea';
import { DragLayer } from './DragLayer';
import { TASK_DROP_ANIMATION } from './dragDefaults';

afterEach(() => {
  vi.restoreAllMocks();
  cleanup();
});

/**
 * The draggable node lies inside the row, so `DragLayer` must look up the row and count its
 * `transform` too.
 */
function Handle() {
  const { setNodeRef, listeners } = useDraggable({ id: 'task' });
  return (
    <div {...listeners} ref={setNodeRef}>
      Task
    </div>
  );
}

/** Lets its row glide back from the drop target, as lists do after a cancelled drag. */
function List({ property }: { property: 'translate' | 'transform' }) {
  const row = useRef<HTMLLIElement>(null);
  const [isDragged, setIsDragged] = useState(false);
  useLayoutEffect(() => {
    const from = { translate: '0 100px', transform: 'translateY(100px)' }[property];
    // This also runs on mount, so after the cancel the row has two animations, and the test has to
    // stop both.
    if (!isDragged) row.current?.animate({ [property]: [from, 'none'] }, 60_000);
  }, [isDragged, property]);
  return (
    <DragArea onDragStart={() => setIsDragged(true)} onDragCancel={() => setIsDragged(false)}>
      <li ref={row} data-item-id="task">
        <Handle />
      </li>
      <DragLayer>{isDragged && <p style={{ margin: 0 }}>Copy</p>}</DragLayer>
    </DragArea>
  );
}

test.each(['translate', 'transform'] as const)(
  'after Escape, the copy flies to the place to which the row still glides by its %s',
  async (property) => {
    vi.spyOn(TASK_DROP_ANIMATION, 'duration', 'get').mockReturnValue(60_000);
    render(<List property={property} />);
    const row = screen.getByRole('listitem');
    fireEvent.pointerDown(screen.getByText('Task'), { clientX: 20, clientY: 20, isPrimary: true });
    // The first movement covers 20 pixels, more than the 8 of `DRAG_DISTANCE`.
    for (const clientY of [40, 90]) fireEvent.pointerMove(document.body, { clientX: 20, clientY });
    const layer = screen.getByText('Copy').parentElement as HTMLElement;
    await userEvent.keyboard('{Escape}');
    await expect.poll(() => layer.getAnimations()).toHaveLength(1);
    for (const animation of [...layer.getAnimations(), ...row.getAnimations()]) {
      animation.pause();
      // With 1 of 60,000 ms left, the row is less than 0.01 pixels from its place. At 60,000 its
      // animation would no longer apply.
      animation.currentTime = 59_999;
    }
    expect(layer.getBoundingClientRect().top).toBeCloseTo(row.getBoundingClientRect().top, 0);
  },
);
