import { cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useDelayedAnnouncement } from './useDelayedAnnouncement';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const getMessages = () => [...document.querySelectorAll('.Announcements p')].map((line) => line.textContent);

test('a message is announced once the user stops typing, and not for each letter', () => {
  const { rerender } = renderHook(useDelayedAnnouncement, { initialProps: null as string | null });
  for (const query of ['a', 'an', 'ann']) {
    rerender(`${query} is not a member`);
    vi.advanceTimersByTime(500);
  }
  expect(getMessages()).toEqual([]);
  vi.advanceTimersByTime(2000);
  expect(getMessages()).toEqual(['ann is not a member']);
});
