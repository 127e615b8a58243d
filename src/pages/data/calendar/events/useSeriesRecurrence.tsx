/*
 * Loads the recurrence rule of the series behind one event and reports it with its loading state.
 * An effect requests the rule through EventOperations and stores the answer together with the key
 * of the series it belongs to. The returned values are derived on each render by comparing that
 * key with the current one, so the rule of a previously shown series doesn't appear under another
 * event.
 */
import { useEffect, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { toWeekdayShort } from '../../reminders/cardRecurrence';
import { RequestErrorMessage } from '../../rest/RequestErrorMessage';
import { thirdPartyCalendarsApi } from '../accounts/thirdPartyCalendarsApi';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { ReadRecurrence } from '../recurrence/CalendarEventRecurrence';
import { EventOperations } from './EventOperations';

const NO_RECURRENCE: ReadRecurrence = { recurrence: null, isPotentiallyIncomplete: false };

interface SeriesRecurrence extends ReadRecurrence {
  readonly isLoading: boolean;
  /** Whether the event is repeated, but nothing can be said about its rule. */
  readonly isUnreadable: boolean;
}

/** Reads the rule of the series that an event belongs to. Shows a message if that fails. */
export function useSeriesRecurrence(event: CalendarEventRecord): SeriesRecurrence {
  const account = thirdPartyCalendarsApi.useProviderRecords().find(({ id }) => id === event.providerRecordId);
  const getAuthToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  const weekStartOn = toWeekdayShort(useUserSettingsIsoWeekStartDay());
  const toasts = useMiniToastNotifications();
  const { calendarId, recurrentId, canonicalUrl } = event;
  const key = JSON.stringify([event.providerRecordId, calendarId, recurrentId]);
  const [read, setRead] = useState<{ key: string; result: ReadRecurrence } | null>(null);

  useEffect(() => {
    // Storing a result changes `read`, which runs the effect again, and the key comparison then
    // stops a second request.
    if (!account || !recurrentId || read?.key === key) return;
    let isCurrent = true;
    new EventOperations(account, getAuthToken() ?? '')
      .readRecurrence({ calendarId, id: recurrentId, canonicalUrl }, weekStartOn)
      .catch((error) => {
        const message = <RequestErrorMessage error={error} fallback="_.calendar.error.loadRecurrence" />;
        // After a dependency changes or the component unmounts, a late failure shows no message
        // and a late result is dropped.
        if (isCurrent) toasts.set(briefErrorNotification(message));
        // A failure is stored like a result. Loading therefore ends, `isUnreadable` becomes true,
        // and the request isn't repeated for the same key.
        return NO_RECURRENCE;
      })
      .then((result) => isCurrent && setRead({ key, result }));
    return () => {
      isCurrent = false;
    };
  }, [account, recurrentId, calendarId, canonicalUrl, key, read, getAuthToken, weekStartOn, toasts]);

  const isRead = read?.key === key;
  const isRepeated = recurrentId !== undefined;
  return {
    ...(isRead ? read.result : NO_RECURRENCE),
    isLoading: isRepeated && !isRead,
    isUnreadable: isRepeated && isRead && read.result.recurrence === null,
  };
}
