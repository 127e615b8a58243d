/*
 * Shows the open event in `ExternalFlow`, inside a card dialog, with a menu that deletes the event
 * or moves it to another calendar. The outer component keeps the last event so that the dialog has
 * content while it closes, and guards closing and moving with the form's question about unsaved
 * changes. `EditedEvent` turns the record into the form's initial values and adds the parts that
 * are read separately: the rule of the series, the complete description and the texts typed
 * earlier. Saving and responses go straight from the form to the owner.
 */
import { Ellipsis } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { useCompleteDescription } from '../../../data/calendar/events/useCompleteDescription';
import { useSeriesRecurrence } from '../../../data/calendar/events/useSeriesRecurrence';
import type { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import { isCalendarWritable } from '../../../data/calendar/records/CalendarRecord';
import { useKeptState } from '../../../data/settings/useKeptState';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../../kit/menus/useContextMenu';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { type ClosableFormHandle, closeUnlessRefused } from '../../../kit/modals/DiscardConfirmation';
import { CalendarDot } from '../form/CalendarDot';
import { ExternalFlow, type ExternalFlowProps } from '../form/ExternalFlow';
import './MyCalendarItemEditModal.css';

interface EditedEventProps extends Pick<ExternalFlowProps, 'onSave' | 'onClose' | 'contacts'> {
  editedEvent: CalendarEventRecord;
  /** For a series, the owner then asks which events to delete. */
  onDelete: () => void;
  /**
   * The owner gets this call only after the form has agreed to lose its unsaved changes.
   */
  moveToCalendar: (calendarId: string) => void;
  /**
   * Resolves to whether the response was sent. On false, the form goes back to showing the last
   * response that was.
   */
  onResponseStatusChange: (status: CalendarEventAttendeeStatus) => Promise<boolean>;
  /** Set while the event is being written. */
  loading: boolean;
}

/**
 * Both fields are optional. A missing one means that the user hasn't typed in that field, so the
 * event's own text is shown.
 */
type TypedTexts = Pick<ExternalFlowProps, 'summary' | 'description'>;

interface MyCalendarItemEditModalProps extends Omit<EditedEventProps, 'editedEvent'> {
  /** Null while no event is open. */
  editedEvent: CalendarEventRecord | null;
}

/** Shows and edits an event of a connected calendar. */
export function MyCalendarItemEditModal({
  editedEvent,
  onClose,
  moveToCalendar,
  ...eventProps
}: MyCalendarItemEditModalProps) {
  // `ExternalFlow` passes this ref on to its `DiscardConfirmation`, which knows whether the form
  // is modified.
  const form = useRef<ClosableFormHandle>(null);
  // The event stays while the dialog closes.
  const [shownEvent, setShownEvent] = useState(editedEvent);
  // Setting state while rendering makes React render again at once, before the old event is
  // painted. It can't loop, because the two are equal in the next pass. A null is never copied,
  // which is what keeps the old event on screen. A new record of the same event has the same `key`
  // below, so the form keeps what was typed; another event gets a new form.
  if (editedEvent && editedEvent !== shownEvent) setShownEvent(editedEvent);
  // Used by the backdrop and the close button. The form gets the plain `onClose`, because it hands
  // it to its own `DiscardConfirmation`.
  const close = () => closeUnlessRefused(form.current, onClose);
  return (
    <BackdropCardModal frameLess isVisible={editedEvent !== null} onClose={close}>
      {shownEvent && (
        <EditedEvent
          key={`${shownEvent.calendarId}/${shownEvent.id}`}
          {...eventProps}
          ref={form}
          editedEvent={shownEvent}
          onClose={onClose}
          onCloseButtonClick={close}
          moveToCalendar={(calendarId) => closeUnlessRefused(form.current, () => moveToCalendar(calendarId))}
        />
      )}
    </BackdropCardModal>
  );
}

function EditedEvent({
  ref,
  editedEvent: event,
  onSave,
  onClose,
  onCloseButtonClick,
  onDelete,
  moveToCalendar,
  onResponseStatusChange,
  contacts,
  loading,
}: EditedEventProps & Pick<ExternalFlowProps, 'ref'> & { onCloseButtonClick: () => void }) {
  // The rule can arrive after the form has opened. It is passed on in `initialValues`, which
  // `ExternalFlow` watches for this field, and `isLoading` tells the form to wait for it.
  const { recurrence, isLoading, isUnreadable } = useSeriesRecurrence(event);
  const { description, isComplete } = useCompleteDescription(event);
  // Kept for each event under its calendar and id. Because `typed` is spread over the form's
  // props, only the typed fields replace the event's texts: after typing the title "Lunch" it is
  // `{ summary: 'Lunch' }`, and the description still comes from the event.
  const [typed, setTyped] = useKeptState<TypedTexts>(`event ${event.calendarId} ${event.id}`, {});
  // The first video entry counts. Without one this is undefined, and the form offers the
  // calendar's meeting solutions instead of a button to join.
  const meeting = event.conference?.entries.find(({ type }) => type === 'video');
  return (
    <div className="MyCalendarItemEditModal">
      <h2 id={useBackdropModalHeaderId()} className="u-visually-hidden">
        <FormattedMessage id="_.calendar.modalFlow.external" />
      </h2>
      <ExternalFlow
        ref={ref}
        mode="edit"
        autoFocus={false}
        initialValues={{
          summary: event.summary,
          description,
          attendees: event.attendees,
          calendarId: event.calendarId,
          providerRecordId: event.providerRecordId,
          isAllDay: event.isAllDay,
          startDateTime: Date.parse(event.startDateTime),
          endDateTime: Date.parse(event.endDateTime),
          location: event.location ?? '',
          recurrence,
        }}
        {...typed}
        onSummaryChange={(summary) => setTyped((current) => ({ ...current, summary }))}
        onDescriptionChange={(text) => setTyped((current) => ({ ...current, description: text }))}
        recurrenceLoading={isLoading}
        recurrenceUnreadable={isUnreadable}
        descriptionReadOnly={!isComplete}
        videoMeeting={meeting && { uri: meeting.uri, solutionName: event.conference?.solutionName ?? '' }}
        reminderMinutes={event.reminderMinutes}
        responseStatus={event.responseStatus}
        responseRequest={event.responseRequested}
        onResponseStatusChange={onResponseStatusChange}
        contacts={contacts}
        disabled={!event.editable}
        loading={loading}
        onSave={onSave}
        onClose={onClose}
      />
      <div className="MyCalendarItemEditModal__tools">
        <EventMenu
          event={event}
          disabled={!event.editable || loading}
          onDelete={onDelete}
          moveToCalendar={moveToCalendar}
        />
        <CloseButton onClick={onCloseButtonClick} />
      </div>
    </div>
  );
}

interface EventMenuProps extends Pick<EditedEventProps, 'onDelete' | 'moveToCalendar'> {
  event: CalendarEventRecord;
  disabled: boolean;
}

/**
 * The button with the dots and its menu. A single event is deleted after a confirmation here,
 * while a series goes directly to `onDelete`.
 */
function EventMenu({ event, disabled, onDelete, moveToCalendar }: EventMenuProps) {
  const { formatMessage } = useI18n();
  const { providerStates } = thirdPartyCalendarsApi.useProviders();
  const [isConfirming, setIsConfirming] = useState(false);
  const menu = useContextMenu({ enabled: false, position: 'bottom-end' });
  // Undefined if no connected account has this id. The item for moving is then left out, as it is
  // for accounts of other providers than Google.
  const account = providerStates.find(({ record }) => record.id === event.providerRecordId);
  // The event's present calendar is left out, since a move there would change nothing. Calendars
  // that can't be written to are listed, but disabled.
  const otherCalendars = account?.calendars.filter(({ id }) => id !== event.calendarId) ?? [];
  return (
    <>
      <IconButton
        aria-label={formatMessage('_.buttons.more-options')}
        aria-expanded={menu.isOpen}
        isOn={menu.isOpen}
        disabled={disabled}
        onClickNative={menu.open}
      >
        <Ellipsis aria-hidden />
      </IconButton>
      {menu.renderMenu(
        <>
          {account?.record.provider === 'google' && (
            <DropdownMenu.SubMenu id="calendars" label={formatMessage('_.calendar.moveToCalendar')}>
              {otherCalendars.map((calendar) => (
                <DropdownMenu.Item
                  key={calendar.id}
                  icon={<CalendarDot color={calendar.color} />}
                  disabled={!isCalendarWritable(calendar)}
                  onClick={() => {
                    menu.close();
                    moveToCalendar(calendar.id);
                  }}
                >
                  <bdi data-private="lipsum">{calendar.summary}</bdi>
                </DropdownMenu.Item>
              ))}
            </DropdownMenu.SubMenu>
          )}
          <DropdownMenu.Item
            className="MyCalendarItemEditModal__delete"
            onClick={() => {
              menu.close();
              // The owner asks about the scope of a deletion in a series, and that question can
              // also be cancelled. A confirmation here would make the user answer twice.
              if (event.isRecurrent) onDelete();
              else setIsConfirming(true);
            }}
          >
            <FormattedMessage id="_.calendar.deleteEvent" />
          </DropdownMenu.Item>
        </>,
      )}
      <ConfirmModal
        isVisible={isConfirming}
        headerElement={<FormattedMessage id="_.calendar.confirmDelete.title" />}
        mainElement={<FormattedMessage id="_.calendar.confirmDelete.content" />}
        declineElement={<FormattedMessage id="_.buttons.cancel" />}
        acceptElement={<FormattedMessage id="_.buttons.yes" />}
        onDecline={() => setIsConfirming(false)}
        onAccept={() => {
          // `onDelete` gives no result to wait for, so the question is closed first and doesn't
          // show how the deletion goes.
          setIsConfirming(false);
          onDelete();
        }}
      />
    </>
  );
}
