import { z } from 'zod';
import { notFound } from '../http/ServiceError';
import { MyDayEntryStatus } from '../kinds/enums';
import { keyOf } from '../kinds/RecordKind';
import { mailCsv } from '../mail/mailCsv';
import type { Service } from '../Service';
import { isRemoved, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';
import { keepInList } from './taskRules';

const PAGE_SIZE = 50;

/** Routes for tasks with the status DONE, which have been completed and cleared from their list. */
export function addCompletedRoutes(service: Service): void {
  const { routes, database } = service;

  /** Returns the newest first. The condition and order must match the partial index `doneTask`. */
  function readDone(user: string, limit: number, offset: number): Record<string, unknown>[] {
    const rows = database.all<{ data: string }>(
      `SELECT data FROM record WHERE scope = ? AND kind = 'task' AND data ->> 'status' = 'DONE'
       ORDER BY data ->> 'statusUpdateTime' DESC LIMIT ? OFFSET ?`,
      keyOf('user', user),
      limit,
      offset,
    );
    return rows.map(({ data }) => JSON.parse(data));
  }

  const Page = z.object({ page: z.coerce.number().int().nonnegative().default(0) });
  routes.signedIn('GET', '/me/completed_tasks', Page, ({ page }, _, { user }) => {
    const tasks = readDone(user, PAGE_SIZE + 1, page * PAGE_SIZE);
    return { data: tasks.slice(0, PAGE_SIZE), is_last_page: tasks.length <= PAGE_SIZE };
  });

  routes.signedIn(
    'POST',
    '/me/restore_completed/:id',
    z.object({ id: z.string() }),
    ({ id }, changes, { user }) => {
      const task = changes.get('task', id);
      if (task.scope !== keyOf('user', user) || task.data.status === 'DELETED') throw notFound('task');
      // Another device may already have restored the task and checked it again.
      if (task.data.status === 'DONE') restore(changes, task);
    },
  );

  routes.signedIn('POST', '/me/delete_completed', z.object({}), (_, changes, { user }) => {
    for (const { id } of readDone(user, -1, 0)) changes.remove(changes.get('task', id));
  });

  routes.signedIn('POST', '/me/export_completed', z.object({}), (_, changes, { user }) => {
    const rows = readDone(user, -1, 0).map(({ title, note, statusUpdateTime }) => [
      title,
      note,
      new Date(Number(statusUpdateTime)),
    ]);
    mailCsv(service, changes, 'Completed tasks', [['Title', 'Note', 'Completed'], ...rows]);
  });
}

/**
 * Reopens a task together with the sub-tasks that were archived at the same moment, which happens when their list is
 * archived. A sub-task brings back its done parent, or becomes a task if its parent was deleted.
 */
function restore(changes: RecordChanges, task: StoredRecord): void {
  const archivedAt = task.data.statusUpdateTime;
  changes.set(task, { status: 'UNCHECKED' });
  for (const entry of changes.childrenOf(task, 'myDayEntry'))
    changes.set(entry, { status: MyDayEntryStatus.UNCHECKED });
  const parent = changes.find('task', task.data.parentGlobalTaskId);
  if (parent?.data.status === 'DONE') restore(changes, parent);
  if (parent && !isRemoved(parent)) changes.set(task, { categoryId: parent.data.categoryId });
  else changes.set(task, { parentGlobalTaskId: null });
  keepInList(changes, task);
  for (const subTask of changes.removedChildrenOf(task, 'task')) {
    const { status, statusUpdateTime } = subTask.data;
    if (status === 'DONE' && statusUpdateTime === archivedAt) restore(changes, subTask);
  }
}
