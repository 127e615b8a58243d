/*
 * Checks `attachScrollEvent` with synthetic scroll events on two sibling elements. One mock
 * callback is used throughout, so its call count accumulates from step to step.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { attachScrollEvent } from './attachScrollEvent';

afterEach(() => {
  document.body.replaceChildren();
});

test('a callback is attached to one target at a time, and the window receives all scroll events', () => {
  const [first, second] = [document.createElement('div'), document.createElement('div')];
  document.body.append(first, second);
  const scroll = (element: Element) => element.dispatchEvent(new Event('scroll'));
  const onScroll = vi.fn();

  const detachFirst = attachScrollEvent(first, onScroll);
  // Moves the callback from `first` to `second`. `detachFirst` is outdated from here on and must
  // leave the new attachment alone.
  const detachSecond = attachScrollEvent(second, onScroll);
  scroll(first);
  expect(onScroll).not.toHaveBeenCalled();
  detachFirst();
  scroll(second);
  expect(onScroll).toHaveBeenCalledTimes(1);
  detachSecond();
  scroll(second);
  expect(onScroll).toHaveBeenCalledTimes(1);

  const detach = attachScrollEvent(window, onScroll);
  scroll(first);
  scroll(second);
  detach();
  scroll(first);
  // One call from `second` earlier plus one from each element through the window; the scroll after
  // `detach` adds none.
  expect(onScroll).toHaveBeenCalledTimes(3);
});
