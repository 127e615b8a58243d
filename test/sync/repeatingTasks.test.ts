/*
 * Tests that completing a daily task creates its next occurrence exactly once, even after the
 * completion was undone or came from two devices. A shared setup prepares the task and its My Day
 * entry. The tests then set the entry's checkbox on the laptop and read the resulting tasks on the
 * phone.
 */
import { expect, test, vi } from 'vitest';
import { MyDayEntryStatus } from '../../src/model/enums/MyDayEntryStatus';
import { updateMyDayEntries } from '../../src/pages/data/myDay/updateMyDayEntries';
import { SyncScene } from './SyncScene';

vi.mock('ws', () => import('./SimulatedSocket'));

const DAY = 24 * 3_600_000;
const { CHECKED, UNCHECKED } = MyDayEntryStatus;

/** Adds a daily task to My Day. `calculate` returns what its checkbox changes, and `setStatus` writes that on the laptop. */
async function startSeries() {
  const scene = await SyncScene.create();
  const dueDate = Date.now() + 3_600_000;
  const repeatNextOccurrence = dueDate + DAY;
  const alert = { type: 'OFFSET', repeatEndType: 'REPEAT_END_NEVER', repeatStartsOn: dueDate };
  await scene.writeOnPhone('task', 'task-a', {
    title: 'Walk',
    dueDate,
    alert: { ...alert, repeatInterval: 1, repeatNextOccurrence },
    repeatingMethod: 'TASK_REPEAT_DAY',
  });
  await scene.phone.push({ myDayEntry: [{ id: 'entry', referencedObjectId: 'task-a', date: Date.now() }] });
  await scene.advance(1000);
  // Only computes the changes from what the window shows now. Nothing is written until setStatus
  // passes them to the window.
  const calculate = (value: MyDayEntryStatus) => {
    const store = scene.window.read();
    const updates = updateMyDayEntries({ updates: [{ id: 'entry', key: 'status', value }], store });
    return updates.toUpdates() ?? {};
  };
  const setStatus = (value: MyDayEntryStatus) => {
    scene.window.update(calculate(value));
    scene.laptop.pages.deliverAll();
  };
  const readWalks = async () => {
    await scene.advance(10_000);
    await scene.phone.pull();
    const walks = scene.phone
      .all('task')
      .filter(({ title, status }) => title === 'Walk' && status !== 'DELETED');
    // Gives due dates relative to the first one, so 0 is the original occurrence and DAY the next
    // one.
    return walks.map(({ status, dueDate: due }) => [status, Number(due) - dueDate]).sort();
  };
  return { scene, calculate, setStatus, readWalks };
}

/**
 * The state after one completion: the original is checked and a single open task is due a day
 * later.
 */
const ONCE = [
  ['CHECKED', 0],
  ['UNCHECKED', DAY],
];

test.each([0, 5000])('a completion that is undone twice after %i ms can be repeated', async (pause) => {
  const { scene, setStatus, readWalks } = await startSeries();
  for (let undone = 0; undone < 2; undone++) {
    setStatus(CHECKED);
    await scene.advance(pause);
    setStatus(UNCHECKED);
    // Undoing must also remove the next occurrence, or a second walk would be listed here.
    expect(await readWalks()).toEqual([['UNCHECKED', 0]]);
  }
  setStatus(CHECKED);
  expect(await readWalks()).toEqual(ONCE);
});

test('an occurrence that is completed on two devices is recorded once', async () => {
  const { scene, calculate, setStatus, readWalks } = await startSeries();
  // Computed before the laptop completes the task, so both devices start from the same open
  // occurrence. The JSON round trip detaches the copy.
  const onPhone = JSON.parse(JSON.stringify(calculate(CHECKED)));
  setStatus(CHECKED);
  await scene.phone.push(onPhone);
  expect(await readWalks()).toEqual(ONCE);
});
