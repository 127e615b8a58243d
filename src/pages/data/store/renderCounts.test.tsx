/*
 * Measures which components re-render after an edit by letting them log their own renders. A
 * thousand `Row`s and one `Reader` per hook or atom share a store and push their names to
 * `rendered`. `Writer` hands the update functions to the test, and `renderedBy` clears the log,
 * runs one edit and returns the sorted names. The edits build on each other, so the order of the
 * assertions matters.
 */
import { act, cleanup, render } from '@testing-library/react';
import { useAtomValue } from 'jotai';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { waitForPaint } from '../../kit/utils/afterPaint';
import { useSyncTaskAttachmentsCount } from '../attachments/useSyncTaskAttachmentsCount';
import { categoryState } from '../categories/categoryState';
import { useSyncCategories } from '../categories/useSyncCategories';
import { useSyncCategoriesSizes } from '../categories/useSyncCategoriesSizes';
import { useSyncCategoryName } from '../categories/useSyncCategoryName';
import { useSyncUpdateCategories } from '../categories/useSyncUpdateCategories';
import { useSyncLabels } from '../labels/useSyncLabels';
import { useSyncLabelsWithTasksCount } from '../labels/useSyncLabelsWithTasksCount';
import { useMulticolumnLayout } from '../settings/userSettingsKeys';
import { useUserSettings } from '../settings/useUserSettings';
import { useSyncTaskGroupsShortcutAllTasksCounter } from '../taskGroups/useSyncTaskGroupsShortcutAllTasksCounter';
import { taskSelectors } from '../tasks/taskSelectors';
import { useSyncAllMyTasks } from '../tasks/useSyncAllMyTasks';
import { useSyncTasksNextSevenDays } from '../tasks/useSyncTasksNextSevenDays';
import { useSyncUpdateTasks } from '../tasks/useSyncUpdateTasks';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import { cacheTaxonomy } from './cacheTaxonomy';
import { useSyncQueryModelById } from './useSyncQueryModelById';

afterEach(cleanup);

const ids = Array.from({ length: 1000 }, (_, index) => `task ${index}`);

/**
 * Each entry runs in its own `Reader` and is logged under its key, so a failed comparison names
 * the hook or atom concerned.
 */
const readers: Record<string, () => unknown> = {
  allMyTasks: useSyncAllMyTasks,
  counter: useSyncTaskGroupsShortcutAllTasksCounter,
  defaultList: () => useAtomValue(categoryState.defaultCategory),
  homeTasks: () => useAtomValue(taskSelectors.byCategoryId('home')),
  labelCounts: useSyncLabelsWithTasksCount,
  labels: useSyncLabels,
  layout: useMulticolumnLayout,
  lists: useSyncCategories,
  listSizes: useSyncCategoriesSizes,
  spaces: useSyncSpaces,
  week: () => useSyncTasksNextSevenDays({ now: 0 }),
  workTasks: () => useAtomValue(taskSelectors.byCategoryId('work')),
};

const rendered: string[] = [];

function Row({ id }: { id: string }) {
  rendered.push(id);
  // The row reads its task through both the hook and the atom. A second render for the same edit
  // would add its ID to the log twice and fail the exact comparisons below.
  const task = useSyncQueryModelById('task', id);
  const { status } = useAtomValue(cacheTaxonomy.task.byId(id)) ?? {};
  return (
    <p>
      {[
        task?.title,
        status,
        useSyncCategoryName(task?.categoryId ?? null),
        useSyncTaskAttachmentsCount(id),
      ].join()}
    </p>
  );
}

function Reader({ name, useValue }: { name: string; useValue: () => unknown }) {
  rendered.push(name);
  useValue();
  return null;
}

const useWriters = () => ({
  tasks: useSyncUpdateTasks(),
  lists: useSyncUpdateCategories(),
  ...useUserSettings(),
});
/**
 * Assigned while `Writer` renders, so it is usable only after the first render.
 */
let write: ReturnType<typeof useWriters>;

function Writer() {
  write = useWriters();
  return null;
}

test('among 1,000 rows, an edit re-renders only the components that show the changed data', async () => {
  // Tasks 0 to 997 are in `home`, tasks 998 and 999 are in `work`, and task 7 alone has a label.
  // The expected lists below depend on this split.
  const { wrapper } = await createStoreWrapper({
    category: ['home', 'work'].map((id, index) => ({ id, name: id, position: `800${index}` })),
    label: [{ id: 'red' }],
    task: ids.map((id, index) => ({
      id,
      title: id,
      categoryId: index < 998 ? 'home' : 'work',
      labels: index === 7 ? ['red'] : [],
    })),
  });
  const { container } = render(
    <>
      {ids.map((id) => (
        <Row key={id} id={id} />
      ))}
      {Object.entries(readers).map(([name, useValue]) => (
        <Reader key={name} name={name} useValue={useValue} />
      ))}
      <Writer />
    </>,
    { wrapper },
  );
  // Waits for the paint inside `act`, so that renders from the delayed counters are logged for
  // this edit and not for the next one.
  async function renderedBy(edit: () => void): Promise<string[]> {
    rendered.length = 0;
    await act(async () => {
      edit();
      // The counters follow a moment later.
      await waitForPaint();
    });
    // Returns a copy, because the next call empties `rendered` in place.
    return rendered.toSorted();
  }

  const rename = (value: string) => () => write.tasks([{ id: 'task 500', key: 'title', value }]);
  expect(await renderedBy(rename('Milk'))).toEqual(['allMyTasks', 'homeTasks', 'task 500']);
  // The rows come first and each renders one paragraph, so child 500 belongs to task 500.
  expect(container.children[500]?.textContent).toBe('Milk,UNCHECKED,home,0');
  // The title is already `Milk`, so writing it again must not re-render even the row itself.
  expect(await renderedBy(rename('Milk'))).toEqual([]);
  // Task 7 is in `home` and labelled `red`, so its status affects the label counts and list sizes
  // too, but not `workTasks`.
  expect(
    await renderedBy(() => write.tasks([{ id: 'task 7', key: 'status', value: TaskStatus.CHECKED }])),
  ).toEqual(['allMyTasks', 'counter', 'homeTasks', 'labelCounts', 'listSizes', 'task 7']);
  // Only the last two rows show this name. `workTasks` is absent because the task records
  // themselves are unchanged.
  expect(await renderedBy(() => write.lists([{ id: 'work', key: 'name', value: 'Office' }]))).toEqual([
    'lists',
    'task 998',
    'task 999',
  ]);
  // The earlier edits are still unsynced, but must not cause their components to re-render again.
  expect(await renderedBy(rename('Bread'))).toEqual(['allMyTasks', 'homeTasks', 'task 500']);
  // A setting must re-render only the readers of its own key, so this write leaves `layout` alone
  // and the next one doesn't.
  expect(await renderedBy(() => write.updateUserSettings('showWeekend', false))).toEqual([]);
  expect(await renderedBy(() => write.updateUserSettings('multicolumnLayout', 'compact'))).toEqual([
    'layout',
  ]);
});
