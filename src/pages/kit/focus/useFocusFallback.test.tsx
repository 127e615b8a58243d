/*
 * Tests when `useFocusFallback` moves the focus to a fallback button after the field that was
 * focused or pressed has gone. An event on the field first tells the hook whether the keyboard or
 * the pointer is in use. Then the field is removed, or its container marked as closing, and the
 * test checks where the focus ends up. Fake timers cover the waits, while Tab is handled at once.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useFocusFallback } from './useFocusFallback';

// Unmounting comes first, so that the hook cancels its frame and timer on the fake clock that
// issued them.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const onKeyDown = vi.fn();

function Page({ hasField }: { hasField: boolean }) {
  useFocusFallback(() => screen.getByRole('button'));
  return (
    <>
      {hasField && <input />}
      <button type="button">Fallback</button>
    </>
  );
}

test.each([
  ['with Escape', 'Escape', []],
  ['while they type, once they press an arrow key', 'a', ['b', ' ', 'Enter', 'Backspace', 'ArrowDown']],
  ['while they type, once they press Escape', 'a', ['b', 'Escape']],
])('a keyboard user whose field disappears %s gets to the fallback', async (_, lastKey, furtherKeys) => {
  vi.useFakeTimers();
  document.addEventListener('keydown', onKeyDown);
  const { rerender } = render(<Page hasField />);
  const field = screen.getByRole('textbox');
  field.focus();
  fireEvent.keyDown(field, { key: lastKey });
  onKeyDown.mockClear();

  rerender(<Page hasField={false} />);
  for (const key of furtherKeys) {
    // After a letter, even three seconds without a key don't bring the fallback. In the second
    // case, the focus stays on the body for 5 × 3 seconds, until ArrowDown releases it.
    await vi.advanceTimersByTimeAsync(3000);
    expect(document.activeElement).toBe(document.body);
    fireEvent.keyDown(document.body, { key });
  }
  await vi.advanceTimersByTimeAsync(150);
  expect(document.activeElement).toBe(screen.getByRole('button'));
  // What the user goes on typing must not reach the page's shortcuts either.
  expect(onKeyDown.mock.calls.map(([{ key }]) => key)).toEqual(
    furtherKeys.filter((key) => key === 'ArrowDown'),
  );
  document.removeEventListener('keydown', onKeyDown);
});

test('arrow keys in the middle of typing still belong to a field that has disappeared', async () => {
  vi.useFakeTimers();
  const { rerender } = render(<Page hasField />);
  const field = screen.getByRole('textbox');
  field.focus();
  fireEvent.keyDown(field, { key: 'a' });

  rerender(<Page hasField={false} />);
  // Only 300 ms apart, the arrow keys count as part of the typing, unlike after the pauses of 3000
  // ms above.
  for (const key of ['ArrowUp', 'b', 'ArrowDown', 'Enter']) {
    await vi.advanceTimersByTimeAsync(300);
    // False means that the key's default action was prevented.
    expect(fireEvent.keyDown(document.body, { key })).toBe(false);
  }
  await vi.advanceTimersByTimeAsync(500);
  expect(document.activeElement).toBe(document.body);
});

test('Tab reaches the fallback after a click on a button that has disappeared', () => {
  const { rerender } = render(<Page hasField />);
  fireEvent.pointerDown(screen.getByRole('textbox'));
  // The browser itself moves the focus.
  expect(fireEvent.keyDown(document.body, { key: 'Tab' })).toBe(true);

  // The press has made the hook forget the focused element, so the removal alone moves nothing.
  // Tab does, because the pressed element is no longer connected.
  rerender(<Page hasField={false} />);
  expect(fireEvent.keyDown(document.body, { key: 'Tab' })).toBe(false);
  expect(document.activeElement).toBe(screen.getByRole('button'));
});

test('a dialog that is still fading out has already returned the focus', async () => {
  vi.useFakeTimers();
  const { container } = render(<Page hasField />);
  const field = screen.getByRole('textbox');
  field.focus();
  fireEvent.keyDown(field, { key: 'Escape' });
  container.setAttribute('data-closing', '');
  // The hook's observer doesn't watch attributes. The recovery starts with this loss of focus,
  // while the field is still in the page.
  field.blur();
  await vi.advanceTimersByTimeAsync(50);
  expect(document.activeElement).toBe(screen.getByRole('button'));
});
