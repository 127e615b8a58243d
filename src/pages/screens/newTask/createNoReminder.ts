import { addHours, startOfHour } from 'date-fns';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';

/** A task from the new-task window that has no reminder is still due at the next full hour. */
export function createNoReminder(now: number) {
  const dueDate = startOfHour(addHours(now, 1)).getTime();
  return { dueDate, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
}
