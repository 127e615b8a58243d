/*
 * Runs date detection for a task that is already in the store, then writes the cleaned title and
 * the reminder if the task is still as it was.
 */
import { captureException } from '../../../../model/utils/captureException';
import { removeReminder } from '../../../data/reminders/oneTimeReminder';
import { useSyncContext } from '../../../data/store/SyncContext';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import { changeRecord } from '../../../data/updates/changeRecord';
import { areTasksReminderEqual, createOneTimeReminder } from '../../reminders/changeReminder';
import { type AddedText, useLateDetection } from '../../smartType/dates/useLateDetection';

/** Applies a date that is detected after Enter to the task that was added. */
export function useLateDateDetection(): (task: AddedText) => void {
  const detect = useLateDetection();
  const { read, update } = useSyncContext();

  const apply = async (text: AddedText) => {
    // This copy from before the wait is the baseline for spotting later edits. An unknown ID skips
    // detection.
    const added = read().task.get(text.id);
    const result = added && (await detect(text));
    if (!result) return;
    // The store is read again because it may have changed during the await.
    const { task: tasks, clientSyncCounter } = read();
    const task = tasks.get(text.id);
    // Edits that the user has made since adding the task take precedence over the detected date.
    const isUntouched = task?.title === added.title && areTasksReminderEqual(task, added);
    if (!isUntouched || !isTaskVisibleInGroup(task)) return;
    const { found, title } = result;
    const reminder = createOneTimeReminder(found?.timestamp ?? null);
    // Works by mutating `reminder`, so it has to run before the spread below.
    if (!found) removeReminder(reminder, 0);
    const changes = { title, ...reminder };
    const changed = changeRecord('task', task, changes, clientSyncCounter);
    if (changed !== task) update({ task: [changed] });
  };
  // Callers don't wait for the result, and a failure is reported instead of thrown.
  return (task) => void apply(task).catch(captureException);
}
