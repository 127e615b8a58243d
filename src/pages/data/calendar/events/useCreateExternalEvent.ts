import { isEqual } from 'es-toolkit';
import { useSetAtom } from 'jotai';
import { useRef } from 'react';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { useCreateZoomMeeting } from '../../integrations/useCreateZoomMeeting';
import { useProviderRecords, useProviders } from '../accounts/useProviders';
import { refreshCalendarsAtom } from '../myCalendar/myCalendarData';
import { findWritableCalendar } from '../records/CalendarRecord';
import type { EventFormPayload } from '../records/EventFormPayload';
import { createConference } from './createConference';
import { EventOperations } from './EventOperations';
import { type SendUpdatesDecision, useEventErrorToast } from './useCalendarExternalEventOperations';

interface CreateExternalEventOptions {
  readonly getSendUpdatesDecision: () => Promise<SendUpdatesDecision>;
}

/**
 * Returns a function that creates an event in one of the connected calendars. It resolves with false if the
 * event was not created, so that the form stays open with what the user has typed.
 */
export function useCreateExternalEvent({ getSendUpdatesDecision }: CreateExternalEventOptions) {
  const { calendars } = useProviders();
  const records = useProviderRecords();
  const getAuthToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  const createZoomMeeting = useCreateZoomMeeting();
  const refreshCalendars = useSetAtom(refreshCalendarsAtom);
  const showError = useEventErrorToast();
  const lastAttempt = useRef<Attempt | null>(null);

  return useStableCallback(async (payload: EventFormPayload): Promise<boolean> => {
    const calendar = findWritableCalendar(calendars, payload.calendarId);
    const account = records.find(({ id }) => id === calendar?.providerRecordId);
    if (!calendar || !account) return false;
    try {
      const asksForMails = account.provider === 'google' && payload.attendees.length > 0;
      const decision = asksForMails ? await getSendUpdatesDecision() : 'no';
      if (decision === 'cancel') return false;

      // Saving the same form again must not create a second event if only the response was lost.
      const last = lastAttempt.current;
      const attempt =
        last && isEqual(last.payload, payload)
          ? last
          : {
              payload,
              id: crypto.randomUUID(),
              prepared: await createConference(account.provider, payload, createZoomMeeting),
            };
      lastAttempt.current = attempt;
      const { prepared, id } = attempt;
      const sendUpdates = decision === 'yes' ? 'all' : 'none';
      const operations = new EventOperations(account, getAuthToken() ?? '');
      await operations.create(prepared.payload, { sendUpdates, conference: prepared.conference }, id);
      lastAttempt.current = null;
      refreshCalendars([calendar.id]);
      return true;
    } catch (error) {
      showError(account.provider, error);
      return false;
    }
  });
}

interface Attempt {
  readonly payload: EventFormPayload;
  readonly id: string;
  readonly prepared: Awaited<ReturnType<typeof createConference<EventFormPayload>>>;
}
