/*
 * Checks in a real browser, where layout and scrolling work, that an open popover moves with its
 * button and closes once the button has left the scroll area.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { useRef, useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitForAnimations } from '../../../../test/pages/renderApplication';
import { PickerPopover } from './PickerPopover';
import { placementModule } from './useTooltipPosition';

afterEach(cleanup);

/**
 * The filler makes the content taller than the 200 pixel area, so the 30 pixel button can be
 * scrolled out of view.
 */
function ScrolledField() {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <div data-testid="area" style={{ blockSize: 200, overflow: 'auto' }}>
      <button ref={button} type="button" style={{ blockSize: 30 }} onClick={() => setIsOpen(true)}>
        Price
      </button>
      <div style={{ blockSize: 1000 }} />
      <PickerPopover from={button} label="Price" isVisible={isOpen} onClose={() => setIsOpen(false)}>
        <input aria-label="Amount" />
      </PickerPopover>
    </div>
  );
}

test('follows its button while the page scrolls, and closes when the button is out of view', async () => {
  // The application loads this before the first popover opens.
  await placementModule.load();
  render(<ScrolledField />);
  const area = screen.getByTestId('area');
  await userEvent.click(screen.getByRole('button', { name: 'Price' }));
  const popover = await screen.findByRole('dialog', { name: 'Price' });
  await waitForAnimations();
  // Measured after the opening animation, since a position taken during it could differ from the
  // final one.
  const { top } = popover.getBoundingClientRect();

  // 10 of the button's 30 pixels stay in view, so the popover moves up by 20 and must not close.
  area.scrollTop = 20;
  await expect.poll(() => popover.getBoundingClientRect().top).toBeCloseTo(top - 20, 0);
  expect(popover.closest('[data-closing]')).toBeNull();

  area.scrollTop = 300;
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
  // Closing must not scroll the area back to the button.
  expect(area.scrollTop).toBe(300);
});
