/*
 * Checks the behaviour that the record classes share. `create` builds a record from a partial
 * source by applying defaults, conversions and validation, and `set` then returns either the same
 * record or a changed copy. The later tests take finished records through Immer, through a
 * structured clone and into a second copy of the module, where class identity would normally be
 * lost. Most expectations distinguish identity (`toBe`) from equal content, because callers can
 * use an unchanged reference as a sign that nothing changed.
 */
import { produce } from 'immer';
import { afterEach, describe, expect, test, vi } from 'vitest';
import { DEFAULT_TABLE_VIEW_SETTINGS } from '../config/TABLE_VIEW_CONFIG';
import { BoardRecord, isBoardRecord } from './BoardRecord';
import { CardAttachmentRecord, isCardAttachmentRecord } from './CardAttachmentRecord';
import { CardChecklistItemRecord } from './CardChecklistItemRecord';
import { CardRecord } from './CardRecord';
import { CategoryRecord } from './CategoryRecord';
import { FileAttachmentRecord } from './FileAttachmentRecord';
import { GroceryBoardRecord, isGroceryBoardRecord } from './GroceryBoardRecord';
import { LabelRecord } from './LabelRecord';
import { MyDayEntryRecord } from './MyDayEntryRecord';
import { NOT_INITIALIZED_ID } from './NOT_INITIALIZED_ID';
import { TaskAlertRecord } from './TaskAlertRecord';
import { isTaskRecord, TaskRecord } from './TaskRecord';
import { UserDetailsSyncRecord } from './UserDetailsSyncRecord';

// Puts back the `console.error` that the NaN test replaces, so that later tests log normally.
afterEach(() => vi.restoreAllMocks());

test('uses defaults for missing fields, keeps null and drops unknown keys', () => {
  // `undefined` counts as missing, so `isDefault` becomes false, while the null `name` is kept.
  // `default` isn't a field of the record and is dropped.
  const source = { id: 'a', name: null as never, isDefault: undefined, default: true };
  const list = CategoryRecord.create(source);
  expect(list).toMatchObject({ id: 'a', name: null, isDefault: false, nameUpdateTime: null });
  expect(list).not.toHaveProperty('default');
});

// Each row holds the expected message and a function, so that the record is built inside `expect`
// and not while the table is evaluated. The two attachment rows also fix the order of the checks:
// with both IDs missing, `globalTaskId` is reported first. "#0da5f" fails because it has five
// digits.
test.each([
  ["CategoryRecord: `id` wasn't initialized", () => CategoryRecord.create()],
  ["BoardRecord: `id` wasn't initialized", () => new BoardRecord({ name: 'Home' })],
  ["FileAttachmentRecord: `globalTaskId` wasn't initialized", () => FileAttachmentRecord.create({})],
  ["FileAttachmentRecord: `id` wasn't initialized", () => FileAttachmentRecord.create({ globalTaskId: 'a' })],
  [
    "UserDetailsSyncRecord: `id` wasn't initialized",
    () => UserDetailsSyncRecord.create({ id: NOT_INITIALIZED_ID }),
  ],
  ['LabelRecord: "blue" isn\'t a valid Hex color', () => LabelRecord.create({ color: 'blue' })],
  ['LabelRecord: "#0da5f" isn\'t a valid Hex color', () => LabelRecord.create({ color: '#0da5f' })],
])('throws: %s', (message, create) => {
  // An `Error` argument requires the whole message to be equal, whereas a string would also match
  // a part of it.
  expect(create).toThrow(new Error(message));
});

test('accepts missing optional IDs and valid or null label colours', () => {
  // These classes allow a missing ID. For `UserDetailsSyncRecord`, omitting the ID is fine, but
  // passing `NOT_INITIALIZED_ID` explicitly throws, as the table above shows.
  expect(TaskRecord.create().id).toBe(NOT_INITIALIZED_ID);
  expect(GroceryBoardRecord.create({}).id).toBe(NOT_INITIALIZED_ID);
  expect(UserDetailsSyncRecord.create({ currentUserSpaces: null })).toMatchObject({
    id: '',
    currentUserSpaces: [],
  });
  expect(LabelRecord.create({ color: null }).color).toBeNull();
  expect(LabelRecord.create({ color: '#ABC' }).color).toBe('#ABC');
});

describe('set()', () => {
  test('returns the same record for an unchanged value and a copy for a new one', () => {
    const card = CardRecord.create({ id: 'a', name: 'Milk', creationDate: Number.NaN });
    // NaN is not equal to itself under `===`, so a strict comparison would create a needless copy
    // here.
    expect(card.set('name', 'Milk').set('creationDate', Number.NaN)).toBe(card);

    // The static form gives the same result as `card.set` and leaves `card` untouched.
    const renamed = CardRecord.setImmutable(card, 'name', 'Bread');
    expect(renamed).toBeInstanceOf(CardRecord);
    expect([card.name, renamed.name, renamed.id]).toEqual(['Milk', 'Bread', 'a']);
    // Arrays are compared by identity.
    expect(card.set('tags', [])).not.toBe(card);
  });

  test('does not validate the new value until the record is copied again', () => {
    // `set` stores the invalid ID without complaint. The error appears only at the next change,
    // which copies the record and validates all of it, even though that change concerns `name`.
    const list = CategoryRecord.create({ id: 'a' }).set('id', NOT_INITIALIZED_ID);
    expect(() => list.set('name', 'Home')).toThrow("CategoryRecord: `id` wasn't initialized");
  });
});

describe('a task', () => {
  test('removes duplicate labels and keeps their order', () => {
    expect(TaskRecord.create({ labels: ['b', 'a', 'b'] }).labels).toEqual(['b', 'a']);
    expect(TaskRecord.create({ labels: null }).labels).toEqual([]);
    const task = TaskRecord.create();
    // `setMutable` writes to the task itself, but the field's conversion still applies, so ['a',
    // 'a'] is stored as ['a'].
    TaskRecord.setMutable(task, 'labels', ['a', 'a']);
    expect(task.labels).toEqual(['a']);
  });

  test('converts a plain alert to a record, and shares the alert and labels with copies', () => {
    // Only two alert fields are given. The interval of 1 and the type 'NONE' come from the
    // defaults of `TaskAlertRecord`.
    const task = TaskRecord.create({ alert: { offset: 5, repeatDays: null } });
    expect(task.alert).toBeInstanceOf(TaskAlertRecord);
    expect(task.alert).toMatchObject({ offset: 5, repeatDays: null, repeatInterval: 1, type: 'NONE' });
    const renamed = task.set('title', 'Call');
    // Identity matters here: copying a task must not build a new alert or a new label array when
    // neither was changed.
    expect(renamed.alert).toBe(task.alert);
    expect(renamed.labels).toBe(task.labels);
  });

  test('logs an error if the due date is set to NaN', () => {
    const written = vi.spyOn(console, 'error').mockReturnValue();
    TaskRecord.create().set('dueDate', Number.NaN);
    expect(written).toHaveBeenCalledWith('(TaskRecord#set()): dueDate is NaN');
  });
});

test('distinguishes between empty, null and missing defaults', () => {
  expect(CardRecord.create({ id: 'a' })).toMatchObject({ owners: [], userReminders: [] });
  expect(CardChecklistItemRecord.create({ id: 'a' }).owners).toBeNull();
  // The default is one shared object and not a copy, so changing it in place would affect other
  // boards without settings of their own.
  expect(BoardRecord.create({ id: 'a' }).tableViewConfig).toBe(DEFAULT_TABLE_VIEW_SETTINGS);
  expect(BoardRecord.create({ id: 'a', tableViewConfig: null }).tableViewConfig).toBeNull();
  // Held in a variable because TypeScript checks for unknown keys only in object literals that are
  // passed directly.
  const ghost = { id: 'a', isGhost: true };
  expect(MyDayEntryRecord.create(ghost)).not.toHaveProperty('isGhost');
});

test('an Immer draft produces a changed record, or the same record if nothing changed', () => {
  const task = TaskRecord.create({ title: 'Call', alert: { offset: 1 } });
  // The draft is assigned the title it already has, and Immer then returns the original object.
  const unchanged = produce(task, (draft) => {
    draft.title = 'Call';
  });
  expect(unchanged).toBe(task);

  const changed = produce(task, (draft) => {
    draft.title = 'Write';
  });
  expect(changed).toBeInstanceOf(TaskRecord);
  // Immer freezes its results by default, so `set` has to work on a frozen record.
  expect(changed.set('note', 'x')).toMatchObject({ title: 'Write', alert: task.alert });
});

test('adopts the fields that another process has sent, without copying them', () => {
  const task = TaskRecord.create({ id: 'a', title: 'Call', alert: { offset: 1 }, labels: ['home'] });
  // The spread and the clone keep the fields but lose the prototypes, including that of the nested
  // alert, as happens when data is sent between processes.
  const fields = structuredClone({ ...task });
  const adopted = TaskRecord.adopt(fields);
  // `adopt` returns the very object it was given, so the caller hands that object over and should
  // not go on treating it as separate plain data.
  expect(adopted).toBe(fields);
  expect(adopted).toBeInstanceOf(TaskRecord);
  expect(adopted.alert).toBeInstanceOf(TaskAlertRecord);
  expect(adopted).toEqual(task);
  expect(adopted.set('title', 'Write')).toMatchObject({ id: 'a', title: 'Write', labels: ['home'] });
});

test('recognises records from another copy of the module, but not plain objects', async () => {
  const task = TaskRecord.create({ id: 'a' });
  // Clearing the module cache makes the import below evaluate the module again, which yields a
  // second, distinct `TaskRecord` class.
  vi.resetModules();
  const other = await import('./TaskRecord');
  expect(other.TaskRecord).not.toBe(TaskRecord);

  expect(other.isTaskRecord(task)).toBe(true);
  // The task was not built by this class, so `instanceof` can't rest on the identity of the class
  // alone.
  expect(task).toBeInstanceOf(other.TaskRecord);
  // A spread task has the right fields but not the prototype, and is rejected. Plain copies of
  // boards and attachments are accepted, as the next test shows.
  for (const value of [{ ...task }, CardRecord.create({ id: 'a' }), null, undefined, 'task']) {
    expect(isTaskRecord(value)).toBe(false);
  }
});

test('recognises plain copies of boards and attachments, ignoring the __type of their source', () => {
  // The source claims to be a task, but each record stores its own class name, so the copies below
  // are still recognised correctly.
  const source = { id: 'a', __type: 'TaskRecord' };
  const board = { ...BoardRecord.create(source) };
  const groceryBoard = { ...GroceryBoardRecord.create(source) };
  const attachment = { ...CardAttachmentRecord.create(source) };
  // Each row is one check and each column one value, so only the diagonal is true. The last column
  // shows that `undefined` gives false and doesn't throw.
  const matrix = [isBoardRecord, isGroceryBoardRecord, isCardAttachmentRecord].map((isRecord) =>
    [board, groceryBoard, attachment, undefined].map(isRecord),
  );
  expect(matrix).toEqual([
    [true, false, false, false],
    [false, true, false, false],
    [false, false, true, false],
  ]);
});
