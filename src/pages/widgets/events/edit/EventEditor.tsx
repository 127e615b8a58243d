/*
 * Connects the open event to the operations that write it and to the dialog that shows and edits
 * it. Each action of the dialog goes to `operations` together with the whole `item`. The way back
 * is `editionConfig`: while it asks for a close, the dialog shows as loading, and the effect
 * closes it once nothing is being written or read any more.
 */
import { useAtomValue } from 'jotai';
import { useEffect } from 'react';
import { calendarContactsState } from '../../../data/calendar/contacts/calendarContactsState';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { MyCalendarItemEditModal } from './MyCalendarItemEditModal';
import type { useEventOperations } from './useEventOperations';

interface EventEditorProps {
  /** The open event, or null. */
  item: ExternalCalendarItem | null;
  operations: ReturnType<typeof useEventOperations>;
  /** Whether the calendars are being read. */
  isRefreshing: boolean;
  onClose: () => void;
}

/** The dialog of the open event. The screen renders the dialogs of the operations itself. */
export function EventEditor({ item, operations, isRefreshing, onClose }: EventEditorProps) {
  const contacts = useAtomValue(calendarContactsState);
  const { eventIsUpdating, editionConfig, setEditionConfig } = operations;
  const { shouldCloseAfterLoading } = editionConfig;
  const isDone = shouldCloseAfterLoading && !eventIsUpdating && !isRefreshing;
  // The request to close belongs to one event, identified by both its id and its calendar. If
  // another event has been opened in the meantime, this is false and that event stays open.
  const isClosing =
    shouldCloseAfterLoading &&
    item?.entity.id === editionConfig.event?.id &&
    item?.entity.calendarId === editionConfig.event?.calendarId;
  const close = useStableCallback(() => {
    // Reset even if another event is open now. If the flag stayed set, the same event would show
    // as loading when it is opened again.
    setEditionConfig({ shouldCloseAfterLoading: false });
    if (isClosing) onClose();
  });
  useEffect(() => {
    if (isDone) close();
  }, [isDone, close]);

  return (
    <MyCalendarItemEditModal
      editedEvent={item?.entity ?? null}
      contacts={contacts}
      loading={isClosing || (item !== null && operations.isBeingWritten(item.entity))}
      onSave={(payload, change) => item && void operations.handleUpdateEventByForm(item, payload, change)}
      onDelete={() => void operations.handleDelete(item)}
      moveToCalendar={(calendarId) => item && void operations.handleMoveToCalendar(item, calendarId)}
      onResponseStatusChange={async (status) =>
        item !== null && operations.handleResponseStatusChange(item, status)
      }
      onClose={() => {
        // Only for a close from within the dialog. The close after a finished write, in `close`
        // above, calls `onClose` alone.
        operations.discardSave();
        onClose();
      }}
    />
  );
}
