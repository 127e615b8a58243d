import { afterEach, expect, test, vi } from 'vitest';
import { announce } from './announce';

afterEach(() => void vi.useRealTimers());

test('while an arrow key is held, only the last place of the moved task is announced', () => {
  vi.useFakeTimers();
  for (const place of [2, 3, 4]) {
    announce(`Today: ${place}`);
    vi.advanceTimersByTime(30);
  }
  vi.advanceTimersByTime(1000);
  announce('Completed: Milk');
  vi.advanceTimersByTime(1000);
  const messages = [...document.querySelectorAll('.Announcements p')].map((line) => line.textContent);
  expect(messages).toEqual(['Today: 4', 'Completed: Milk']);
});
