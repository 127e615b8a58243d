/*
 * Generates sync items for tasks and for the lists that hold them, deriving each varying value
 * from the index, so that repeated calls give equal data. The two functions must agree on the list
 * IDs: tasks refer to list-0 up to list-19, which createCategoryItems creates.
 */
import type { SyncItem } from '../src/model/store/logics/SyncLogic';

/** Creates tasks in the sync wire format, spread over 20 lists. Every fifth has a reminder and labels. */
export function createTaskItems(count: number): SyncItem[] {
  const stamps = Object.fromEntries(
    ['alert', 'categoryId', 'dueDate', 'labels', 'note', 'position', 'priority', 'status', 'title'].map(
      (field) => [`${field}UpdateTime`, 1_735_200_000_000],
    ),
  );
  // A remainder of 0 selects the fuller variant. Task 15 has a reminder, labels and a note, task 3
  // only the note, and task 1 none of them.
  return Array.from({ length: count }, (_, i) => ({
    id: `task-${String(i).padStart(19, '0')}`,
    alert: i % 5 ? null : { type: 'OFFSET', offset: 0, repeatDays: '0000000' },
    appleReminderId: null,
    categoryId: `list-${i % 20}`,
    chatConversationId: null,
    creationDate: 1_735_200_000_000 + i,
    dueDate: i % 5 ? 0 : 1_735_300_000_000,
    labels: i % 5 ? [] : ['label-1', 'label-2'],
    lastUpdateDate: 1_735_200_000_000,
    note: i % 3 ? '' : 'Ask at the counter whether they have the large one, else take two.',
    parentGlobalTaskId: null,
    position: (0x8000 + i).toString(16),
    priority: 'Normal',
    repeatingMethod: 'TASK_REPEAT_OFF',
    status: 'UNCHECKED',
    title: `Buy the things of line ${i}`,
    ...stamps,
  }));
}

export function createCategoryItems(): SyncItem[] {
  return Array.from({ length: 20 }, (_, i) => ({
    id: `list-${i}`,
    isDefault: i === 0,
    isDeleted: false,
    name: `List ${i}`,
    position: (0x8000 + i).toString(16),
  }));
}
