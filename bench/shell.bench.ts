/*
 * Measures how fast a page exchanges data with the shell, through an asynchronous request and a
 * blocking read. Both handlers are registered before the window opens. The timing loop runs as a
 * script inside the page, so the cost of `evaluate` isn't part of the times.
 */
import { TaskRecord } from '../src/model/records/TaskRecord';
import { createTestShell } from '../src/platform/chromium/testShell';
import { type Bench, median } from './Bench';
import { createTaskItems } from './createTaskItems';

const TASKS = 20_000;

/** Returns a script that evaluates the expression `runs` times and measures each run inside the page. */
const timeInPage = (runs: number, expression: string) => `(async () => {
  const times = [];
  for (let i = 0; i < ${runs}; i++) {
    const start = performance.now();
    if (!(${expression})) throw new Error('Unexpected result');
    times.push(performance.now() - start);
  }
  return times;
})()`;

export default async function (bench: Bench): Promise<void> {
  const { shell, open, evaluate, end } = createTestShell();
  // Built once in advance, so a read doesn't include creating the records.
  const tasks = new Map(createTaskItems(TASKS).map((item) => [item.id, new TaskRecord(item)]));
  shell.messages.onRead('tasks', () => tasks);
  shell.messages.onRequest('echo', (_sender, value) => value);
  try {
    const window = await open('');
    const report = async (name: string, goal: string, runs: number, expression: string) => {
      const times = await evaluate(window, timeInPage(runs, expression));
      // Anything but a list of times means that the script failed, and the message shows what came
      // back instead.
      if (!Array.isArray(times)) throw new Error(`${name}: ${times}`);
      bench.report(name, goal, median(times), 'ms');
    };
    // `i` is the loop variable of the generated script. Comparing it with the answer makes sure
    // that each reply belongs to its own request.
    await report(
      'shell: round trip of a request',
      'under 3 ms',
      501,
      "await channel.request('echo', i) === i",
    );
    // Checking the size makes a run fail if the map arrives incomplete.
    await report(
      'shell: blocking read of 20,000 tasks with all their fields',
      'under 500 ms',
      9,
      `channel.read('tasks').size === ${TASKS}`,
    );
  } finally {
    await end();
  }
}
