import { useSetAtom } from 'jotai';
import { useEffect, useRef } from 'react';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useCalendarsSelector } from '../accounts/CalendarsMachineContext';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import { refreshCalendarsAtom } from '../myCalendar/myCalendarData';
import type { PendingEventWrite } from './PendingEventWrites';
import { useEventErrorToast } from './useCalendarExternalEventOperations';
import { getTarget, useWriteEvent } from './useWriteEvent';

/** Writes the changes of events that an earlier page has left, once the accounts are known. Renders nothing. */
export function ResumedEventWrites({ writes }: { writes: readonly PendingEventWrite[] }): null {
  const records = thirdPartyCalendarsApi.useProviderRecords();
  const isKnown = useCalendarsSelector((snapshot) => snapshot?.context.hasProviders ?? false);
  const { resumeWrite } = useWriteEvent();
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);
  const showError = useEventErrorToast();

  const resume = useStableCallback(async (write: PendingEventWrite) => {
    const account = records.find(({ id }) => id === write.accountId);
    try {
      await resumeWrite(account, write);
    } catch (error) {
      showError(account?.provider, error, write.call[0] === 'create');
    }
    refreshCalendars([getTarget(write.call).calendarId]);
  });

  const hasStarted = useRef(false);
  useEffect(() => {
    if (!isKnown || hasStarted.current) return;
    hasStarted.current = true;
    for (const write of writes) void resume(write);
  }, [isKnown, writes, resume]);
  return null;
}
