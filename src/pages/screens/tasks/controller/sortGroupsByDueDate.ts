import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { createTaskGroups, type TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import type { TaskGroupsStore } from '../../../data/taskGroups/TaskGroupsStore';
import { healTasksGroupPositions } from '../../../data/taskGroups/taskGroupPositions';

/** The sort is stable, so tasks with the same due date keep their order. */
const compareDueDates = (a: TaskRecord, b: TaskRecord) => (a.dueDate ?? 0) - (b.dueDate ?? 0);

/** Returns the tasks whose positions must change so that each due-date group is in chronological order. */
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
