/*
 * Sums up a list of guests in one line, with the total first and then the answers worth naming.
 * The statuses are grouped and counted, and the counts go into translated texts that are joined in
 * the manner of the user's language. Nothing is stored, so the line follows the list that is
 * passed in.
 */
import { countBy } from 'es-toolkit';
import { useI18n } from '../../../../i18n/useI18n';
import { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import type { EventAttendee } from '../../../data/calendar/records/CalendarEventRecord';
import './GuestsSummary.css';

/** Counts the guests and their responses, as in "3 guests: 2 yes, 1 waiting". */
export function GuestsSummary({ attendees }: { attendees: readonly EventAttendee[] }) {
  const { formatMessage, formatList } = useI18n();
  const size = attendees.length;
  if (size === 0) return null;
  // A tentative guest counts as waiting, and a declined one appears only in the total. Two
  // accepted, one declined and one tentative guest give a total of 4, with 2 yes and 1 waiting. A
  // group that doesn't occur has no key in the result, hence the defaults of 0.
  const { yes: yesSize = 0, waiting: waitingSize = 0 } = countBy(attendees, ({ status }) => {
    if (status === CalendarEventAttendeeStatus.ACCEPTED) return 'yes';
    return status === CalendarEventAttendeeStatus.DECLINED ? 'no' : 'waiting';
  }) as Partial<Record<string, number>>;
  const texts = 'CalendarEventMenuAttendees';
  // A count of 0 becomes false and is filtered out. If everybody has declined, the list is empty
  // and the colon is dropped as well.
  const answers = [
    yesSize > 0 && formatMessage(`${texts}.guests-status-yes`, { yesSize }),
    waitingSize > 0 && formatMessage(`${texts}.guests-status-waiting`, { waitingSize }),
  ].filter((text) => text !== false);
  return (
    <p className="GuestsSummary">
      {formatMessage(`${texts}.guests-size${size === 1 ? '' : '.plural'}`, { size })}
      {answers.length > 0 && `: ${formatList(answers, { type: 'unit', style: 'long' })}`}
    </p>
  );
}
