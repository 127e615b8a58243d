import { cleanup, render, screen } from '@testing-library/react';
import { createPortal } from 'react-dom';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { useOnInteractionOutside } from './useOnInteractionOutside';

afterEach(cleanup);

function Popup({ onOutside }: { onOutside: () => void }) {
  return (
    <div {...useOnInteractionOutside(onOutside)}>
      <button type="button">inside</button>
      {createPortal(<button type="button">in its portal</button>, document.body)}
    </div>
  );
}

test('content that the popup renders in a portal counts as inside', async () => {
  const handleOutside = vi.fn();
  render(
    <>
      <Popup onOutside={handleOutside} />
      <p>outside</p>
    </>,
  );
  await userEvent.click(screen.getByText('inside'));
  await userEvent.click(screen.getByText('in its portal'));
  expect(handleOutside).not.toHaveBeenCalled();

  await userEvent.click(screen.getByText('outside'));
  expect(handleOutside).toHaveBeenCalledTimes(1);
});
