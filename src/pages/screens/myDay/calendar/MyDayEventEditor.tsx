/*
 * Connects the shared event editor to the route: the event comes in as a prop, and closing removes
 * it from the route.
 */
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { useMyDayRouter } from '../../../navigation/routes/useMyDayRouter';
import { EventEditor } from '../../../widgets/events/edit/EventEditor';
import { useEventOperations } from '../../../widgets/events/edit/useEventOperations';

interface MyDayEventEditorProps {
  event: CalendarEventRecord | null;
  isRefreshing: boolean;
}

/** The dialog of the event that the route names. */
export function MyDayEventEditor({ event, isRefreshing }: MyDayEventEditorProps) {
  const { deselectEvent } = useMyDayRouter();
  const close = () => deselectEvent();
  // The operations and the editor share one close function, so both ways of closing end at the
  // route.
  const operations = useEventOperations({ openEvent: event, onClose: close });
  // The editor item needs times in milliseconds, while the record has them as text. Without an
  // event the item is null.
  const item: ExternalCalendarItem | null = event && {
    type: 'external',
    entity: event,
    startDateTime: Date.parse(event.startDateTime),
    endDateTime: Date.parse(event.endDateTime),
    isAllDay: event.isAllDay,
  };
  return (
    <>
      <EventEditor item={item} operations={operations} isRefreshing={isRefreshing} onClose={close} />
      {operations.dialogs}
    </>
  );
}
