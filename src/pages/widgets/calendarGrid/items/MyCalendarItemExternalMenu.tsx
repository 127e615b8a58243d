/*
 * Lists what a user can do with an event from its context menu. Each group has its own condition:
 * answers need a requested response, joining needs a video address, and deleting needs an editable
 * event. These are the conditions that `hasEventMenu` combines, so change both together, or a tile
 * could open an empty menu. The component changes nothing itself and hands answers and deletion to
 * its owner.
 */
import { Check, CircleHelp, Trash2, Video, X } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { DropdownMenu } from '../../../kit/menus/dropdown/DropdownMenu';
import { openWebUrl } from '../../../kit/utils/openWebUrl';
import { getJoinUrl } from './eventMenu';
import './MyCalendarItemExternalMenu.css';

const { ACCEPTED, DECLINED, TENTATIVE } = CalendarEventAttendeeStatus;

/**
 * The order here is the order in the menu. `as const` keeps each text a literal message key and
 * each row a tuple.
 */
const ANSWERS = [
  [ACCEPTED, '_.buttons.yes', Check],
  [DECLINED, '_.buttons.no', X],
  [TENTATIVE, '_.buttons.maybe', CircleHelp],
] as const;

interface MyCalendarItemExternalMenuProps {
  item: ExternalCalendarItem;
  hideMenu: () => void;
  /** The owner asks for confirmation, or which events of a series to delete. */
  onDelete: () => void;
  /**
   * Called only when the answer differs from the current one; choosing the selected answer just
   * closes the menu.
   */
  onResponseStatusChange: (status: CalendarEventAttendeeStatus) => void;
}

/** The context menu of an event: answering an invitation, joining the meeting and deleting. */
export function MyCalendarItemExternalMenu({
  item: { entity: event },
  hideMenu,
  onDelete,
  onResponseStatusChange,
}: MyCalendarItemExternalMenuProps) {
  const { formatMessage } = useI18n();
  const joinUrl = getJoinUrl(event);
  // Wraps an action so that the menu is hidden first, before a confirmation or another window can
  // appear.
  const close = (action: () => void) => () => {
    hideMenu();
    action();
  };
  return (
    <>
      {event.responseRequested && (
        <>
          <div className="MyCalendarItemExternalMenu__heading">
            {formatMessage('_.calendar.modalFlow.going')}
          </div>
          {ANSWERS.map(([status, text, Icon]) => (
            <DropdownMenu.Item
              key={text}
              icon={<Icon aria-hidden />}
              selected={status === event.responseStatus}
              onClick={close(() => status !== event.responseStatus && onResponseStatusChange(status))}
            >
              {formatMessage(text)}
            </DropdownMenu.Item>
          ))}
        </>
      )}
      {joinUrl && (
        <DropdownMenu.Item icon={<Video aria-hidden />} onClick={close(() => openWebUrl(joinUrl))}>
          {formatMessage('_.calendar.join')}
        </DropdownMenu.Item>
      )}
      {event.editable && (
        <DropdownMenu.Item icon={<Trash2 aria-hidden />} onClick={close(onDelete)}>
          {formatMessage('_.buttons.delete')}
        </DropdownMenu.Item>
      )}
    </>
  );
}
