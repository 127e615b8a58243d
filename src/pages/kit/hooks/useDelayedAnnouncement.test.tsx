/*
 * Runs both announcement hooks on fake timers and reads the messages from the DOM. Time passes
 * only when a test advances it, so each step can be placed before or after the pause of 1000 ms.
 */
import { cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { useAnnounceResults, useDelayedAnnouncement } from './useDelayedAnnouncement';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  // Messages left in the body would be counted by the next test.
  document.body.replaceChildren();
  vi.useRealTimers();
});

const getMessages = () => [...document.querySelectorAll('.Announcements p')].map((line) => line.textContent);

test('a message is announced once the user stops typing, and not for each letter', () => {
  const { rerender } = renderHook(useDelayedAnnouncement, { initialProps: null as string | null });
  for (const query of ['a', 'an', 'ann']) {
    rerender(`${query} is not a member`);
    // 500 ms is shorter than the pause, so each new query cancels the timer of the one before.
    // After the loop, the timer for "ann" has run for only 500 ms.
    vi.advanceTimersByTime(500);
  }
  expect(getMessages()).toEqual([]);
  vi.advanceTimersByTime(2000);
  expect(getMessages()).toEqual(['ann is not a member']);
});

test('results are counted once after their criteria have changed, and not after each edit', () => {
  const countResults = vi.fn(() => 2);
  const { rerender } = renderHook((criteria: string) => useAnnounceResults(() => countResults(), criteria), {
    initialProps: 'due today',
    wrapper: ({ children }) => <I18nProvider {...englishLocaleData}>{children}</I18nProvider>,
  });
  // Each rerender passes a new function but equal criteria, so the timer from the mount keeps
  // running. It fires at 1000 ms, in the second round, and the remaining 1500 ms bring no second
  // count. If edits restarted it, it would never fire here.
  for (let edits = 0; edits < 5; edits++) {
    vi.advanceTimersByTime(500);
    rerender('due today');
  }
  expect(countResults).toHaveBeenCalledOnce();
  expect(getMessages()).toEqual(['2 results']);
});
