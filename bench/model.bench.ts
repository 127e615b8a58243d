/*
 * Compares the cost of building and changing task records with the cost of parsing the same tasks
 * as JSON. The parse time is measured first, because the goal for the other two measurements is
 * derived from it. That makes the goal scale with the speed of the machine.
 */
import { TaskAlertType } from '../src/model/enums/TaskAlertType';
import { TaskRecord } from '../src/model/records/TaskRecord';
import type { Bench } from './Bench';

const now = Date.UTC(2026, 0, 1);

/** Creates a complete task record, as the store holds it. One in four has a reminder. */
function createTask(_: unknown, i: number): TaskRecord {
  // Positions run from "8000" to "ce1f" for 20,000 tasks, so they have four digits throughout.
  // Every third task gets one label: task 21 gets `label-0`.
  return TaskRecord.create({
    id: `task-${i}`,
    title: `Call number ${i} back`,
    categoryId: `list-${i % 50}`,
    creationDate: now + i,
    lastUpdateDate: now + i,
    titleUpdateTime: now + i,
    positionUpdateTime: now + i,
    statusUpdateTime: now + i,
    position: (0x8000 + i).toString(16),
    labels: i % 3 ? [] : [`label-${i % 7}`],
    alert: i % 4 ? null : { type: TaskAlertType.OFFSET, offset: 0 },
  });
}

export default async function (bench: Bench): Promise<void> {
  // `Array.from` passes an undefined element and the index, which is why `createTask` ignores its
  // first parameter.
  const json = JSON.stringify(Array.from({ length: 20_000 }, createTask));
  const parsing = await bench.measure('parse the JSON of 20,000 tasks', '', () => JSON.parse(json));

  const plain: TaskRecord[] = JSON.parse(json);
  // A median parse time of 12.3 ms gives a goal of "25 ms".
  const goal = `${(2 * parsing).toFixed(0)} ms: twice the parse time`;
  await bench.measure('build 20,000 task records from plain data', goal, () =>
    plain.map((task) => TaskRecord.create(task)),
  );

  // Built outside the timed function, so that the last measurement doesn't include creating the
  // records.
  const records = plain.map((task) => TaskRecord.create(task));
  await bench.measure('change one field of 20,000 task records', goal, () =>
    records.map((task) => task.set('title', 'Call back')),
  );
}
