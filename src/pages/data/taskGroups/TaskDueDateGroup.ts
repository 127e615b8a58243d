import { addDays } from 'date-fns';
import { getNextMidnightTimestamp, setDateToDefaultTaskHour } from '../tasks/localDates';

/** Declared in display order. The lower-cased values are used in message IDs. */
export enum TaskDueDateGroup {
  /** Includes overdue tasks. */
  TODAY = 'TODAY',
  TOMORROW = 'TOMORROW',
  UPCOMING = 'UPCOMING',
  /** Tasks without a due date. */
  SOMEDAY = 'SOMEDAY',
}

/** A task that is added to the Upcoming group is due this many days from now. */
const TASK_DUE_DATE_GROUP_UPCOMING_IN_DAYS = 2;

interface Bounds {
  dueDate: number | null | undefined;
  /** The end of today. */
  todayMidnight: number;
  /** The end of tomorrow. */
  tomorrowMidnight: number;
}

export function getTaskDueDateGroup({ dueDate, todayMidnight, tomorrowMidnight }: Bounds): TaskDueDateGroup {
  if (!dueDate) return TaskDueDateGroup.SOMEDAY;
  if (dueDate < todayMidnight) return TaskDueDateGroup.TODAY;
  return dueDate < tomorrowMidnight ? TaskDueDateGroup.TOMORROW : TaskDueDateGroup.UPCOMING;
}

/** Returns the boundaries between the Today, Tomorrow and Upcoming groups. */
export function getDueDateGroupBounds(now: number): Omit<Bounds, 'dueDate'> {
  const todayMidnight = getNextMidnightTimestamp(now);
  return { todayMidnight, tomorrowMidnight: getNextMidnightTimestamp(todayMidnight) };
}

/** Returns the due date for a task that is added to the group. */
export function createDueDateForNewTask(dueDateGroup: TaskDueDateGroup, now = Date.now()): number | null {
  switch (dueDateGroup) {
    case TaskDueDateGroup.TODAY:
      return now;
    case TaskDueDateGroup.TOMORROW:
      return setDateToDefaultTaskHour(addDays(now, 1).getTime());
    case TaskDueDateGroup.UPCOMING:
      return setDateToDefaultTaskHour(addDays(now, TASK_DUE_DATE_GROUP_UPCOMING_IN_DAYS).getTime());
    case TaskDueDateGroup.SOMEDAY:
      return null;
    default:
      throw new Error(
        `createDueDateForNewTask(): Unsupported due date group passed into 'createDueDateForNewTask': ${dueDateGroup}`,
      );
  }
}
