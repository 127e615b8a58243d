/*
 * Checks that `MessageReplacer` shows the newest text during a slide and starts a fresh slide when
 * a change coincides with the end of the last one.
 */
import '../tokens.css';
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { MessageReplacer } from './MessageReplacer';

afterEach(cleanup);

test('a text that changes while it slides in shows the latest one, without starting again', async () => {
  const { container, rerender } = render(<MessageReplacer>January</MessageReplacer>);
  const line = container.firstElementChild as Element;
  // Reads what is visible near the left edge of the line. The last child is the current text, even
  // when the outgoing line precedes it.
  const readShown = () => {
    const { left, top, height } = line.getBoundingClientRect();
    return document.elementFromPoint(left + 5, top + height / 2)?.lastChild?.textContent;
  };
  rerender(<MessageReplacer>February</MessageReplacer>);
  expect(readShown()).toBe('January');
  const slide = line.getAnimations({ subtree: true })[0];
  // Freezes the slide at a point where the new line is already in view, so timing can't affect the
  // checks below.
  slide?.pause();
  if (slide) slide.currentTime = 300;
  for (const month of ['March', 'April', 'May']) {
    rerender(<MessageReplacer>{month}</MessageReplacer>);
    expect(readShown()).toBe(month);
  }
  // Ends the slide and changes the text in one batch. The line reads just `June` once the second
  // slide has ended and removed `May`.
  act(() => {
    slide?.onfinish?.(new AnimationPlaybackEvent('finish'));
    rerender(<MessageReplacer>June</MessageReplacer>);
  });
  await expect.poll(() => line.textContent).toBe('June');
});
