/*
 * Builds the records of new tasks and sub-tasks, and throws on input that breaks a rule.
 * `createTask` resolves the list, checks id, title and note, and returns the record together with
 * the updates that hold it. `createSubTask` needs only the tasks, takes the list from the parent
 * and returns the bare record. Neither writes to the store, so the result of one call must be
 * applied before the next call can see its id or position.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { isBlankString } from '../../../base/isBlankString';
import type { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getDefaultCategory } from '../categories/getDefaultCategory';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { getNewTaskPosition } from './getNewTaskPosition';
import { isTaskFieldValid } from './isTaskFieldValid';
import { isSubTask } from './taskPredicates';

type Tasks = ReadonlyMap<string, TaskRecord>;
type Store = Pick<SyncStoreSnapshot, 'task' | 'category'>;

export interface NewTask {
  /**
   * Trimmed before it is checked, so outer spaces don't count towards the length limit and a title
   * of spaces alone is rejected.
   */
  readonly title: string;
  readonly id?: string | undefined;
  /** Defaults to the user's default list. */
  readonly categoryId?: string | null | undefined;
  /** Defaults to a position before the list's other tasks. */
  readonly position?: string | null | undefined;
  /**
   * 0, the default, and null are kept as they are. With a `now` of 1000, a due date of 400 becomes
   * 1000 and one of 1500 stays.
   */
  readonly dueDate?: number | null | undefined;
  readonly alert?: TaskAlertRecord | null | undefined;
  readonly repeatingMethod?: TaskRepeatingMethod | undefined;
  readonly labels?: readonly string[] | null | undefined;
  readonly note?: string | undefined;
}

interface NewTaskOptions extends NewTask {
  readonly store: Store;
  /** A due date in the past is moved up to this time. */
  readonly now?: number;
  readonly creationDate?: number;
}

export interface NewSubTask {
  readonly title: string;
  readonly id?: string | undefined;
  readonly parentGlobalTaskId: string;
  readonly position?: string | null | undefined;
}

interface NewSubTaskOptions extends NewSubTask {
  readonly tasks: Tasks;
  /** The last known copy of the parent, if that may have left the store. */
  readonly parent?: TaskRecord | undefined;
  /**
   * Becomes the creation date, unlike in `createTask`, where `now` only limits the due date.
   */
  readonly now?: number;
}

export function createTask({
  store,
  now = Date.now(),
  creationDate = Date.now(),
  id = createGlobalModelId(),
  note = '',
  dueDate = 0,
  ...fields
}: NewTaskOptions): { task: TaskRecord; updates: SyncUpdates } {
  const title = fields.title.trim();
  const { id: categoryId } = findCategory(store, fields.categoryId);
  if (isBlankString(id)) throw new Error('createTask(): Cannot create task without an id');
  assertIdFree('createTask', id, store.task);
  assertFieldValid('createTask', 'title', title);
  assertFieldValid('createTask', 'note', note);

  // The values after the spread win, so the trimmed title and the id of the list that was found
  // replace what the caller passed.
  const task = TaskRecord.create({
    ...fields,
    id,
    title,
    note,
    categoryId,
    position: fields.position ?? getNewTaskPosition({ store, groupsCategoryIdFilter: categoryId }),
    dueDate: dueDate ? Math.max(dueDate, now) : dueDate,
    creationDate,
    dirty: 1,
  });
  return { task, updates: { task: [task] } };
}

/** Throws if the title is invalid, or if the parent doesn't exist or is itself a sub-task. */
export function createSubTask({
  tasks,
  now = Date.now(),
  id = createGlobalModelId(),
  parentGlobalTaskId,
  parent = tasks.get(parentGlobalTaskId),
  position = null,
  ...fields
}: NewSubTaskOptions): TaskRecord {
  const title = fields.title.trim();
  if (isBlankString(id)) throw new Error('createSubTask(): Cannot create a sub task without an id');
  assertIdFree('createSubTask', id, tasks);
  assertFieldValid('createSubTask', 'title', title);
  if (!parent) {
    throw new Error(`createSubTask(): parentGlobalTaskId of "${parentGlobalTaskId}" doesn't exist`);
  }
  // Keeps the tree at two levels: a task and its sub-tasks.
  if (isSubTask(parent)) {
    throw new Error(
      `createSubTask(): parentTask's "${parentGlobalTaskId}", is a sub-task. Sub-tasks can only have non sun-tasks as parent`,
    );
  }
  const { categoryId } = parent;
  return TaskRecord.create({
    id,
    title,
    categoryId,
    parentGlobalTaskId,
    position,
    creationDate: now,
    dirty: 1,
  });
}

/**
 * Only a missing or empty id selects the default list. An id that is given but unknown throws, so
 * a task can't silently land in another list.
 */
function findCategory({ category: categories }: Store, id: string | null | undefined): CategoryRecord {
  const category = id ? categories.get(id) : getDefaultCategory(categories);
  if (category) return category;
  throw new Error(
    id
      ? `createTask(): categoryId of "${id}" isn't found in store`
      : `createTask(): It seems there is no single category which is defaultable (not grocery) in store size of ${categories.size}`,
  );
}

/**
 * The tasks are keyed by id, so a second task with the same id would take the place of the first.
 */
function assertIdFree(caller: string, id: string, tasks: Tasks): void {
  if (tasks.has(id)) throw new Error(`${caller}(): Task's id of "${id}" is already exist`);
}

function assertFieldValid(caller: string, name: 'title' | 'note', value: string): void {
  if (isTaskFieldValid(name, value)) return;
  throw new Error(`${caller}(): ${name} of length ${value.length} is invalid`);
}
