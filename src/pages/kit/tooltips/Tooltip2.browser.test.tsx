/*
 * These tests render real popovers in a browser, because what they check needs layout and
 * painting: which element is on top at a point, where an edge lies, and where a second click
 * lands. They cover a popover whose placement code is still loading, one whose anchor moves while
 * it closes, and one that closes under a double click. Positions are polled, since placement
 * happens some time after the render.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { Tooltip2 } from './Tooltip2';
import { placementModule } from './useTooltipPosition';

afterEach(cleanup);

test('a popover takes what is typed before it can be placed, and then appears next to its anchor', async () => {
  let finishLoading = () => {};
  const loading = new Promise<void>((resolve) => {
    finishLoading = resolve;
  });
  // The original is bound before the spy replaces it. Read later, `load` would be the mock itself,
  // and the real loading would never start.
  const load = placementModule.load.bind(placementModule);
  placementModule.loaded = null;
  vi.spyOn(placementModule, 'load').mockImplementation(() => loading.then(load));

  render(
    <Tooltip2 from={{ x: 200, y: 100 }} position="bottom-start" offset={0} isVisible>
      <input aria-label="Name" />
    </Tooltip2>,
  );
  const field = screen.getByLabelText<HTMLInputElement>('Name');
  field.focus();
  await userEvent.keyboard('Milk');
  expect(field.value).toBe('Milk');
  // Compares the topmost element at a viewport point, so a field that is focused but hidden or
  // covered does not count as shown.
  const isShownAt = (x: number, y: number) => document.elementFromPoint(x, y) === field;
  const { left, top } = field.getBoundingClientRect();
  expect(isShownAt(left + 5, top + 5)).toBe(false);

  finishLoading();
  // With offset 0 and bottom-start, the popover's corner lies at the point 200, 100, so 205, 105
  // is 5 px inside it.
  await expect.poll(() => isShownAt(205, 105)).toBe(true);
  expect(document.activeElement).toBe(field);
});

test('a popover stays in its place while it closes, and follows its anchor again when it reopens', async () => {
  const popover = (isVisible: boolean, x: number) => (
    <>
      <button id="anchor" type="button" style={{ position: 'fixed', top: 50, left: x }}>
        Repeat
      </button>
      <Tooltip2
        from={document.getElementById('anchor')}
        position="bottom-start"
        isVisible={isVisible}
        animationDelay={0}
      >
        Weekly
      </Tooltip2>
    </>
  );
  // The first render is closed because the anchor is not in the document yet and the lookup gives
  // null. The second render finds it.
  const { rerender } = render(popover(false, 200));
  rerender(popover(true, 200));
  const left = () => screen.getByText('Weekly').getBoundingClientRect().left;
  await expect.poll(left).toBe(200);

  // The anchor jumps from 200 to 40 in the same render that closes the popover, so following it
  // would show up as a left edge of 40.
  rerender(popover(false, 40));
  // Otherwise it could be gone before the last frame.
  for (const animation of document.getAnimations()) animation.pause();
  for (let frame = 0; frame < 4; frame++) {
    await new Promise(requestAnimationFrame);
    expect(left()).toBe(200);
  }
  rerender(popover(true, 40));
  await expect.poll(left).toBe(40);
});

function ClosingPopover({ onChoose }: { onChoose: () => void }) {
  const [isVisible, setIsVisible] = useState(true);
  const choose = () => {
    onChoose();
    setIsVisible(false);
  };
  return (
    <Tooltip2 from={{ x: 0, y: 0 }} position="bottom-start" isVisible={isVisible} animationDelay={0}>
      <button type="button" onClick={choose}>
        Choose
      </button>
    </Tooltip2>
  );
}

test('a double click on what closes a popover reaches nothing below it', async () => {
  const onChoose = vi.fn();
  const onClickBelow = vi.fn();
  render(
    <>
      <button type="button" style={{ position: 'fixed', inset: 0 }} onClick={onClickBelow} />
      <ClosingPopover onChoose={onChoose} />
    </>,
  );
  // The first click closes the popover, and the second falls on the same spot, where the button
  // below fills the window.
  await userEvent.dblClick(screen.getByText('Choose'));
  expect(onChoose).toHaveBeenCalledOnce();
  expect(onClickBelow).not.toHaveBeenCalled();
});
