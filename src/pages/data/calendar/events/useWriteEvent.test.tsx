/*
 * Checks how `resumeWrite` handles a deletion whose first request fails without a response: it
 * tries again, unless the user has changed in the meantime. A spy replaces the provider call, and
 * fake timers skip the wait between attempts.
 */
import { renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import { EventOperations } from './EventOperations';
import { useWriteEvent } from './useWriteEvent';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  ['is repeated until the provider can be reached', false, 2],
  ['is not repeated after signing out', true, 1],
])('a resumed change %s', async (_, signsOut, expectedAttempts) => {
  const { desktop, wrapper } = await createStoreWrapper({});
  const { result } = renderHook(useWriteEvent, { wrapper });
  const remove = vi.spyOn(EventOperations.prototype, 'delete').mockResolvedValue();
  // Applies to the first call only. Later calls use the resolved default, so a repeated deletion
  // succeeds.
  remove.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  vi.useFakeTimers();
  const event = CalendarEventRecord.create({ id: 'e', calendarId: 'c' });
  const writing = result.current.resumeWrite(
    { id: 'a', provider: 'google', name: 'a@b.example' },
    { id: 'w', accountId: 'a', createdAt: Date.now(), call: ['delete', event, 'none'] },
  );
  const settled = Promise.allSettled([writing]);
  await vi.advanceTimersByTimeAsync(100);
  expect(remove).toHaveBeenCalledTimes(1);
  if (signsOut) {
    desktop.signOut();
    // Each attempt compares the current user ID with the one from the start, so the second ends
    // before `delete` and the count stays at 1.
    desktop.signIn({ id: 'ben' });
  }
  await vi.advanceTimersByTimeAsync(10_000);
  await settled;
  expect(remove).toHaveBeenCalledTimes(expectedAttempts);
});
