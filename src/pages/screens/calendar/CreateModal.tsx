import { useAtomValue, useSetAtom } from 'jotai';
import { type RefObject, useRef, useState } from 'react';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { calendarContactsState } from '../../data/calendar/contacts/calendarContactsState';
import type { SendUpdatesDecision } from '../../data/calendar/events/useCalendarExternalEventOperations';
import { useCreateExternalEvent } from '../../data/calendar/events/useCreateExternalEvent';
import {
  myCalendarShowPersonalTasksState,
  myCalendarShowWorkspaceTasksState,
} from '../../data/calendar/myCalendar/myCalendarSettings';
import type { CalendarRecord } from '../../data/calendar/records/CalendarRecord';
import type { EventFormPayload } from '../../data/calendar/records/EventFormPayload';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { CalendarCreation } from '../../widgets/calendarGrid/CalendarCreation';
import { MyCalendarItemCreateModal } from '../../widgets/events/create/MyCalendarItemCreateModal';
import type { CreatedItem } from './useSavedItemFocus';

export interface CreateModalProps {
  creation: CalendarCreation;
  /** What had the focus before the dialog. */
  origin: Element | null;
  isVisible: boolean;
  fromRef: RefObject<Element | null> | undefined;
  /** The calendar that a new event goes to unless the user chooses another. */
  defaultCalendar: CalendarRecord | undefined;
  getSendUpdatesDecision: () => Promise<SendUpdatesDecision>;
  /** Called with a new item when its dialog closes. */
  onCreated: (item: CreatedItem) => void;
  onClose: () => void;
}

/** Creates an event, a task or a card at the chosen time. Loaded with the first creation. */
export function CreateModal({
  creation,
  origin,
  isVisible,
  fromRef,
  defaultCalendar,
  getSendUpdatesDecision,
  onCreated,
  onClose,
}: CreateModalProps) {
  const contacts = useAtomValue(calendarContactsState);
  const { createEvent, discardEvent } = useCreateExternalEvent({ getSendUpdatesDecision, form: creation });
  const [saved, setSaved] = useState<CalendarCreation | null>(null);
  // The user may have closed the dialog and begun another item.
  const closeSaved = useStableCallback((created: CalendarCreation) => {
    if (created === creation) onClose();
  });
  const save = async (payload: EventFormPayload) => {
    setSaved(creation);
    const isCreated = await createEvent(payload);
    setSaved((current) => (current === creation ? null : current));
    // Otherwise the form stays open with what the user has typed.
    if (!isCreated) return;
    closeSaved(creation);
    const { summary, startDateTime } = payload;
    onCreated({
      // The provider gives the event its ID.
      isItem: (item) =>
        item.type === 'external' && item.entity.summary === summary && item.startDateTime === startDateTime,
      origin,
    });
  };
  const showTasks = useSetAtom(myCalendarShowPersonalTasksState);
  const showCards = useSetAtom(myCalendarShowWorkspaceTasksState);
  const createdId = useRef<string | null>(null);
  const close = () => {
    discardEvent();
    onClose();
    const id = createdId.current;
    createdId.current = null;
    if (id !== null) onCreated({ isItem: ({ entity }) => entity.id === id, origin });
  };
  return (
    <MyCalendarItemCreateModal
      isVisible={isVisible}
      fromRef={fromRef}
      contacts={contacts}
      loading={saved === creation}
      initialValues={{
        ...creation,
        calendarId: defaultCalendar?.id,
        providerRecordId: defaultCalendar?.providerRecordId,
        attendees: [],
        summary: '',
        description: '',
        location: '',
        recurrence: null,
      }}
      onSaveExternal={(payload) => void save(payload)}
      onCreated={(record) => {
        createdId.current = record.id;
        // Otherwise the new item would seem lost.
        if (record instanceof TaskRecord) showTasks(true);
        else showCards(true);
      }}
      onClose={close}
    />
  );
}
