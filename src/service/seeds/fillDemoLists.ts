/*
 * Turns the sample lists into categories, tasks, sub-tasks and attachments in the user's own
 * scope. Labels come first, because tasks store label ids, then each category before its tasks and
 * each task before its sub-tasks and attachments, which store its id. The records go through the
 * caller's `changes`, and `changes.time` is the moment that the due dates count from, while file
 * contents go to the service's file store.
 */
import { randomUUID } from 'node:crypto';
import { addDays, addWeeks, addYears, set } from 'date-fns';
import { withPositions } from '../boards/fillBoard';
import { keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';
import { DEMO_LABELS, DEMO_LISTS, type DemoTask } from './demoLists';

const ADD_PERIODS = { DAY: addDays, WEEK: addWeeks, YEAR: addYears };
const DONE_MARK = '✓ ';

/** Gives the user's own lists their tasks, with labels, reminders, sub-tasks and files. */
export function fillDemoLists(service: Service, changes: RecordChanges, user: string): void {
  const scope = keyOf('user', user);
  // A new account has some lists and a label already.
  const named = (kind: 'category' | 'label', name: string, data: Record<string, unknown>) => {
    // A record with the same name is updated rather than doubled, and either way the id is
    // returned for the tasks to refer to.
    const known = changes.inScope(scope, kind).find((record) => record.data.name === name);
    if (known) changes.set(known, data);
    return (known ?? changes.create(kind, randomUUID(), scope, { name, ...data })).id;
  };
  const labelIds = new Map(
    Object.entries(DEMO_LABELS).map(([name, color]) => [name, named('label', name, { color })]),
  );

  // Views mix the lists, and move a task that shares its position with another.
  const allTasks = withPositions(
    Object.entries(DEMO_LISTS).flatMap(([list, tasks]) => tasks.map((task) => ({ ...task, list }))),
  );
  for (const list of withPositions(Object.keys(DEMO_LISTS).map((name) => ({ name })))) {
    const categoryId = named('category', list.name, { position: list.position });
    // The filter keeps the positions given across the lists; numbering the tasks within a list
    // would repeat them.
    for (const task of allTasks.filter((task) => task.list === list.name)) {
      const { title, note = '', position, isChecked, labels = [], subTasks = [], files = {} } = task;
      const { id } = changes.create('task', randomUUID(), scope, {
        categoryId,
        title,
        note,
        position,
        status: toStatus(isChecked),
        labels: labels.map((name) => labelIds.get(name)),
        ...toSchedule(task, changes.time),
      });
      for (const { line, position } of withPositions(subTasks.map((line) => ({ line })))) {
        // `'✓ Fill in the form'` is stored as a checked sub-task titled `Fill in the form`.
        changes.create('task', randomUUID(), scope, {
          categoryId,
          parentGlobalTaskId: id,
          title: line.replace(DONE_MARK, ''),
          status: toStatus(line.startsWith(DONE_MARK)),
          position,
        });
      }
      for (const [name, text] of Object.entries(files)) {
        const file = storeText(service, name, text);
        changes.create('attachment', randomUUID(), scope, { ...file, globalTaskId: id, uploaderId: user });
      }
    }
  }
}

function toStatus(isChecked = false): string {
  return isChecked ? 'CHECKED' : 'UNCHECKED';
}

function toSchedule({ day, time, repeats }: DemoTask, now: number) {
  if (day === undefined) return {};
  const date = addDays(now, day);
  // Without a time, the task is due at the current time of day and gets no reminder.
  if (!time) return { dueDate: date.getTime() };
  const due = set(date, { hours: time[0], minutes: time[1], seconds: 0, milliseconds: 0 });
  const dueDate = due.getTime();
  const alarm = { type: 'OFFSET', offset: 0 };
  if (!repeats) return { dueDate, alert: alarm };
  // `repeatDays` has a digit for each weekday from Sunday on, with a 1 at the due day: a Wednesday
  // has `getDay()` 3, so `'1'` is padded to `'0001'` and then to `'0001000'`. The next occurrence
  // is one period after the due date, not after now.
  return {
    dueDate,
    repeatingMethod: `TASK_REPEAT_${repeats}`,
    alert: {
      ...alarm,
      repeatDays: '1'.padStart(due.getDay() + 1, '0').padEnd(7, '0'),
      repeatInterval: 1,
      repeatStartsOn: dueDate,
      repeatNextOccurrence: ADD_PERIODS[repeats](due, 1).getTime(),
    },
  };
}

function storeText({ files, origin }: Service, displayName: string, text: string) {
  const mimeType = 'text/plain';
  const bytes = Buffer.from(text);
  // The key is reserved before the bytes are written under it. The size counts bytes, which are
  // more than the characters for non-ASCII text.
  const key = files.reserve(displayName, mimeType);
  files.write(key, bytes);
  return { displayName, mimeType, fileSize: bytes.length, url: `${origin}/files/${key}` };
}
