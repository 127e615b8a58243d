/*
 * Renders two scrollable areas side by side and reads the computed colour of their scroll bar
 * thumbs. The pointer stays over the left area while the right one is scrolled by script, which
 * separates the hover effect from the scrolling effect.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { useShowScrollbars } from './useShowScrollbars';

afterEach(cleanup);

function Page() {
  useShowScrollbars();
  return ['Left', 'Right'].map((name) => (
    <section key={name} aria-label={name} style={{ width: 100, height: 100, overflow: 'auto' }}>
      <div style={{ height: 500 }} />
    </section>
  ));
}

/**
 * A fully transparent background computes to `rgba(0, 0, 0, 0)`, which counts as hidden.
 */
const isThumbVisible = (element: Element) =>
  getComputedStyle(element, '::-webkit-scrollbar-thumb').backgroundColor !== 'rgba(0, 0, 0, 0)';

test('a scroll bar is visible only while the pointer is over its area or the area scrolls', async () => {
  render(<Page />);
  const [left, right] = ['Left', 'Right'].map((name) => screen.getByRole('region', { name }));
  if (!left || !right) throw new Error('An area is missing');
  await userEvent.hover(left);
  expect([left, right].map(isThumbVisible)).toEqual([true, false]);
  right.scrollTop = 50;
  await expect.poll(() => isThumbVisible(right)).toBe(true);
  // The hook removes its attribute 800 ms after the last scroll event, so this has to poll.
  await expect.poll(() => isThumbVisible(right)).toBe(false);
});
