import type { ReactNode } from 'react';
import { CalendarsMachineManager } from '../../data/calendar/accounts/CalendarsMachineManager';
import { openWebUrl } from '../../kit/utils/openWebUrl';
import { useRouterSelectEvent } from '../../navigation/routes/navigationHooks';
import { openConnectDialog } from '../../widgets/events/connections/openConnectDialog';
import { useStartObjects } from '../start/StartObjectsContext';

/** Provides the user's calendar accounts. A click on an event's notification opens the event and its meeting. */
export function AppCalendars({ children }: { children: ReactNode }) {
  const { i18n, notificationManager } = useStartObjects();
  const selectEvent = useRouterSelectEvent();
  return (
    <CalendarsMachineManager
      i18n={i18n}
      notificationManager={notificationManager}
      onNotificationClick={({ calendarId, eventId, joinUri }) => {
        selectEvent(calendarId, eventId);
        if (joinUri) openWebUrl(joinUri);
      }}
      onAccessDenied={() => openConnectDialog({ isPermissionsError: true })}
    >
      {children}
    </CalendarsMachineManager>
  );
}
