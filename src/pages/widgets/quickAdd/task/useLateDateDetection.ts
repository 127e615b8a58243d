import { captureException } from '../../../../model/utils/captureException';
import { useSyncContext } from '../../../data/store/SyncContext';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import { changeRecord } from '../../../data/updates/changeRecord';
import { areTasksReminderEqual, createOneTimeReminder } from '../../reminders/changeReminder';
import { parseWitQuery } from '../../smartType/dates/parseWitQuery';
import { removeQuerySlice } from '../../smartType/dates/querySlice';
import { useWitOptions } from '../../smartType/dates/useWitOptions';
import { getWitQuery } from '../../smartType/dates/witQuery';

const MAX_DELAY_MS = 200;

interface AddedTask {
  readonly id: string;
  /** The full text as it was typed, including any date. */
  readonly text: string;
  readonly ignoredQuery: string | null;
}

/**
 * Detects the date of a task that was added before detection had finished, and applies it afterwards, so that
 * the result doesn't depend on typing speed. The response may arrive after the bar has closed.
 */
export function useLateDateDetection(): (task: AddedTask) => void {
  const options = useWitOptions();
  const { read, update } = useSyncContext();

  const detect = async ({ id, text, ignoredQuery }: AddedTask) => {
    const added = read().task.get(id);
    const query = getWitQuery(text);
    if (!options || !added || !query) return;
    // Starting the language worker and the request would delay the frame that shows the new task.
    await new Promise((resolve) => requestIdleCallback(resolve, { timeout: MAX_DELAY_MS }));
    const found = await parseWitQuery({ ...options, query });
    if (!found || found.querySlice === ignoredQuery) return;

    const { task: tasks, clientSyncCounter } = read();
    const task = tasks.get(id);
    const title = removeQuerySlice(text, found);
    // Edits that the user has made since adding the task take precedence over the detected date.
    const isUntouched = task?.title === added.title && areTasksReminderEqual(task, added);
    if (!title || !isUntouched || !isTaskVisibleInGroup(task)) return;
    const changes = { title, ...createOneTimeReminder(found.timestamp) };
    const changed = changeRecord('task', task, changes, clientSyncCounter);
    if (changed !== task) update({ task: [changed] });
  };
  return (task) => void detect(task).catch(captureException);
}
