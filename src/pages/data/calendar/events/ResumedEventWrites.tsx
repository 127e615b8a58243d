/*
 * Hands the given writes to `resumeWrite` in a single pass per mount, without waiting for one
 * before starting the next. Writes that arrive in the prop after that pass are not picked up.
 */
import { useEffect, useRef } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useCalendarsSelector } from '../accounts/CalendarsMachineContext';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import type { PendingEventWrite } from './PendingEventWrites';
import { useWriteEvent } from './useWriteEvent';

/** Writes the changes of events that an earlier page has left, once the accounts are known. Renders nothing. */
export function ResumedEventWrites({ writes }: { writes: readonly PendingEventWrite[] }): null {
  const records = thirdPartyCalendarsApi.useProviderRecords();
  const isKnown = useCalendarsSelector((snapshot) => snapshot?.context.hasProviders ?? false);
  const { resumeWrite } = useWriteEvent();
  // If no record has the write's account ID, `resumeWrite` gets undefined.
  const resume = useStableCallback((write: PendingEventWrite) =>
    resumeWrite(
      records.find(({ id }) => id === write.accountId),
      write,
    ),
  );

  // The effect runs again when `writes` changes, which would otherwise resume the same writes
  // twice.
  const hasStarted = useRef(false);
  useEffect(() => {
    if (!isKnown || hasStarted.current) return;
    hasStarted.current = true;
    for (const write of writes) void resume(write);
  }, [isKnown, writes, resume]);
  return null;
}
