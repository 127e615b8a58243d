/*
 * Tests when the small tooltip appears, with a fake clock in place of real waiting. Presence of
 * the bubble's element in the document counts as shown. The single tooltip is tested around its
 * delay and its `isActive` switch, the group without letting any time pass.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TooltipSmallInfo, type TooltipSmallInfoProps } from './TooltipSmallInfo';

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  // Unmounting comes first, so that timers started on the fake clock are also cleared on it.
  cleanup();
  vi.useRealTimers();
});

// The default delay is 700 ms, so 600 is too early and 700 just enough. A delay of 0 still goes
// through a timer, hence the 1 ms.
test.each<[shown: boolean, after: number, TooltipSmallInfoProps]>([
  [false, 600, {}],
  [true, 700, {}],
  [true, 1, { delay: 0 }],
  [false, 700, { isActive: false }],
  [false, 700, { text: '' }],
])('visibility is %s after hovering for %i ms with %o', async (isShown, milliseconds, props) => {
  render(
    <TooltipSmallInfo text="Archive" {...props}>
      <button type="button">A</button>
    </TooltipSmallInfo>,
  );
  // The hover handlers sit on the wrapper around the button, not on the button.
  fireEvent.mouseEnter(screen.getByRole('button').parentElement as Element);
  await act(() => vi.advanceTimersByTimeAsync(milliseconds));
  expect(document.querySelector('.TooltipSmallInfoContent') !== null).toBe(isShown);
});

test('the tooltip of a menu button stays away when the menu closes', async () => {
  const renderButton = (isMenuOpen: boolean) => (
    <TooltipSmallInfo text="Filter" isActive={!isMenuOpen}>
      <button type="button">A</button>
    </TooltipSmallInfo>
  );
  const { rerender } = render(renderButton(false));
  fireEvent.mouseEnter(screen.getByRole('button').parentElement as Element);
  // Turning inactive forgets the hover, so the second wait of 1000 ms, though longer than the
  // delay, shows nothing without a new mouse enter.
  rerender(renderButton(true));
  await act(() => vi.advanceTimersByTimeAsync(1000));
  rerender(renderButton(false));
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(document.querySelector('.TooltipSmallInfoContent')).toBeNull();
});

test('a group moves its tooltip to the hovered control', async () => {
  render(
    <TooltipSmallInfo.Group>
      <TooltipSmallInfo.GroupItem text="Archive" />
      <TooltipSmallInfo.GroupItem text="Pin" />
    </TooltipSmallInfo.Group>,
  );
  const shown = () => document.querySelector('.TooltipSmallInfoContent')?.textContent;
  fireEvent.mouseEnter(screen.getByRole('button', { name: 'Archive' }));
  expect(shown()).toBe('Archive');
  fireEvent.mouseLeave(screen.getByRole('button', { name: 'Archive' }));
  fireEvent.mouseEnter(screen.getByRole('button', { name: 'Pin' }));
  // The clock has not moved since the pointer left the first control, so the text must change at
  // once.
  expect(shown()).toBe('Pin');
});
