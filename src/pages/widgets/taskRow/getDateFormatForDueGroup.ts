import type { MomentParams } from '../../../i18n/formatting/createI18nMomentParams';
import {
  getDueDateGroupBounds,
  getTaskDueDateGroup,
  TaskDueDateGroup,
} from '../../data/taskGroups/TaskDueDateGroup';

/** Returns the time format for today, weekday and time for tomorrow, and otherwise the date format. */
export function getDateFormatForDueGroup(
  { date, time, weekdayShort }: MomentParams,
  dueDate: number,
  now: number,
): string {
  switch (getTaskDueDateGroup({ dueDate, ...getDueDateGroupBounds(now) })) {
    case TaskDueDateGroup.TODAY:
      return time;
    case TaskDueDateGroup.TOMORROW:
      return `${weekdayShort} ${time}`;
    default:
      return date;
  }
}
