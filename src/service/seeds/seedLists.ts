import { randomUUID } from 'node:crypto';
import { addDays, addWeeks, addYears, set } from 'date-fns';
import { withPositions } from '../boards/fillBoard';
import { keyOf } from '../kinds/RecordKind';
import { backdate, type DemoAccount, storeText } from './DemoAccount';

interface DemoTask {
  readonly title: string;
  /** The due date, in days from today. */
  readonly day?: number;
  /** Adds a reminder at this time of day, in the machine's time zone. */
  readonly time?: readonly [hour: number, minute: number];
  readonly repeats?: 'DAY' | 'WEEK' | 'YEAR';
  readonly isChecked?: boolean;
  readonly note?: string;
  readonly labels?: readonly DemoLabel[];
  /** A title that starts with "✓ " creates a completed sub-task. */
  readonly subTasks?: readonly string[];
  /** The content of each attached text file, keyed by file name. */
  readonly files?: Readonly<Record<string, string>>;
}

const DEMO_LABELS = {
  Priority: '#ff3d56',
  errands: '#0da5f3',
  'needs two people': '#9940de',
  outdoors: '#2fc14a',
  neighbours: '#ffb900',
} as const;

type DemoLabel = keyof typeof DEMO_LABELS;

const DEMO_LISTS: Readonly<Record<string, readonly DemoTask[]>> = {
  Personal: [
    { title: 'Morning pages before the phone', day: 0, time: [7, 0], repeats: 'DAY' },
    { title: 'Answer Aunt Marit’s letter', day: 0, note: 'She asked about the blue jug.' },
    {
      title: 'Renew the passport',
      day: 12,
      time: [10, 0],
      labels: ['Priority', 'errands'],
      note: 'Two photographs, 35 × 45 mm.',
      subTasks: ['✓ Fill in the form', 'Have the photographs taken', 'Book a time at the town hall'],
    },
    { title: 'Book the dentist', day: 3, time: [9, 30] },
    { title: 'Find the receipt for the camera' },
    { title: 'Read the last chapter before the book club', day: 5 },
    { title: 'Call Ilse about the summer house', day: 1, time: [19, 0] },
    { title: 'Sign up for the Saturday life drawing', day: 9 },
    { title: 'Back up the photographs' },
  ],
  Household: [
    { title: 'Pay the window cleaner', day: 0, time: [9, 0] },
    { title: 'Book the boiler service', day: 0, time: [11, 30], repeats: 'YEAR', labels: ['errands'] },
    { title: 'Return the ladder to Tomasz', day: 0, time: [18, 0], labels: ['neighbours', 'outdoors'] },
    { title: 'Water the ferns', day: 0, isChecked: true },
    { title: 'Descale the kettle', day: 1 },
    {
      title: 'Measure the landing for the new shelf',
      day: 1,
      time: [17, 30],
      labels: ['errands', 'needs two people'],
      note: 'Oak, 27 mm thick. The wall leans, so measure at both ends. Offcuts at www.millyardtimber.example',
      subTasks: [
        '✓ Find the long spirit level',
        'Depth between the newel post and the wall',
        'Sketch it with the sockets marked',
        'Send the sizes to the timber yard',
      ],
      files: { 'landing-sizes.txt': 'Wall: 1840 mm at the top, 1826 mm at the floor.\n' },
    },
    {
      title: 'Renew the contents insurance before it lapses',
      day: 12,
      time: [9, 0],
      labels: ['Priority'],
      files: {
        'quotes.txt': 'Harbour Mutual: 184 a year.\nNorthgate: 171, without the kiln.\n',
        'valuables.txt': 'Camera, two bicycles, the wheel.\n',
      },
    },
    {
      title: 'Repaint the back door',
      day: 24,
      time: [10, 0],
      labels: ['errands', 'needs two people'],
      subTasks: ['Take it off its hinges', 'Sand', 'Prime', 'Two coats of green'],
    },
    { title: 'Find someone who repairs wicker chairs' },
    { title: 'Sort the cables in the hall cupboard' },
    { title: 'Oil the garden gate', labels: ['outdoors'] },
  ],
  Allotment: [
    { title: 'Order seed potatoes', day: 2, labels: ['errands'] },
    { title: 'Turn the compost', day: 0, time: [16, 0], repeats: 'WEEK', labels: ['outdoors'] },
    { title: 'Mend the fence by the plum tree', day: 6, labels: ['outdoors', 'needs two people'] },
    { title: 'Sow broad beans', day: 11, note: 'Two rows, a hand apart.' },
  ],
  Work: [
    { title: 'Send the invoice to the gallery', day: -1, time: [12, 0], labels: ['Priority'] },
    { title: 'Order two sacks of stoneware clay', day: 2, time: [8, 30] },
    { title: 'Write back to the glaze supplier', day: 0 },
    { title: 'Clean the wheel', day: 4 },
    { title: 'Update the price list', day: 14 },
    { title: 'Choose three pieces for the fair', day: 20, note: 'One tall, two small.' },
  ],
};

/** Completed, and cleared from their list. The last one was completed first. */
const DEMO_DONE_TASKS = [
  { title: 'Fix the bicycle light', list: 'Household' },
  { title: 'Send Ilse the photographs', list: 'Personal' },
  { title: 'Sharpen the kitchen knives', list: 'Household' },
  { title: 'Book the train to Ghent', list: 'Work' },
  { title: 'Return the library books', list: 'Personal' },
];

const ADD_PERIODS = { DAY: addDays, WEEK: addWeeks, YEAR: addYears };
const DONE_MARK = '✓ ';

/** Creates the user's personal lists and their tasks, with labels, reminders, sub-tasks and attachments. */
export function seedLists({ service, changes, userId }: DemoAccount): void {
  const scope = keyOf('user', userId);
  // A new account already has some lists and a label, which must not be duplicated.
  const upsertByName = (kind: 'category' | 'label', name: string, data: Record<string, unknown>) => {
    const existing = changes.inScope(scope, kind).find((record) => record.data.name === name);
    if (existing) changes.set(existing, data);
    return (existing ?? changes.create(kind, randomUUID(), scope, { name, ...data })).id;
  };
  const labelIds = new Map(
    Object.entries(DEMO_LABELS).map(([name, color]) => [name, upsertByName('label', name, { color })]),
  );

  // Positions are unique across lists, because views that combine lists reposition tasks that share one.
  const allTasks = withPositions(
    Object.entries(DEMO_LISTS).flatMap(([list, tasks]) => tasks.map((task) => ({ ...task, list }))),
  );
  for (const list of withPositions(Object.keys(DEMO_LISTS).map((name) => ({ name })))) {
    const categoryId = upsertByName('category', list.name, { position: list.position });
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
        changes.create('attachment', randomUUID(), scope, { ...file, globalTaskId: id, uploaderId: userId });
      }
    }
  }
  for (const [index, { title, list }] of DEMO_DONE_TASKS.entries()) {
    const categoryId = upsertByName('category', list, {});
    const task = changes.create('task', randomUUID(), scope, { categoryId, title });
    changes.set(task, { status: 'DONE' });
    backdate(changes, task, 'status', 2 * index);
  }
}

function toStatus(isChecked = false): string {
  return isChecked ? 'CHECKED' : 'UNCHECKED';
}

function toSchedule({ day, time, repeats }: DemoTask, now: number) {
  if (day === undefined) return {};
  const [hours, minutes] = time ?? [9, 0];
  const due = set(addDays(now, day), { hours, minutes, seconds: 0, milliseconds: 0 });
  const dueDate = due.getTime();
  if (!time) return { dueDate };
  const alarm = { type: 'OFFSET', offset: 0 };
  if (!repeats) return { dueDate, alert: alarm };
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
