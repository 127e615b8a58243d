/*
 * Tests in a real browser, where elements have a layout, that an open panel keeps its horizontal
 * place while its button moves. `Members` puts a spacer of 40 pixels per member before the button,
 * and the "Add" button inside the panel widens it.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { useRef, useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { ToolbarPopover } from './ToolbarPopover';

afterEach(cleanup);

/** An "Invite" button behind one avatar for each member. */
function Members() {
  const button = useRef<HTMLButtonElement>(null);
  const [count, setCount] = useState(1);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <main style={{ display: 'flex', inlineSize: 600 }}>
      <div style={{ inlineSize: 40 * count }} />
      <span>
        <button ref={button} type="button" onClick={() => setIsOpen(!isOpen)}>
          Invite
        </button>
      </span>
      <ToolbarPopover
        from={button}
        label="Members"
        isVisible={isOpen}
        offset={10}
        onClose={() => setIsOpen(false)}
      >
        <button type="button" onClick={() => setCount(count + 1)}>
          Add
        </button>
      </ToolbarPopover>
    </main>
  );
}

test('the open panel stays where it is when its button moves', async () => {
  const { wrapper } = await createStoreWrapper({});
  render(<Members />, { wrapper });
  await userEvent.click(screen.getByText('Invite'));
  const panel = await screen.findByRole('dialog');
  // Reads the left edges of the button and the panel, in this order.
  const getStarts = () =>
    [screen.getByText('Invite'), panel].map((element) => element.getBoundingClientRect().x);
  const [first] = getStarts();
  // Waits until the panel is aligned with its button, or a later comparison could start from an
  // unfinished position.
  await expect.poll(getStarts).toEqual([first, first]);
  await userEvent.click(screen.getByText('Add'));
  // Proves that the button has really moved, as the spacer grows from 40 to 80 pixels; without
  // this, a panel that follows would pass too.
  await expect.poll(() => getStarts()[0]).not.toBe(first);
  // The position of a panel that followed its button would be updated in the next frame.
  for (const _ of [1, 2]) await new Promise(requestAnimationFrame);
  expect(getStarts()[1]).toBe(first);
});
