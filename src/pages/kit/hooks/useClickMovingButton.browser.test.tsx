/*
 * Presses real buttons in a browser to check when `useClickMovingButton` captures the pointer and
 * when it leaves it alone. `Message` has a button that slips away during the press, `Dial` one
 * that captures the pointer itself.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useClickMovingButton } from './useClickMovingButton';

afterEach(cleanup);

/** Its button moves away as soon as it is pressed, like one in a panel that is still sliding in. */
function Message({ onRetry }: { onRetry: () => void }) {
  useClickMovingButton();
  return (
    <>
      <p>Not loaded</p>
      <button
        type="button"
        onPointerDown={({ currentTarget }) => {
          currentTarget.style.translate = '300px';
        }}
        onClick={onRetry}
      >
        Retry
      </button>
    </>
  );
}

test('a click on a button that moves away under the pointer is not lost', async () => {
  const retry = vi.fn();
  render(<Message onRetry={retry} />);
  // The delay keeps the button pressed for 50 ms, so that it has moved before the release.
  await userEvent.click(page.getByText('Retry'), { delay: 50 });
  expect(retry).toHaveBeenCalledOnce();
});

test('a press that is released elsewhere is no click', async () => {
  const retry = vi.fn();
  render(<Message onRetry={retry} />);
  // The drag exceeds the 4 pixels that a click may slip, so the hook gives up its capture and the
  // release lands on the paragraph.
  await userEvent.dragAndDrop(page.getByText('Retry'), page.getByText('Not loaded'));
  expect(retry).not.toHaveBeenCalled();
});

function Dial({ onDrop }: { onDrop: () => void }) {
  useClickMovingButton();
  return (
    <>
      <p>Far away</p>
      <button
        type="button"
        onPointerDown={({ currentTarget, pointerId }) => currentTarget.setPointerCapture(pointerId)}
        onPointerUp={onDrop}
      >
        Volume
      </button>
    </>
  );
}

// The dial already has the capture at `mousedown`, so the hook must not take over. Otherwise it
// would end the capture after 4 pixels and the release would miss the dial.
test('a button that follows the pointer itself does so until the release', async () => {
  const drop = vi.fn();
  render(<Dial onDrop={drop} />);
  await userEvent.dragAndDrop(page.getByText('Volume'), page.getByText('Far away'));
  expect(drop).toHaveBeenCalledOnce();
});
