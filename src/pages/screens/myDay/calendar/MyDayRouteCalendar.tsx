/*
 * Shows today's date beside the events, or whatever explains their absence: a skeleton, a message
 * or an invitation to connect a calendar. The accounts' events are joined into one list, which
 * feeds both the rows for today and the search for the event named by the route. A click on a row
 * changes the route, and the route opens the editor. The clock drives the date, the fetched period
 * and the choice of today's events, so the view moves on at midnight.
 */
import { format, startOfDay } from 'date-fns';
import { useEffect, useMemo, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { useCalendarAutoRefresh } from '../../../data/calendar/cache/useCalendarAutoRefresh';
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import { useUserSessionStorageBooleanKey } from '../../../data/settings/useUserSessionStorageBooleanKey';
import { useSyncConnectivity } from '../../../data/store/useSyncConnectivity';
import { UnsafeHeightTransition } from '../../../kit/animation/UnsafeHeightTransition';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { Skeleton } from '../../../kit/placeholders/Skeleton';
import { useMyDayRouter } from '../../../navigation/routes/useMyDayRouter';
import { MyDayCalendarEvent } from './MyDayCalendarEvent';
import { MyDayConnectPrompt } from './MyDayConnectPrompt';
import { getTodaysEvents, type TodaysEvent } from './todaysEvents';
import './MyDayRouteCalendar.css';

const MAX_COLLAPSED_EVENTS = 4;

const editorModule = new LazyModule(() => import('./MyDayEventEditor'));

/** Today's date and the events of the connected calendars. */
export function MyDayRouteCalendar() {
  const now = useNow2();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const providers = thirdPartyCalendarsApi.useProviders();
  const { result, loading } = useCalendarAutoRefresh(isoWeekStartDay, startOfDay(now));
  const allEvents = useMemo(() => result.flatMap((account) => account.events), [result]);
  const events = useMemo(() => getTodaysEvents(allEvents, now), [allEvents, now]);
  const { isReady, shouldShowConnectPrompts, providerStates } = providers;
  /** The service couldn't say which accounts there are. */
  const isUnknown = isReady && providerStates.length === 0 && !shouldShowConnectPrompts;
  // One failed account is enough. The flag changes only the text shown when there are no events,
  // so a failure doesn't hide the events of other accounts.
  const hasFailed = isUnknown || result.some((account) => account.hasFailed);
  // Searches the events of all days. The filtered list would lose one that starts after midnight.
  const openedEvent = useOpenedEvent(allEvents);
  const editor = useLazyModule(editorModule, openedEvent !== null);
  // Events that are already there stay visible during a refresh. With none, the skeleton shows
  // until the accounts are ready and loading ends, unless the accounts are unknown, which shows a
  // message at once.
  const isWaiting = events.length === 0 && !isUnknown && (!isReady || loading);

  const { isOnline } = useSyncConnectivity();
  const errorMessage = isOnline ? 'SettingMenuCalendarsTab.calendarError' : '_.errors.offline';
  const readAccountsAgain = useStableCallback(
    () => isUnknown && providers.refetchEventsMaybe(new Date().getDate()),
  );
  // Runs after mounting and when the connection changes, so accounts that couldn't be read offline
  // are asked for again once the device is online.
  useEffect(() => {
    if (isOnline) readAccountsAgain();
  }, [isOnline, readAccountsAgain]);

  return (
    <div className="MyDayRouteCalendar" data-private="lipsum">
      <DateBlock now={now} />
      <div className="MyDayRouteCalendar__content">
        {isWaiting && <Skeleton count={2} className="MyDayRouteCalendar__skeleton" />}
        {!isWaiting && events.length > 0 && <EventList events={events} />}
        {!isWaiting && events.length === 0 && !shouldShowConnectPrompts && (
          <p className="MyDayRouteCalendar__empty">
            <FormattedMessage id={hasFailed ? errorMessage : 'MyDayRouteCalendar.empty'} />
          </p>
        )}
        {!isWaiting && shouldShowConnectPrompts && <MyDayConnectPrompt {...providers} />}
      </div>
      {editor && <editor.MyDayEventEditor event={openedEvent} isRefreshing={loading} />}
    </div>
  );
}

function DateBlock({ now }: { now: number }) {
  const { formatDateAs, momentParams } = useI18n();
  // The attribute has a fixed format for machines, while the visible parts follow the user's
  // formats.
  return (
    <time className="MyDayRouteCalendar__date" dateTime={format(now, 'yyyy-MM-dd')}>
      <span>{formatDateAs(now, momentParams.weekdayShort)}</span>
      <b>{formatDateAs(now, momentParams.dayShort)}</b>
      <span>{formatDateAs(now, momentParams.monthShort)}</span>
    </time>
  );
}

function EventList({ events }: { events: readonly TodaysEvent[] }) {
  const [isStoredCollapsed, setIsCollapsed] = useUserSessionStorageBooleanKey(
    'MY_DAY_CALENDAR_COLLAPSED',
    false,
  );
  // Four events are all shown without a chevron. With five, the first row gets one, and collapsing
  // leaves four rows. That row is visible in both states, so the list can be opened again.
  const isCollapsible = events.length > MAX_COLLAPSED_EVENTS;
  // A stored true has no effect on a short list, but it applies again when the list grows past the
  // limit.
  const isCollapsed = isCollapsible && isStoredCollapsed;
  const shown = isCollapsed ? events.slice(0, MAX_COLLAPSED_EVENTS) : events;
  return (
    <UnsafeHeightTransition>
      <ul className="MyDayRouteCalendar__events">
        {shown.map((item, index) => (
          <MyDayCalendarEvent
            key={`${item.event.providerRecordId}/${item.event.calendarId}/${item.event.id}`}
            {...item}
            isCollapsed={isCollapsible && index === 0 ? isCollapsed : undefined}
            onCollapsedChange={setIsCollapsed}
          />
        ))}
      </ul>
    </UnsafeHeightTransition>
  );
}

/**
 * Returns the event that the route names, on whatever day it is: a notification can announce one that begins after
 * midnight. It stays open when an edit moves it to another month, because saving can still fail.
 */
function useOpenedEvent(events: readonly CalendarEventRecord[]): CalendarEventRecord | null {
  const { selectedCalendarId, selectedEventId } = useMyDayRouter();
  const isNamed = ({ calendarId, id }: CalendarEventRecord) =>
    calendarId === selectedCalendarId && id === selectedEventId;
  // Keeps the last opened record for the time when the fetched events no longer contain it.
  const [opened, setOpened] = useState<CalendarEventRecord | null>(null);
  // The fetched record comes first, so an edit shows up. The kept one is used only while the route
  // still names it, so leaving the event gives null.
  const next = events.find(isNamed) ?? (opened && isNamed(opened) ? opened : null);
  // React allows a component to set its own state while rendering and renders again at once. The
  // comparison ends this: in the next pass both values are the same.
  if (next !== opened) setOpened(next);
  return next;
}
