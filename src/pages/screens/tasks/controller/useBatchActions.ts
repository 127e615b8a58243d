/*
 * Applies one change to all selected tasks at once. Status, list and reminder changes become field
 * edits that pass through edit, while labels have their own update function. Both paths read the
 * store when the action runs and write a single set of updates, or nothing if there is no change.
 * Reminder changes first go through confirmSeriesEnd.
 */
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { updateTasksLabels } from '../../../data/labels/taskLabelUpdates';
import type { TaskReminder } from '../../../data/reminders/TaskReminder';
import { useSyncContext } from '../../../data/store/SyncContext';
import type { TaskGroups } from '../../../data/taskGroups/TaskGroup';
import { updateTasksInGroups } from '../../../data/taskGroups/updateTasksInGroups';
import { isTaskVisibleInGroup } from '../../../data/tasks/taskPredicates';
import type { FieldEdit } from '../../../data/updates/RecordEdit';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { TaskLabelsResult } from '../../../widgets/labels/TaskLabelsTooltipContent';
import type { BatchSelections } from './useBatchSelections';
import type { ConfirmSeriesEnd } from './useSeriesEndConfirmation';

interface Options {
  groups: TaskGroups;
  batch: BatchSelections;
  confirmSeriesEnd: ConfirmSeriesEnd;
}

/** The actions on all selected tasks. */
export function useBatchActions({
  groups,
  batch: { batchSelections, setIsBatch },
  confirmSeriesEnd,
}: Options) {
  const analytics = useAnalytics();
  const { read, update } = useSyncContext();
  const size = { extra_double1: batchSelections.size };

  /** Leaves out selected tasks that were archived on another device in the meantime. */
  const getSelectedIds = () => {
    // Read at call time, so the check sees the current store and not the state at the last render.
    // IDs that are no longer in the store drop out too.
    const tasks = read().task;
    return [...batchSelections].filter((id) => {
      const task = tasks.get(id);
      return task && isTaskVisibleInGroup(task);
    });
  };
  /** Returns whether any task changed. */
  const edit = (edits: readonly FieldEdit<'task'>[]): boolean => {
    // Pairs each task with each edit: two tasks and three reminder fields give six operations,
    // which are then handled in one go.
    const ops = getSelectedIds().flatMap((id) => edits.map((fieldEdit) => ({ ...fieldEdit, id })));
    const updates = updateTasksInGroups({ ops, groups, now: Date.now(), store: read() });
    if (updates) update(updates);
    return Boolean(updates);
  };
  // Sends one event with the size of the selection, then one for each selected ID.
  const trackEach = (batchEvent: string, taskEvent: string) => {
    analytics?.track(batchEvent, size);
    for (const id of batchSelections) analytics?.track(taskEvent, { extra_str1: id, extra_str3: 'batch' });
  };

  const changeBatchSelectionsStatus = useStableCallback((value: TaskStatus) => {
    // If nothing changed, batch mode stays on and no event is sent.
    if (!edit([{ key: 'status', value }])) return;
    if (value === TaskStatus.DONE) analytics?.track('batch_task_deleted', size);
    // Unchecking tasks keeps the selection, so further actions can follow.
    if (value === TaskStatus.DONE || value === TaskStatus.CHECKED) setIsBatch(false);
  });

  const changeBatchSelectionsCategory = useStableCallback((value: string) => {
    // An empty selection must stop here, before the tracking, or an event with size 0 would be
    // sent.
    if (batchSelections.size === 0) return;
    trackEach('batch_changed_list_for_task', 'changed_list_for_task_from_dialog');
    edit([{ key: 'categoryId', value }]);
  });

  const writeReminders = useStableCallback(({ dueDate, alert, repeatingMethod }: TaskReminder) => {
    if (batchSelections.size === 0) return;
    trackEach('batch_added_time_reminder', 'added_time_reminder');
    // The three fields describe one reminder and are written together, so no task ends up with a
    // new date and an old repetition.
    edit([
      { key: 'dueDate', value: dueDate },
      { key: 'alert', value: alert },
      { key: 'repeatingMethod', value: repeatingMethod },
    ]);
  });

  // A reminder without a due date counts as someday. The write is handed over as a callback, so it
  // runs only if confirmSeriesEnd calls it.
  const changeBatchSelectionsReminders = useStableCallback((reminder: TaskReminder) => {
    const cause = reminder.dueDate ? 'oneTimeReminder' : 'someday';
    void confirmSeriesEnd(cause, () => writeReminders(reminder));
  });

  const changeBatchSelectionsLabels = useStableCallback(
    ({ taskLabels, labelsUpdates, mixedSelectionLabels }: TaskLabelsResult) => {
      if (batchSelections.size === 0) return;
      const tasksIds = getSelectedIds();
      const { updates, analyticsExtras } = updateTasksLabels({
        tasksIds,
        labelsIds: taskLabels,
        labelsModelViewsUpdates: labelsUpdates,
        mixedSelectionLabels,
        store: read(),
      });
      // Events are sent only after a real change has been written, so saving the same labels again
      // leaves no trace.
      if (!updates) return;
      update(updates);
      analytics?.track('batch_tag_screen_save_tapped', size);
      for (const extras of analyticsExtras) analytics?.track('tag_screen_save_tapped', extras);
    },
  );

  return {
    changeBatchSelectionsStatus,
    changeBatchSelectionsCategory,
    changeBatchSelectionsReminders,
    changeBatchSelectionsLabels,
  };
}
