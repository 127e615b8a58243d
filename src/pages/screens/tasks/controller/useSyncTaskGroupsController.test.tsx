/*
 * Runs the task view controller against a store made by a test wrapper and checks how the batch
 * selection, the shown groups and the stored tasks influence each other. The helper "select"
 * renders the hook over three tasks, enters batch mode and selects two of them. Each test then
 * changes something through the controller, the filter or the store, and reads the outcome from
 * the hook's latest result and from the store. The changes run inside act, so React has rendered
 * again before the expectations read the result. The last test builds its own store, because it
 * needs tasks whose positions collide.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { TaskRepeatingMethod } from '../../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { TaskRecord } from '../../../../model/records/TaskRecord';
import type { ReadonlyTaskFilterState } from '../../../data/filters/FilterState';
import type { TaskGroupsView } from '../../../data/taskGroups/createAnyTaskGroupsGrouper';
import { TaskGroupsFilter } from '../../../data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { updateTaskStatus } from '../../../data/tasks/updateTaskStatus';
import { useSyncTaskGroupsController } from './useSyncTaskGroupsController';

// Unmounts the rendered hook, so that it doesn't react to changes after its test has ended.
afterEach(cleanup);

type Controller = ReturnType<typeof useSyncTaskGroupsController>;

/**
 * With isFilterActive false, the groups are returned as the grouper made them and the payload
 * isn't applied. The tests that switch a filter on spread this object and replace just what they
 * need.
 */
const UNFILTERED: ReadonlyTaskFilterState = {
  payload: { dueDate: null, categories: new Set(), labels: new Set(), done: [] },
  meta: { isFilterActive: false, unlabeledParamValueName: 'unlabeled' },
};
/**
 * "satisfies" checks the entries but keeps their literal keys, so that keyof typeof VIEWS accepts
 * just these four names.
 */
const VIEWS = {
  all: { groupsType: TaskGroupsType.ALL_TASKS },
  week: { groupsType: TaskGroupsType.NEXT_SEVEN_DAYS },
  list: { groupsType: TaskGroupsType.CATEGORY, groupsCategoryIdFilter: 'house' },
  label: { groupsType: TaskGroupsType.LABEL, groupsLabelIdFilter: 'calls' },
} satisfies Record<string, Partial<TaskGroupsView>>;

/** Renders the controller with the overdue tasks a, b and c, and selects a and b. */
async function select(view: keyof typeof VIEWS) {
  // The three tasks differ in nothing but ID and position, so a difference between them after an
  // action comes from the selection.
  const { wrapper, sync } = await createStoreWrapper({
    category: [{ id: 'house', isDefault: true }, { id: 'garden' }],
    label: [{ id: 'calls' }],
    task: [...'abc'].map((id) => ({ id, categoryId: 'house', position: id, dueDate: 1, labels: ['calls'] })),
  });
  const options = { ...VIEWS[view], groupsFilter: TaskGroupsFilter.TIME };
  // The filter state is the hook's only prop, so a test can change the filter with rerender while
  // the view stays the same.
  const { result, rerender } = renderHook(
    (readonlyFilterState) => useSyncTaskGroupsController({ ...options, readonlyFilterState }),
    { wrapper, initialProps: UNFILTERED },
  );
  // Toggling goes a, c, b, c: the second c removes the first, which leaves a and b. The toggles
  // work although React hasn't rendered batch mode yet, because each one is a state updater that
  // sees the result of the one before.
  act(() => {
    result.current.setIsBatch(true);
    for (const id of 'acbc') result.current.onBatchSelectToggle(id);
  });
  const getStatuses = () => [...sync.read().task.values()].map(({ status }) => status);
  return { result, rerender, sync, getStatuses };
}

const SOMEDAY = { dueDate: 0, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
const NO_LABELS = { taskLabels: [], labelsUpdates: [], mixedSelectionLabels: new Set<string>() };
/**
 * Each action gets the controller as it is after the selection was rendered, so that it works on a
 * and b and not on an empty selection.
 */
const ACTIONS = {
  'a drop on another list': ({ groups, onTaskDragEnd }: Controller) => {
    // The dragged task itself doesn't decide what moves: in batch mode the drop applies to the
    // whole selection.
    const sourceTask = groups[0]?.[1][0] as TaskRecord;
    onTaskDragEnd({ type: 'CATEGORY', categoryId: 'garden', sourceTask });
  },
  archiving: (controller: Controller) => controller.changeBatchSelectionsStatus(TaskStatus.DONE),
  'another list': (controller: Controller) => controller.changeBatchSelectionsCategory('garden'),
  'no due date': (controller: Controller) => controller.changeBatchSelectionsReminders(SOMEDAY),
  'no labels': (controller: Controller) => controller.changeBatchSelectionsLabels(NO_LABELS),
};

// An action deselects tasks only if they leave the view. Moving a and b to "garden" empties the
// selection in the view of "house", but in the view of all tasks both stay shown and selected.
// Without a due date they stay there too, but come after c, hence "cab".
test.each([
  ['all', 'archiving', 'c', ''],
  ['list', 'another list', 'c', ''],
  ['list', 'a drop on another list', 'c', ''],
  ['all', 'another list', 'abc', 'ab'],
  ['week', 'no due date', 'c', ''],
  ['all', 'no due date', 'cab', 'ab'],
  ['label', 'no labels', 'c', ''],
  ['list', 'no labels', 'abc', 'ab'],
] as const)(
  'in the view "%s", %s leaves "%s" shown and "%s" selected',
  async (view, action, shown, selected) => {
    const { result, sync } = await select(view);
    act(() => ACTIONS[action](result.current));
    const { groups, batchSelections, isBatchMode } = result.current;
    // Both selected tasks must have been written and c must be untouched, whatever the view shows
    // afterwards.
    expect([...sync.read().task.values()].map(({ dirty }) => dirty)).toEqual([1, 1, 0]);
    expect(groups.flatMap(([, tasks]) => tasks.map(({ id }) => id)).join('')).toBe(shown);
    // Batch mode ends together with the selection: once no selected task is shown, the mode is off
    // as well.
    expect([[...batchSelections].join(''), isBatchMode]).toEqual([selected, selected !== '']);
  },
);

test('a task that a filter hides is deselected', async () => {
  const { result, rerender } = await select('all');
  // No task has the label "errands", so this filter hides all three.
  const payload = { ...UNFILTERED.payload, labels: new Set(['errands']) };
  rerender({ payload, meta: { ...UNFILTERED.meta, isFilterActive: true } });
  expect(result.current.batchSelections.size).toBe(0);
  // Showing the tasks again must not bring the selection back, because the reduced selection has
  // replaced the stored one.
  rerender(UNFILTERED);
  expect(result.current.batchSelections.size).toBe(0);
});

test('completing a selection does not restore a task that was archived meanwhile', async () => {
  const { result, sync, getStatuses } = await select('all');
  // Writes to the store directly, as a change from elsewhere would. This act ends before the next
  // one starts, so a has already left the groups and the selection when the batch action runs.
  act(() =>
    updateTaskStatus('a', TaskStatus.DONE)({ read: () => sync.read(), update: (all) => sync.update(all) }),
  );
  act(() => result.current.changeBatchSelectionsStatus(TaskStatus.CHECKED));
  expect(getStatuses()).toEqual([TaskStatus.DONE, TaskStatus.CHECKED, TaskStatus.UNCHECKED]);
});

test('archiving one task during batch mode works and deselects it', async () => {
  const { result, getStatuses } = await select('all');
  act(() => result.current.onTaskStatusChange('a', TaskStatus.DONE));
  // The first status belongs to a, and the spread lists what is still selected, which must be b
  // alone.
  expect([getStatuses()[0], ...result.current.batchSelections]).toEqual([TaskStatus.DONE, 'b']);
});

test('a delayed status change does not restore a task that was archived meanwhile', async () => {
  const { result, getStatuses } = await select('all');
  // Leaving batch mode clears the selection, so the status changes below concern a single task
  // without any selection.
  act(() => result.current.setIsBatch(false));
  act(() => result.current.onTaskStatusChange('a', TaskStatus.DONE));
  // The second change finds a already archived in the store and is dropped, so the status stays
  // DONE.
  act(() => result.current.onTaskStatusChange('a', TaskStatus.CHECKED));
  expect(getStatuses()[0]).toBe(TaskStatus.DONE);
});

test('tasks that arrive one right after the other in places already taken are given places of their own', async () => {
  const { wrapper, sync, desktop } = await createStoreWrapper({
    category: [{ id: 'house', isDefault: true }],
    task: ['8000', '9000'].map((position) => ({ id: position, categoryId: 'house', position })),
  });
  const options = { ...VIEWS.all, groupsFilter: TaskGroupsFilter.TIME, readonlyFilterState: UNFILTERED };
  const { result } = renderHook(() => useSyncTaskGroupsController(options), { wrapper });
  // Both tasks arrive within one act, so the effect that writes repairs runs after the second
  // arrival and has to merge the repairs of both.
  act(() => {
    // The first repair moves its task to the position of the second task.
    for (const position of ['8000', '8800']) {
      const task = TaskRecord.create({ id: `new-${position}`, categoryId: 'house', position });
      desktop.receive({ task: [task] });
    }
  });
  const shown = result.current.groups.flatMap(([, tasks]) => tasks);
  expect(shown).toHaveLength(4);
  expect(new Set(shown.map(({ position }) => position)).size).toBe(4);
  // The groups are compared with the store, because repairs are written separately after
  // rendering. Unique positions on the screen alone wouldn't prove that they were saved.
  for (const { id, position } of shown) expect(sync.read().task.get(id)?.position).toBe(position);
});
