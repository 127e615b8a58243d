import { addHours, startOfHour } from 'date-fns';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';

/** Without a reminder a task of the new-task window is still due: at the next whole hour. */
export function createNoReminder(now: number) {
  const dueDate = startOfHour(addHours(now, 1)).getTime();
  return { dueDate, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
}
