/*
 * Connects the edit dialog to the calendar's event operations: what the user does in the dialog is
 * passed on together with the item that is open. The component keeps no state of its own.
 */
import { useAtomValue } from 'jotai';
import { calendarContactsState } from '../../data/calendar/contacts/calendarContactsState';
import type { ExternalCalendarItem } from '../../data/calendar/records/MyCalendarEvent';
import { MyCalendarItemEditModal } from '../../widgets/events/edit/MyCalendarItemEditModal';
import type { useEventOperations } from '../../widgets/events/edit/useEventOperations';

interface EventModalProps {
  /** Null while no event is open. */
  item: ExternalCalendarItem | null;
  operations: ReturnType<typeof useEventOperations>;
  loading: boolean;
  onClose: () => void;
}

/** The open event. The calendar loads this, and the user's contacts, with the first event that is opened. */
export function EventModal({ item, operations, loading, onClose }: EventModalProps) {
  const contacts = useAtomValue(calendarContactsState);
  // The dialog is rendered without an item too, and then gets a null event. The promises of the
  // operations are dropped with `void`, so the dialog learns of their progress only through its
  // props.
  return (
    <MyCalendarItemEditModal
      editedEvent={item?.entity ?? null}
      contacts={contacts}
      loading={loading}
      onClose={onClose}
      onSave={(payload, options) => item && void operations.handleUpdateEventByForm(item, payload, options)}
      onDelete={() => void operations.handleDelete(item)}
      moveToCalendar={(calendarId) => item && void operations.handleMoveToCalendar(item, calendarId)}
      onResponseStatusChange={(status) => item && void operations.handleResponseStatusChange(item, status)}
    />
  );
}
