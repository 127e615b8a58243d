/*
 * Checks that `UnsafeHeightTransition` rounds its height up far enough on a zoomed page, by
 * comparing each container with its content.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { UnsafeHeightTransition } from './UnsafeHeightTransition';

afterEach(cleanup);

test('on an enlarged page, the container is never lower than its content, which would then scroll', async () => {
  // Twelve heights from 100 to about 100.92 try different fractions of a pixel.
  const heights = Array.from({ length: 12 }, (_, index) => 100 + index / 12);
  const { container } = render(
    <div style={{ zoom: 1.5 }}>
      {heights.map((blockSize) => (
        <UnsafeHeightTransition key={blockSize}>
          <div style={{ blockSize }} />
        </UnsafeHeightTransition>
      ))}
    </div>,
  );
  const outer = [...container.querySelectorAll<HTMLElement>('.UnsafeHeightTransition')];
  // The height is set from a `ResizeObserver`, so the containers can't be measured until each has
  // one.
  await expect.poll(() => outer.every(({ style }) => style.height)).toBe(true);
  const getHeight = (element: Element | null) => element?.getBoundingClientRect().height ?? 0;
  const tooLow = outer.filter((element) => getHeight(element) < getHeight(element.firstElementChild));
  expect(tooLow).toEqual([]);
});
