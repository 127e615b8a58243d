/*
 * Mounts components that do nothing but call the page's data hooks, and times how long an edit of
 * one task takes to pass through the store and back into React. `View` hands its updater to the
 * benchmark through the module variable `updateTasks` and counts its renders in `viewRenders`, so
 * the tree must be rendered before the first measurement. The components return null, so the times
 * hold the work of the hooks and of React, without any elements to lay out.
 */
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { TaskStatus } from '../src/model/enums/TaskStatus';
import { useSyncTaskAttachmentsCount } from '../src/pages/data/attachments/useSyncTaskAttachmentsCount';
import { useSyncCategories } from '../src/pages/data/categories/useSyncCategories';
import { useSyncCategoryName } from '../src/pages/data/categories/useSyncCategoryName';
import { emptyTaskFilters } from '../src/pages/data/filters/FilterState';
import { useTasksFilterSearchParams } from '../src/pages/data/filters/useTasksFilterSearchParams';
import { useSyncLabelsWithTasksCount } from '../src/pages/data/labels/useSyncLabelsWithTasksCount';
import { useSyncQueryAll } from '../src/pages/data/store/useSyncQueryAll';
import { useSyncQueryModelById } from '../src/pages/data/store/useSyncQueryModelById';
import { createAnyTaskGroupsGrouper } from '../src/pages/data/taskGroups/createAnyTaskGroupsGrouper';
import { TaskGroupsFilter } from '../src/pages/data/taskGroups/TaskGroupsFilter';
import { TaskGroupsType } from '../src/pages/data/taskGroups/TaskGroupsType';
import { useSyncTaskGroupsShortcutAllTasksCounter } from '../src/pages/data/taskGroups/useSyncTaskGroupsShortcutAllTasksCounter';
import { useSyncTaskGroupsShortcutNextSevenDaysCounter } from '../src/pages/data/taskGroups/useSyncTaskGroupsShortcutNextSevenDaysCounter';
import { useSyncAllMyTasks } from '../src/pages/data/tasks/useSyncAllMyTasks';
import { useSyncUpdateTasks } from '../src/pages/data/tasks/useSyncUpdateTasks';
import { useSyncTaskGroups2 } from '../src/pages/screens/tasks/controller/useSyncTaskGroups2';
import { createStoreWrapper, type TestRecords } from '../test/pages/createStoreWrapper';
import type { Bench } from './Bench';
import { createCategoryItems, createTaskItems } from './createTaskItems';

const tasks = createTaskItems(20_000);
const ids = tasks.map(({ id }) => id as string);
/** The last tasks are the worst case for a linear search. */
const shownIds = ids.slice(-100);

const grouper = createAnyTaskGroupsGrouper({
  groupsType: TaskGroupsType.ALL_TASKS,
  groupsFilter: TaskGroupsFilter.TIME,
});

/**
 * Assigned while `View` renders, so it is undefined until the first `flushSync` in `measureEdits`
 * has returned.
 */
let updateTasks: ReturnType<typeof useSyncUpdateTasks>;
let viewRenders = 0;

function Sidebar() {
  useSyncCategories();
  useSyncLabelsWithTasksCount();
  useSyncTaskGroupsShortcutAllTasksCounter();
  useSyncTaskGroupsShortcutNextSevenDaysCounter();
  return null;
}

function View() {
  // The filters stay empty during the whole benchmark, so `setFilters` has nothing to do.
  const { readonlyFilterState } = useTasksFilterSearchParams({ filters: emptyTaskFilters, setFilters() {} });
  useSyncTaskGroups2({ grouper, now: 0, readonlyFilterState });
  useSyncAllMyTasks();
  useSyncQueryAll('task');
  updateTasks = useSyncUpdateTasks();
  viewRenders++;
  return null;
}

function Row({ id }: { id: string }) {
  // Hooks can't be called conditionally, so a row whose task has no category, or isn't found,
  // passes null to the name hook instead of leaving it out.
  useSyncCategoryName(useSyncQueryModelById('task', id)?.categoryId ?? null);
  useSyncTaskAttachmentsCount(id);
  return null;
}

/** Times an update until the hooks of the sidebar, the all-tasks view and 100 rows have re-rendered. */
export async function measureEdits(bench: Bench): Promise<void> {
  const label = ['label-1', 'label-2'].map((id) => ({ id, name: id }));
  const records = { category: createCategoryItems(), label, task: tasks } as TestRecords;
  const { wrapper: Wrapper } = await createStoreWrapper(records);
  const root = createRoot(document.createElement('div'));
  // Without `flushSync`, React would schedule this render for later, and `updateTasks` could still
  // be undefined when the first edit runs.
  flushSync(() =>
    root.render(
      <Wrapper>
        <Sidebar />
        <View />
        {shownIds.map((id) => (
          <Row key={id} id={id} />
        ))}
      </Wrapper>,
    ),
  );

  const id = shownIds.at(-1) as string;
  let count = 0;
  let toggles = 0;
  const measure = (name: string, createEdit: () => Parameters<typeof updateTasks>[0][number]) =>
    bench.measure(
      `page data: ${name}`,
      'under 2 ms',
      () => {
        const before = viewRenders;
        // `flushSync` makes React finish the resulting renders before it returns, which keeps them
        // inside the timed function.
        flushSync(() => updateTasks([createEdit()]));
        // An edit that reached no hook would be very fast and look like a good result, so it has
        // to fail instead.
        if (viewRenders === before) throw new Error('The edit did not reach the view');
      },
      { runs: 201, warmUps: 20 },
    );
  // Counting up makes each title differ from the one before, so no run repeats a value that the
  // task already has.
  const rename = () => ({ id, key: 'title', value: `Title ${++count}` }) as const;

  await measure('renaming one task of 20,000', rename);
  await measure('checking or unchecking one task of 20,000', () => ({
    id,
    key: 'status',
    value: ++toggles % 2 ? TaskStatus.CHECKED : TaskStatus.UNCHECKED,
  }));
  // Shares `count` with the renames. After their 221 calls (20 warm-ups and 201 runs), the first
  // position is 0x7000 - 222, or "6f22". The moves end at "6e46", still with four digits.
  await measure('moving one task of 20,000', () => ({
    id,
    key: 'position',
    value: (0x7000 - ++count).toString(16),
  }));
  // The measured task is the last one, so it isn't among these first 2,000. This update stays
  // outside `measure` and isn't timed.
  flushSync(() => updateTasks(ids.slice(0, 2000).map((id) => ({ id, key: 'note', value: 'Offline' }))));
  await measure('renaming one task while 2,000 others are unsynced', rename);
  // The caller removes the global `document` afterwards, so React has to clean up first.
  root.unmount();
}
