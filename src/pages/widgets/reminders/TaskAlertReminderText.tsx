/*
 * Turns a task's reminder into a sentence. A task without a due date gets a fixed text; for the
 * others `getMessageId` picks a message by category or repeat rule, and the component fills in the
 * formatted values. Messages that name only the day are then wrapped in a second one that adds the
 * hour. The values that describe a rule come from the day the series started, the others from the
 * due date.
 */
import type { ReactNode } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { getWeekdayOrdinalInMonth } from '../../../model/utils/localTime';
import { getTaskReminderCategory, ReminderCategoryEnum } from '../../data/reminders/getTaskReminderCategory';
import { getAlertRepeatDays, getAlertRepeatInterval } from '../../data/reminders/repeatReminder';
import {
  isOneTimeSomedayReminder,
  isRepeatReminder,
  type TaskReminder,
} from '../../data/reminders/TaskReminder';
import { isRepeatingMethod } from '../../data/tasks/taskPredicates';
import { TaskAlertRepeatDays } from './TaskAlertRepeatDays';

const NO_REMINDER = '_.reminders.addReminder';

/**
 * Overdue and future reminders share the message that gives the plain date. The `Record` type
 * makes a new category a type error until it has a message here.
 */
const ONE_TIME_MESSAGES: Record<ReminderCategoryEnum, MessageId> = {
  [ReminderCategoryEnum.NO_REMINDER]: NO_REMINDER,
  [ReminderCategoryEnum.OVERDUE]: 'TaskAlertReminderText.reminder.other',
  [ReminderCategoryEnum.LATER_TODAY]: 'TaskAlertReminderText.reminder.laterToday',
  [ReminderCategoryEnum.THIS_EVENING]: 'TaskAlertReminderText.reminder.thisEvening',
  [ReminderCategoryEnum.TOMORROW]: 'TaskAlertReminderText.reminder.tomorrow',
  [ReminderCategoryEnum.THIS_WEEK]: 'TaskAlertReminderText.reminder.thisWeek',
  [ReminderCategoryEnum.NEXT_WEEK]: 'TaskAlertReminderText.reminder.nextWeek',
  [ReminderCategoryEnum.FUTURE]: 'TaskAlertReminderText.reminder.other',
};

interface TaskAlertReminderTextProps {
  task: TaskReminder;
  now: number;
  isoWeekStartDay: IsoWeekday;
}

/**
 * Returns the middle part of a message id, or null for a method without a rule text. A monthly
 * rule without a month type counts as "on date".
 */
function getRuleName({ repeatingMethod, alert }: TaskReminder) {
  switch (repeatingMethod) {
    case TaskRepeatingMethod.TASK_REPEAT_DAY:
      return 'daily';
    case TaskRepeatingMethod.TASK_REPEAT_WEEK:
      return 'weekly';
    case TaskRepeatingMethod.TASK_REPEAT_MONTH:
      return alert?.repeatMonthType === TaskAlertRepeatMonthType.ON_DAY ? 'monthly.onDay' : 'monthly.onDate';
    case TaskRepeatingMethod.TASK_REPEAT_YEAR:
      return 'yearly';
    default:
      return null;
  }
}

/**
 * The order matters: an end date that has passed hides the reminder before its kind is looked at,
 * and a repeating task never reaches the one-time categories. A weekly rule with interval 2 gives
 * `TaskAlertReminderText.recurrence.weekly.plural`; with interval 1 the suffix is dropped.
 */
function getMessageId({ task, now, isoWeekStartDay }: TaskAlertReminderTextProps): MessageId {
  const { alert, dueDate, repeatingMethod } = task;
  const hasEnd = alert && alert.repeatEndType !== TaskAlertRepeatEndType.REPEAT_END_NEVER;
  // An end type without an end date, such as a number of occurrences, passes this check and is
  // left to `isRepeatReminder` below.
  if (hasEnd && alert.repeatEndsOn && alert.repeatEndsOn <= now) return NO_REMINDER;
  if (!isRepeatingMethod(repeatingMethod)) {
    return ONE_TIME_MESSAGES[getTaskReminderCategory(dueDate, isoWeekStartDay, now)];
  }
  const rule = isRepeatReminder(task, now) && getRuleName(task);
  if (!rule) return NO_REMINDER;
  return `TaskAlertReminderText.recurrence.${rule}${getAlertRepeatInterval(task) === 1 ? '' : '.plural'}`;
}

/** These messages name only the day. */
const HAS_NO_HOUR = /reminder\.nextWeek|recurrence\.(?:weekly|monthly|yearly)/;

/** Describes a task's reminder, for example "Tomorrow, 5pm" or "Every 2 weeks on Monday, 5pm". */
export function TaskAlertReminderText(props: TaskAlertReminderTextProps): ReactNode {
  const { task, isoWeekStartDay } = props;
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // A missing or zero due date ends the function below, before any date is formatted. Even a task
  // with a repeat rule is then not described by that rule.
  const { dueDate } = task;
  if (!dueDate) return formatMessage(isOneTimeSomedayReminder(task) ? '_.reminders.someday' : NO_REMINDER);

  // In a shorter month, a series on the 31st or on the fifth Friday is due on an earlier day than its rule says.
  const ruleDay = task.alert?.repeatStartsOn || dueDate;
  // The ordinal becomes part of a message id, hence the cast to the five possible values. A fifth
  // weekday uses the `-1` message: a series started on Friday, 29 January 2027 reads "last Friday"
  // in every month.
  const weekNumber = getWeekdayOrdinalInMonth(ruleDay) as 1 | 2 | 3 | 4 | 5;
  const id = getMessageId(props);
  // 17:00 is shown as "5pm" and 17:30 as "5:30PM".
  const isRounded = new Date(dueDate).getMinutes() === 0;
  const hourIfRounded = formatDateAs(dueDate, isRounded ? momentParams.hour : momentParams.time);
  // All values are passed whichever message was chosen, so a translation can use any of them.
  // `day` and `weekday` follow the rule, while `date` and `weekdayShort` follow the actual due
  // date.
  const text = formatMessage(id, {
    time: formatDateAs(dueDate, momentParams.time),
    hourIfRounded,
    date: formatDateAs(dueDate, momentParams.date),
    day: formatDateAs(ruleDay, momentParams.day),
    weekday: formatDateAs(ruleDay, momentParams.weekday),
    weekdayShort: formatDateAs(dueDate, momentParams.weekdayShort),
    weekNumberFormatted: formatMessage(
      `TaskAlertReminderText.recurrence.monthly.onDay.weekNumber.${weekNumber === 5 ? -1 : weekNumber}`,
      { weekNumber },
    ),
    interval: getAlertRepeatInterval(task),
    isoWeekdays: <TaskAlertRepeatDays value={getAlertRepeatDays(task)} isoWeekStartDay={isoWeekStartDay} />,
  });
  // The finished text takes the place of the date in the second message: "Once a month on the
  // 16th" becomes "Once a month on the 16th, 5pm". Daily rules aren't matched, as their own
  // message already contains the time. A new message without an hour has to be added to the
  // pattern.
  return HAS_NO_HOUR.test(id)
    ? formatMessage('TaskAlertReminderText.reminder.other', { date: text, hourIfRounded })
    : text;
}
