/*
 * Turns a guest's response into a small labelled icon. One table holds the icon, the text and the
 * class suffix for each status, and the component only looks up the entry and renders it.
 */
import { Check, CircleHelp, X } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import './AttendeeStatus.css';

/** Guests who haven't responded have no icon. */
const STATUS_ICONS = {
  [CalendarEventAttendeeStatus.ACCEPTED]: { Icon: Check, text: '_.buttons.yes', name: 'accepted' },
  [CalendarEventAttendeeStatus.DECLINED]: { Icon: X, text: '_.buttons.no', name: 'declined' },
  [CalendarEventAttendeeStatus.TENTATIVE]: { Icon: CircleHelp, text: '_.buttons.maybe', name: 'tentative' },
  [CalendarEventAttendeeStatus.NEEDS_ACTION]: null,
} as const;

/** A guest's response to an invitation. */
export function AttendeeStatus({ status }: { status: CalendarEventAttendeeStatus }) {
  const { formatMessage } = useI18n();
  const answer = STATUS_ICONS[status];
  // This has to come before the destructuring, which would throw on the null entry of
  // NEEDS_ACTION.
  if (!answer) return null;
  const { Icon, text, name } = answer;
  // No text stands beside the icon, so the translated answer becomes its label for screen readers.
  return (
    <Icon
      className={`AttendeeStatus AttendeeStatus--${name} u-small-icon`}
      role="img"
      aria-label={formatMessage(text)}
    />
  );
}
