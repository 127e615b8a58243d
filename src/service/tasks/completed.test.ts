/*
 * Tests the list, restore, export and delete routes for done tasks, with a separate service for
 * each test so that tasks and mails don't mix. A device pushes tasks that are already done and
 * then calls the routes. These change the records on the server, so the device has to pull before
 * a test can check its copy.
 */
import { expect, onTestFinished, test } from 'vitest';
import { MyDayEntryStatus } from '../kinds/enums';
import { startService } from '../startService';
import { TestDevice } from '../testing/TestDevice';

test('lists done tasks newest first, and restores, exports and deletes them', async () => {
  const service = await startService({ hasTestControls: true });
  const anna = await TestDevice.signIn(service.origin);
  const read = async (page = 0) => (await anna.request('GET', `/me/completed_tasks?page=${page}`)).body;
  const titlesOf = ({ data }: { data: { title: string }[] }) => data.map(({ title }) => title);

  await anna.push({ category: [{ id: 'trip', name: 'Trip' }] });
  // The 52 tasks are two more than a page holds, so page 0 has `t51` to `t2` and page 1 has `t1`
  // and `t0`. Separate pushes let later tasks get later completion times, which set the order.
  for (let i = 0; i < 52; i++) {
    await anna.push({ task: [{ id: `t${i}`, categoryId: 'trip', title: `Say "${i}"`, status: 'DONE' }] });
  }
  await anna.push({ category: [{ ...anna.get('category', 'trip'), isDeleted: true }] });

  expect(titlesOf(await read())).toHaveLength(50);
  expect(await read(1)).toMatchObject({
    data: [{ title: 'Say "1"' }, { title: 'Say "0"' }],
    is_last_page: true,
  });

  // Restoring a task must also uncheck its My Day entry, so `t0` gets a checked one first.
  await anna.push({
    myDayEntry: [{ id: 'today', referencedObjectId: 't0', status: MyDayEntryStatus.CHECKED }],
  });
  await anna.post('/me/restore_completed/t0');
  await anna.pull();
  expect(anna.get('myDayEntry', 'today')).toMatchObject({ status: MyDayEntryStatus.UNCHECKED });
  // The list `trip` is deleted by now, so `keepInList` puts the restored task into the default
  // list.
  expect(anna.get('task', 't0')).toMatchObject({
    status: 'UNCHECKED',
    categoryId: anna.all('category')[0]?.id,
  });

  await anna.post('/me/export_completed');
  const { body: mails } = await anna.request('GET', '/__test/mail?to=anna@example.com');
  const file = await (await fetch(mails[0].fileUrl)).arrayBuffer();
  // Despite its name, `ignoreBOM: true` keeps the byte order mark in the decoded text. By default
  // the decoder would strip it and the check below would fail.
  const csv = new TextDecoder('utf-8', { ignoreBOM: true }).decode(file);
  expect(csv.split('\r\n').slice(0, 2)).toEqual([
    // Spreadsheets need the byte order mark.
    '\uFEFF"Title","Note","Completed"',
    expect.stringMatching(/^"Say ""51""","","20/),
  ]);

  await anna.post('/me/delete_completed');
  expect(await read()).toEqual({ data: [], is_last_page: true });
  await service.close();
});

test('restores a sub-task to where the user can see it', async () => {
  const service = await startService({ hasTestControls: true });
  // Registered before the first check, so that the service is closed even if the test fails.
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  const categoryId = 'trip';
  await anna.push({ category: [{ id: categoryId, name: 'Trip' }] });
  // Sets up two sub-tasks that differ in their parent: that of `bag` is done and can be reopened,
  // while that of `cake` is deleted and can't.
  await anna.push({
    task: [
      { id: 'pack', categoryId, title: 'Pack', status: 'DONE' },
      { id: 'bag', categoryId, parentGlobalTaskId: 'pack', title: 'Bag', status: 'DONE' },
      { id: 'eat', categoryId, title: 'Eat', status: 'DELETED' },
      { id: 'cake', categoryId, parentGlobalTaskId: 'eat', title: 'Cake', status: 'DONE' },
    ],
  });
  await anna.push({ category: [{ ...anna.get('category', categoryId), isDeleted: true }] });

  // `restore` reopens the done parent `pack` first and moves it to the default list. `bag` then
  // takes over the list of its parent.
  await anna.post('/me/restore_completed/bag');
  await anna.post('/me/restore_completed/cake');
  await anna.pull();

  const open = { status: 'UNCHECKED', categoryId: anna.all('category')[0]?.id };
  expect(anna.get('task', 'pack')).toMatchObject({ ...open, parentGlobalTaskId: null });
  expect(anna.get('task', 'bag')).toMatchObject({ ...open, parentGlobalTaskId: 'pack' });
  expect(anna.get('task', 'cake')).toMatchObject({ ...open, parentGlobalTaskId: null });
});

test('restores a task with the sub-tasks that were archived with its list, but without those deleted before', async () => {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const anna = await TestDevice.signIn(service.origin);
  const categoryId = 'trip';
  const parentGlobalTaskId = 'pack';
  await anna.push({ category: [{ id: categoryId, name: 'Trip' }] });
  await anna.push({
    task: [
      { id: 'pack', categoryId, title: 'Pack' },
      { id: 'bag', categoryId, parentGlobalTaskId, title: 'Bag' },
      { id: 'map', categoryId, parentGlobalTaskId, title: 'Map' },
    ],
  });
  // Done in an earlier push, so `map` has a different `statusUpdateTime` from the tasks archived
  // below.
  await anna.push({ task: [{ ...anna.get('task', 'map'), status: 'DONE' }] });
  // One push archives the list and both tasks, which gives `pack` and `bag` the same
  // `statusUpdateTime`. `restore` compares these times to tell which sub-tasks belong to the
  // restored task.
  await anna.push({
    category: [{ ...anna.get('category', categoryId), isDeleted: true }],
    task: ['pack', 'bag'].map((id) => ({ ...anna.get('task', id), status: 'DONE' })),
  });

  await anna.post('/me/restore_completed/pack');
  await anna.pull();

  const open = { status: 'UNCHECKED', categoryId: anna.all('category')[0]?.id };
  expect(anna.get('task', 'pack')).toMatchObject(open);
  expect(anna.get('task', 'bag')).toMatchObject({ ...open, parentGlobalTaskId });
  expect(anna.get('task', 'map')).toMatchObject({ status: 'DONE' });
});

test('exports text that a spreadsheet would run as a formula with a leading apostrophe', async () => {
  const service = await startService({ hasTestControls: true });
  onTestFinished(() => service.close());
  const bob = await TestDevice.signIn(service.origin, 'bob@example.com');
  const categoryId = bob.all('category')[0]?.id;
  const titles = ['=1+1', '+1', '-1', '@SUM(A1)', '\t=1'];
  await bob.push({
    task: titles.map((title, i) => ({ id: `formula${i}`, categoryId, title, status: 'DONE' })),
  });

  await bob.post('/me/export_completed');

  const { body: mails } = await bob.request('GET', '/__test/mail?to=bob@example.com');
  const csv = await (await fetch(mails[0].fileUrl)).text();
  // Each title follows a line break because the header is the first row. The apostrophe goes
  // inside the quotes, so `=1+1` is exported as `"'=1+1"`.
  for (const title of titles) expect(csv).toContain(`\r\n"'${title}",`);
});
