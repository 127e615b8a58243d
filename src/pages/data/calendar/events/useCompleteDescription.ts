import { useEffect, useState } from 'react';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import { EventOperations } from './EventOperations';

interface CompleteDescription {
  readonly description: string;
  /** False while only the beginning is known. Saving a change of it would lose the rest. */
  readonly isComplete: boolean;
}

/** Reads the complete description of an event. A list of Outlook events contains only the beginning. */
export function useCompleteDescription(event: CalendarEventRecord): CompleteDescription {
  const account = thirdPartyCalendarsApi.useProviderRecords().find(({ id }) => id === event.providerRecordId);
  const getAuthToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  const [complete, setComplete] = useState<string | null>(null);
  const isShortened = account?.provider === 'microsoft' && event.description !== '';
  const read = useStableCallback(async (isCurrent: () => boolean) => {
    if (!account) return;
    try {
      const description = await new EventOperations(account, getAuthToken() ?? '').readDescription(event);
      if (isCurrent()) setComplete(description);
    } catch {
      // The beginning stays visible and can't be edited.
    }
  });
  useEffect(() => {
    if (!isShortened) return;
    let isMounted = true;
    void read(() => isMounted);
    return () => {
      isMounted = false;
    };
  }, [isShortened, read]);
  return { description: complete ?? event.description, isComplete: !isShortened || complete !== null };
}
