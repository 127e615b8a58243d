/*
 * Formats a task's due date relative to `now` and marks it as overdue, due today or repeating. The
 * overdue state is also given as visually hidden text outside the `time` element, so that it does
 * not depend on styling alone.
 */
import { isSameDay } from 'date-fns';
import { Bell, Repeat } from 'lucide-react';
import { useI18n } from '../../../i18n/useI18n';
import { isOneTimeReminder, isRepeatReminder, type TaskReminder } from '../../data/reminders/TaskReminder';
import { classNames } from '../../kit/utils/classNames';
import { getDateFormatForDueGroup } from './getDateFormatForDueGroup';
import './TaskItemIndicatorsReminder.css';

interface TaskItemIndicatorsReminderProps {
  reminder: TaskReminder;
  now: number;
  theme?: 'default' | 'card' | undefined;
}

/** Shows when the task is due. Renders nothing for a reminder without a due date. */
export function TaskItemIndicatorsReminder({
  reminder,
  now,
  theme = 'default',
}: TaskItemIndicatorsReminderProps) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  const { dueDate } = reminder;
  const isRepeating = isRepeatReminder(reminder, now);
  // A due date alone is not enough: the reminder must also be repeating or one-time. The check for
  // a missing date comes before the date is compared or formatted.
  if (!dueDate || !(isRepeating || isOneTimeReminder(reminder))) return null;
  // The comparison is strict, so a task due exactly now is not overdue yet.
  const isLate = dueDate < now;
  // Only cards highlight today, and overdue wins. At noon, a task due at 9:00 is late, and one due
  // at 23:59 is today.
  const isToday = theme === 'card' && !isLate && isSameDay(dueDate, now);
  return (
    <span
      className={classNames(
        'TaskItemIndicatorsReminder',
        isLate && 'TaskItemIndicatorsReminder--isLate',
        isToday && 'TaskItemIndicatorsReminder--isToday',
      )}
    >
      {theme === 'card' && <Bell className="u-small-icon" aria-hidden />}
      {isLate && <span className="u-visually-hidden">{formatMessage('_.tasks.dueDate.overdue.one')}</span>}
      <time dateTime={new Date(dueDate).toISOString()}>
        {formatDateAs(dueDate, getDateFormatForDueGroup(momentParams, dueDate, now))}
      </time>
      {isRepeating && (
        <Repeat className="u-small-icon" role="img" aria-label={formatMessage('_.reminders.recurrent')} />
      )}
    </span>
  );
}
