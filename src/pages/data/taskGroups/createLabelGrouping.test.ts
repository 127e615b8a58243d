/*
 * Checks through `createTaskGroups` how label grouping places tasks whose label IDs no longer lead
 * to a live label, and that clearing completed tasks still covers them.
 */
import { expect, test } from 'vitest';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { CategoryRecord } from '../../../model/records/CategoryRecord';
import { LabelRecord } from '../../../model/records/LabelRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { clearCompletedTasks } from '../tasks/clearCompletedTasks';
import { createTaskGroups } from './createAnyTaskGroupsGrouper';
import { EMPTY_TAGS_FAKE_ID } from './createLabelGrouping';
import { TaskGroupsFilter } from './TaskGroupsFilter';
import { TaskGroupsType } from './TaskGroupsType';

const byId = <Item extends { id: string }>(...items: Item[]) => new Map(items.map((item) => [item.id, item]));

/**
 * The tasks are checked so that `clearCompletedTasks` has something to clear, and their positions
 * differ so that the order within a group is fixed.
 */
const createTask = (id: string, position: string, labels: string[]) =>
  TaskRecord.create({ id, position, labels, categoryId: 'home', status: TaskStatus.CHECKED });

test('a task whose labels were all deleted counts as unlabelled and can be cleared', () => {
  const view = {
    groupsType: TaskGroupsType.ALL_TASKS,
    groupsFilter: TaskGroupsFilter.LABEL,
    store: {
      clientSyncCounter: 1,
      category: byId(CategoryRecord.create({ id: 'home', name: 'Home' })),
      label: byId(
        LabelRecord.create({ id: 'live', name: 'live' }),
        LabelRecord.create({ id: 'deleted', name: 'deleted', isDeleted: true }),
      ),
      task: byId(
        createTask('a', '8001', ['deleted', 'live']),
        createTask('b', '8002', ['deleted']),
        createTask('c', '8003', ['not in the store']),
      ),
    },
  };
  const groups = createTaskGroups(view).groups.map(([{ cid }, tasks]) => [cid, tasks.map(({ id }) => id)]);
  // Task `a` appears under its live label only, not among the unlabelled tasks as well. `b` refers
  // to a deleted label and `c` to an ID without a record, and both count as unlabelled. The
  // deleted label gets no group.
  expect(groups).toEqual([
    ['live', ['a']],
    [EMPTY_TAGS_FAKE_ID, ['b', 'c']],
  ]);
  expect(clearCompletedTasks(view)?.task).toHaveLength(3);
});
