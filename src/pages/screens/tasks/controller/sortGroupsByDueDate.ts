import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { createTaskGroups, type TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import type { TaskGroupsStore } from '../../../data/taskGroups/TaskGroupsStore';
import { healTasksGroupPositions } from '../../../data/taskGroups/taskGroupPositions';

/** Tasks of the same time keep their order. */
const compareDueDates = (a: TaskRecord, b: TaskRecord) => (a.dueDate ?? 0) - (b.dueDate ?? 0);

/** The tasks that need another position for each of the view's due-date groups to run from early to late. */
export function sortGroupsByDueDate(view: TaskGroupsView, store: TaskGroupsStore, now: number): TaskRecord[] {
  const { clientSyncCounter } = store;
  const { groups } = createTaskGroups({ ...view, groupsFilter: TaskGroupsFilter.TIME, store, now });
  return groups
    .flatMap(([, tasks]) => {
      const group = tasks.toSorted(compareDueDates);
      return healTasksGroupPositions({ group, clientSyncCounter, withoutSort: true }).group;
    })
    .filter((task) => task !== store.task.get(task.id));
}
