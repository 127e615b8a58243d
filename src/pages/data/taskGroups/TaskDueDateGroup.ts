import { addDays } from 'date-fns';
import { getNextMidnightTimestamp, setDateToDefaultTaskHour } from '../tasks/localDates';

/** In the order of their groups. In lower case they are part of message ids. */
export enum TaskDueDateGroup {
  /** Overdue tasks too. */
  TODAY = 'TODAY',
  TOMORROW = 'TOMORROW',
  UPCOMING = 'UPCOMING',
  /** Without a due date. */
  SOMEDAY = 'SOMEDAY',
}

/** How far ahead a task is put that is to be done some time soon. */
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

/** The two ends that tell the groups apart. */
export function getDueDateGroupBounds(now: number): Omit<Bounds, 'dueDate'> {
  const todayMidnight = getNextMidnightTimestamp(now);
  return { todayMidnight, tomorrowMidnight: getNextMidnightTimestamp(todayMidnight) };
}

/** When a task is due that is added to the group. */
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
