import type { MomentParams } from '../../../i18n/formatting/createI18nMomentParams';
import {
  getDueDateGroupBounds,
  getTaskDueDateGroup,
  TaskDueDateGroup,
} from '../../data/taskGroups/TaskDueDateGroup';
import { getMidnight } from '../../data/tasks/localDates';

/** Returns the time format for today, weekday and time for the next six days, and otherwise the date format. */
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
      return dueDate < getMidnight(now, 7) ? `${weekdayShort} ${time}` : date;
  }
}
