/*
 * Tests the store through its public methods: records go in through `set` and leave through
 * `delete` or `reset`, and the tests then read the indexes, the dirty IDs and the counters.
 * Besides the contents, they check which objects survive a change, since holders of a map, set or
 * record depend on that. Each test creates its own store, so no state is shared.
 */
import { expect, test } from 'vitest';
import { CardStatus } from '../enums/CardStatus';
import { TaskStatus } from '../enums/TaskStatus';
import { SyncStore } from './SyncStore';

const { UNCHECKED, CHECKED, DONE } = TaskStatus;

test("checking a task removes it from its list's index and drops the empty entry", () => {
  const store = new SyncStore();
  // No status is given, and the default one counts as unchecked.
  store.set('task', { id: 'milk', categoryId: 'home' });
  expect(store.categoriesUncheckedTaskIds.get('home')).toEqual(new Set(['milk']));

  store.set('task', { id: 'milk', categoryId: 'home', status: CHECKED });
  expect(store.categoriesUncheckedTaskIds.has('home')).toBe(false);
});

test("changing a sub-task's status replaces the index sets instead of mutating them", () => {
  const store = new SyncStore();
  const setStatus = (id: string, status: TaskStatus) =>
    store.set('task', { id, parentGlobalTaskId: 'trip', status });
  setStatus('pack', UNCHECKED);
  setStatus('book', UNCHECKED);
  // Keeps the set from before the change. It must still hold both IDs afterwards, while the store
  // returns a new set with only 'book'.
  const before = store.tasksUncheckedSubTasksIds.get('trip');

  setStatus('pack', CHECKED);

  expect(before).toEqual(new Set(['pack', 'book']));
  expect(store.tasksUncheckedSubTasksIds.get('trip')).toEqual(new Set(['book']));
  expect(store.tasksCheckedSubTasksIds.get('trip')).toEqual(new Set(['pack']));

  // `DONE` belongs to neither sub-task index, so the last checked ID goes and its entry with it.
  setStatus('pack', DONE);
  expect(store.tasksCheckedSubTasksIds.has('trip')).toBe(false);
});

test('indexes a card under its current section until it is archived or deleted', () => {
  const store = new SyncStore();
  store.set('card', { id: 'card', sectionId: 'todo' });
  store.set('card', { id: 'card', sectionId: 'doing' });
  expect([...store.sectionsCardIds]).toEqual([['doing', new Set(['card'])]]);

  store.set('card', { id: 'card', sectionId: 'doing', status: CardStatus.ARCHIVED });
  expect(store.sectionsCardIds.size).toBe(0);
  // Lists the card again so that the deletion has something to remove. Deleting an unknown ID has
  // no effect.
  store.set('card', { id: 'card', sectionId: 'doing' });
  store.delete('card', 'card');
  store.delete('card', 'unknown');
  expect(store.sectionsCardIds.size).toBe(0);
});

test("the My Day index keeps empty sets and an entry's previous reference", () => {
  const store = new SyncStore();
  store.set('myDayEntry', { id: 'entry', referencedObjectId: 'milk' });
  store.set('myDayEntry', { id: 'entry', referencedObjectId: 'bread' });
  store.delete('myDayEntry', 'entry');
  // Unlike the other indexes, this one still lists the entry under 'milk' after it moved to
  // 'bread', and deleting it leaves an empty set under 'bread'.
  expect([...store.tasksMyDayEntryIds]).toEqual([
    ['milk', new Set(['entry'])],
    ['bread', new Set()],
  ]);
});

test('setting an equal record keeps the existing object', () => {
  const store = new SyncStore();
  store.set('task', { id: 'milk', labels: ['shop'], alert: { customTime: 5 } as never });
  const milk = store.task.get('milk');
  // The spread creates a new object with equal fields, and the store must discard it in favour of
  // the one it has.
  store.set('task', { ...milk });
  expect(store.task.get('milk')).toBe(milk);
});

test('returns dirty IDs in insertion order', () => {
  const store = new SyncStore();
  for (const id of ['a', 'b', 'c']) store.set('label', { id });
  expect(store.isDirty()).toBe(false);

  // The records become dirty in the order c, a, b, but were inserted as a, b, c. Since b is
  // cleaned again and d deleted, the result is a, c.
  for (const id of ['c', 'a', 'b']) store.set('label', { id, dirty: 1 });
  store.set('label', { id: 'b', dirty: 0 });
  store.set('label', { id: 'd', dirty: 1 });
  store.delete('label', 'd');

  expect([...store.getAllDirtyIds().label]).toEqual(['a', 'c']);
  expect(store.isDirty()).toBe(true);
});

test('reset empties the existing maps and restores the counters', () => {
  const store = new SyncStore();
  // Taken before the reset, so the checks below show that these same maps were emptied and not
  // replaced.
  const { task, categoriesUncheckedTaskIds } = store;
  store.set('task', { id: 'milk', dirty: 1 });
  // Moves each value away from its initial one, as the reset would otherwise prove nothing.
  Object.assign(store, { isFirstSync: false, clientSyncCounter: 7, lastServerSyncId: 6, lastUpdateDate: 5 });

  store.reset();

  expect([task.size, categoriesUncheckedTaskIds.size, store.isDirty()]).toEqual([0, 0, false]);
  expect(store).toMatchObject({
    isFirstSync: true,
    clientSyncCounter: 1,
    lastServerSyncId: -1,
    lastUpdateDate: 0,
  });
});

test('throws for an unknown kind', () => {
  const store = new SyncStore();
  // Ordinary objects inherit a `constructor` property, so a plain property lookup would find
  // something for that name. It must be rejected just like 'person'.
  for (const kind of ['person', 'constructor']) {
    expect(() => store.set(kind as 'task', { id: 'x' })).toThrow(`StoreSync#set(): type "${kind}" isn't`);
  }
});
