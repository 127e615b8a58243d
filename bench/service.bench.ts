/*
 * Times the service over HTTP with one account that holds 100,000 tasks. The pushes that fill the
 * account double as the first measurement, and the later ones depend on them: a full sync, a pull
 * without changes and a push of one edit.
 */
import { startService } from '../src/service/startService';
import { TestDevice } from '../src/service/testing/TestDevice';
import type { Bench } from './Bench';

const COUNT = 100_000;

/** Measures one user with very many tasks. Times include the HTTP round trip and reading the response. */
export default async function (bench: Bench): Promise<void> {
  const service = await startService({ hasTestControls: true });
  const laptop = await TestDevice.signIn(service.origin);
  const categoryId = laptop.all('category')[0]?.id;
  const task = (id: number) => ({
    id: `task-${id}`,
    categoryId,
    title: `Task ${id}`,
    note: 'Some words about it',
  });

  const start = performance.now();
  for (let first = 0; first < COUNT; first += 10_000) {
    await laptop.push({ task: Array.from({ length: 10_000 }, (_, index) => task(first + index)) });
  }
  // The mean of the ten batches, including the time to create their tasks. A total of 8,000 ms is
  // reported as 800 ms.
  bench.report('service: push of 10,000 new tasks', '< 2000', (performance.now() - start) / 10, 'ms');

  await bench.measure('service: first sync of 100,000 tasks', '< 2000', async () => {
    // A plain request instead of `laptop.pull()` asks for everything since 0 and leaves out the
    // device's own handling of the answer.
    const response = await fetch(`${service.origin}/sync?updatedSince=0`, {
      method: 'POST',
      headers: { 'X-Velmo-Auth': laptop.token },
      body: '{"syncId":2,"models":{}}',
    });
    await response.text();
  });
  await bench.measure('service: pull with no changes', '< 5', () => laptop.pull());
  let edits = 0;
  // The id is read before `edits++` runs, so the first run gives `task-0` the title "Edit 0" and
  // the next one changes `task-1`.
  await bench.measure('service: push of one changed task among 100,000', '< 10', () =>
    laptop.push({ task: [{ ...laptop.get('task', `task-${edits}`), title: `Edit ${edits++}` }] }),
  );
  await service.close();
}
