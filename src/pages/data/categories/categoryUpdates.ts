/*
 * Computes changes to lists without writing them: the functions take records and return the new or
 * changed ones for the caller to store. In a batch, the list edits run first, because their result
 * decides which tasks are moved or archived. TaskChanges gathers those task edits together with
 * the My Day entries they affect.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { filterMapToValuesArray } from '../../../base/filterMapToValuesArray';
import { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { ChildIds } from '../../../model/store/SyncStore';
import { TaskChanges } from '../tasks/TaskChanges';
import { isSubTaskVisible, isTaskVisibleInGroup } from '../tasks/taskPredicates';
import { getLastPosition } from '../updates/getLastPosition';
import { assertNameValid, isCategoryNameValid } from '../updates/nameRules';
import type { RecordEdit } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';
import { updateCategory } from './updateCategory';

type Categories = ReadonlyMap<string, CategoryRecord>;

interface CategoriesUpdate {
  categories: Categories;
  tasks: ReadonlyMap<string, TaskRecord>;
  myDayEntries: ReadonlyMap<string, MyDayEntryRecord>;
  tasksMyDayEntryIds: ChildIds;
  updates: Iterable<RecordEdit<'category'>>;
  clientSyncCounter: number;
}

function isDeleted(category: CategoryRecord | undefined): boolean {
  return category?.isDeleted === 1;
}

/** Creates a list positioned after all other lists. Throws if the name is invalid. */
export function createCategory(
  categories: Iterable<CategoryRecord>,
  { name, id = createGlobalModelId() }: { name: string; id?: string },
): CategoryRecord {
  assertNameValid('createCategory', name, isCategoryNameValid);
  // Deleted lists are left out, so a deleted list at the end of the order doesn't decide where the
  // new one goes.
  const position = getLastPosition([...categories].filter((category) => !isDeleted(category)));
  return CategoryRecord.create({ id, name, position, dirty: 1 });
}

/** Applies edits to lists. Deleting a list also archives its tasks. */
export function updateCategories({
  categories: records,
  tasks,
  myDayEntries: myDayEntry,
  tasksMyDayEntryIds,
  updates,
  clientSyncCounter,
}: CategoriesUpdate): {
  categories: Map<string, CategoryRecord>;
  tasks: Map<string, TaskRecord>;
  myDayEntry: Map<string, MyDayEntryRecord>;
} {
  const rules = {
    caller: 'updateCategories',
    noun: 'category',
    update: updateCategory,
    isFrozen: isDeleted,
    isNameValid: isCategoryNameValid,
  };
  // Holds just the lists that this batch changed, not all lists. The lookups below depend on that.
  const categories = updateRecords(rules, { records, updates, clientSyncCounter });
  const changes = new TaskChanges({ task: tasks, myDayEntry, tasksMyDayEntryIds, clientSyncCounter });
  // A task in a list that this batch left alone finds no record here, and undefined counts as not
  // deleted.
  const isInDeletedList = ({ categoryId }: TaskRecord) => isDeleted(categories.get(categoryId));
  // The scan of all tasks is skipped unless the batch deleted a list; a rename or a new position
  // doesn't affect tasks.
  for (const task of [...categories.values()].some(isDeleted) ? tasks.values() : []) {
    if (!isInDeletedList(task) || !(isTaskVisibleInGroup(task) || isSubTaskVisible(task))) continue;
    // A sub-task keeps the old list's ID when its parent is moved, so move it instead of archiving it.
    const parent = tasks.get(task.parentGlobalTaskId ?? '');
    // For example, a parent was moved from list A to B and its sub-task still has A. Deleting A
    // then gives the sub-task B. If the same batch deletes B as well, the sub-task is archived.
    if (parent && isTaskVisibleInGroup(parent) && !isInDeletedList(parent)) {
      changes.edit({ id: task.id, key: 'categoryId', value: parent.categoryId });
    } else {
      changes.archive(task.id);
    }
  }
  return { categories, tasks: changes.tasks, myDayEntry: changes.myDayEntries };
}

/** Makes a list the default and returns the lists that changed. Changes nothing if the list doesn't exist. */
export function updateDefaultCategory({
  categories,
  categoryId,
  clientSyncCounter,
}: {
  categories: Categories;
  categoryId: string;
  clientSyncCounter: number;
}): CategoryRecord[] {
  // Deleted lists are excluded, so choosing one returns an empty array, and their own isDefault
  // flag is never touched.
  const live = filterMapToValuesArray(categories, (category) => !isDeleted(category));
  if (!live.some(({ id }) => id === categoryId)) return [];
  // Keeps just the lists whose flag differs from the wanted one. If A is the default and B is
  // chosen, A is switched off, B is switched on and C is left out. Choosing A again returns an
  // empty array.
  return live
    .filter(({ id, isDefault }) => Boolean(isDefault) !== (id === categoryId))
    .map((model) =>
      updateCategory({ model, key: 'isDefault', value: model.id === categoryId, clientSyncCounter }),
    );
}
