import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useFocusFallback } from './useFocusFallback';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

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
  ['at once after Escape', 'Escape', 0],
  ['only after a pause in typing', 'a', 900],
])('a keyboard user whose field disappears gets to the fallback %s', async (_, key, time) => {
  vi.useFakeTimers();
  const { rerender } = render(<Page hasField />);
  const field = screen.getByRole('textbox');
  field.focus();
  fireEvent.keyDown(field, { key });

  rerender(<Page hasField={false} />);
  await vi.advanceTimersByTimeAsync(time);
  fireEvent.keyDown(document.body, { key });
  await vi.advanceTimersByTimeAsync(time);
  expect(document.activeElement).toBe(document.body);

  await vi.advanceTimersByTimeAsync(150);
  expect(document.activeElement).toBe(screen.getByRole('button'));
});
