/*
 * Checks when the engine sends changes and how it treats what comes back: late, failed or
 * malformed responses, conflicts with other devices, and sign-outs. Many tests switch the socket
 * off with `overHttp`, because interceptors and `scene.requests` see HTTP traffic alone. Such a
 * test queues an interceptor, writes a record, advances the fake clock and compares the window
 * with the service's copy. The order counts: an interceptor has to be queued before the clock
 * reaches the request it is meant for, and a delay made with `wait` ends during a later
 * `scene.advance`.
 */
import { describe, expect, test, vi } from 'vitest';
import { CardCheckListItemStatus } from '../../src/model/enums/CardCheckListItemStatus';
import { CardStatus } from '../../src/model/enums/CardStatus';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { SyncScene, wait } from './SyncScene';
import { writeRecord } from './writeRecord';

vi.mock('ws', () => import('./SimulatedSocket'));

const overHttp = () => SyncScene.create({ isWebSocketDisabled: true });
/**
 * Answers without calling `forward`, so the service doesn't get the request at all. An edit in it
 * is stored only if the engine sends it again.
 */
const status = (code: number) => () => new Response('{}', { status: code });
/**
 * Forwards at once and holds back the response, so the service has applied the push while the
 * laptop still takes it to be in flight.
 */
const delayedResponse = (time: number) => async (forward: () => Promise<Response>) => {
  const response = await forward();
  await wait(time);
  return response;
};

describe('start-up', () => {
  test('the first launch fetches all records with a job; the next loads from disk and pulls only changes', async () => {
    const scene = await SyncScene.create();
    // '/sync/job/result' has 16 characters, so whatever the real path adds after it is cut off,
    // while '/sync/job' stays whole.
    expect(scene.requests.map(({ path }) => path.slice(0, 16))).toEqual(['/sync/job', '/sync/job/result']);
    expect(scene.window.isReady()).toBe(true);
    const before = structuredClone(scene.laptop.engine.read().card);
    const { lastUpdateDate } = scene.laptop.engine.read();

    scene.requests.length = 0;
    scene.laptop.restart();

    expect(scene.window.isReady()).toBe(true);
    // The clock has not moved since the restart, so these cards were read from disk. The request
    // checked next continues from the date that was saved with them.
    expect(structuredClone(scene.window.read().card)).toEqual(before);
    expect(scene.requests).toMatchObject([{ path: '/sync', since: lastUpdateDate }]);
  });

  test.each([
    ['a server error', status(500)],
    ['the sign-in page of a public network', () => new Response('<html>')],
  ])('retries the first sync after %s and emits the events in order', async (_, interceptor) => {
    // The interceptor goes in as an option because the first request leaves before `create`
    // returns. By then that attempt has failed, so the events recorded below belong to the retry.
    const scene = await SyncScene.create({ interceptors: [interceptor] });
    const events: string[] = [];
    for (const name of ['ready', 'first-sync', 'sync'] as const) {
      scene.laptop.engine.on(name, () => events.push(name));
    }
    expect(scene.window.isReady()).toBe(false);

    await scene.advance(5000);

    expect(events).toEqual(['sync', 'first-sync', 'ready']);
    expect(scene.window.isReady()).toBe(true);
  });
});

describe('pushing', () => {
  test('sends rapid changes in one request, 500 ms after the last change', async () => {
    const scene = await overHttp();
    scene.requests.length = 0;
    scene.write('task', 'task-a', { title: 'One' });
    await scene.advance(400);
    scene.write('task', 'task-b', { title: 'Two' });
    // The write at 400 ms restarts the wait, which now ends at 900 ms. The clock stands at 899 ms
    // after this step and at 901 ms after the next.
    await scene.advance(499);
    expect(scene.requests).toEqual([]);

    await scene.advance(2);

    expect(scene.requests.map(({ body }) => body?.models.task.items)).toMatchObject([
      [{ title: 'One' }, { title: 'Two' }],
    ]);
    expect(scene.window.isDirty()).toBe(false);
  });

  test.each([
    [400, 'waits'],
    [304, 'waits'],
    [401, 'signs out'],
    [404, 'signs out'],
    [408, 'retries'],
    [429, 'retries'],
    [503, 'retries'],
  ])('after status %i the engine %s', async (code, reaction) => {
    const scene = await overHttp();
    const log = vi.spyOn(console, 'log').mockClear();
    // The body is null because `Response` rejects a body for status 304, which rules out the
    // `status` helper. The interceptor handles one request, so a retry reaches the service and
    // stores 'New'.
    scene.interceptors.push(() => new Response(null, { status: code }));
    scene.write('task', 'task-a', { title: 'New' });

    // Covers the push at 500 ms and a retry five seconds later, at about 5,500 ms.
    await scene.advance(6100);

    expect(scene.laptop.session.isLoggedIn()).toBe(reaction !== 'signs out');
    expect(log.mock.calls.join().includes('Please sign in again')).toBe(reaction === 'signs out');
    expect(scene.stored('task', 'task-a')?.title).toBe(reaction === 'retries' ? 'New' : 'a');
  });

  test('notifies the windows when offline, and pushes when the application is activated again', async () => {
    const scene = await overHttp();
    const states: boolean[] = [];
    scene.window.on('connectivity-change', ({ isOnline }) => states.push(isOnline));
    scene.connection.setDown(true);
    scene.write('task', 'task-a', { title: 'New' });
    await scene.advance(60_000);
    expect(states).toEqual([true, false]);

    scene.connection.setDown(false);
    scene.laptop.engine.setApplicationIsActiveted();
    // One millisecond is too short for the usual 500 ms wait, so the activation itself has to
    // trigger the push.
    await scene.advance(1);

    expect(scene.stored('task', 'task-a')?.title).toBe('New');
  });

  test('a run with nothing to send does not block the next run', async () => {
    const scene = await overHttp();
    // This run finds no dirty records. If it left the engine marked as busy, the write below would
    // not be sent.
    scene.laptop.engine.sync();
    await scene.advance(600);
    scene.write('task', 'task-a', { title: 'New' });
    await scene.advance(600);
    expect(scene.stored('task', 'task-a')?.title).toBe('New');
  });

  test.each([
    ['task', 'title'],
    ['category', 'name'],
    ['label', 'name'],
  ] as const)('keeps a second edit of a %s made while the first is in flight', async (kind, field) => {
    const scene = await overHttp();
    const [id = ''] = scene.window.read()[kind].keys();
    scene.interceptors.push(delayedResponse(1000));
    scene.write(kind, id, { [field]: 'First' });
    await scene.advance(600);
    // The first push left at 500 ms and its response is held until about 1,500 ms, so this edit at
    // 600 ms falls in between. At 1,600 ms the response to 'First' has arrived and must not have
    // replaced 'Second', which has to be at the service by 2,200 ms.
    scene.write(kind, id, { [field]: 'Second' });

    await scene.advance(1000);
    expect(scene.shown(kind, id)).toMatchObject({ [field]: 'Second' });
    await scene.advance(600);
    expect(scene.stored(kind, id)).toMatchObject({ [field]: 'Second' });
  });

  test('a slow HTTP push does not overwrite a newer WebSocket push', async () => {
    const scene = await SyncScene.create();
    scene.socket?.terminate();
    // Delays the request itself, unlike `delayedResponse`. 'First' would thus reach the service at
    // about 5,500 ms, long after the reconnected socket has delivered 'Second'.
    scene.interceptors.push((forward) => wait(5000).then(forward));
    scene.write('task', 'task-a', { title: 'First' });
    await scene.advance(600);
    scene.write('task', 'task-a', { title: 'Second' });
    scene.laptop.engine.setApplicationIsDeactivated();
    scene.laptop.engine.setApplicationIsActiveted();
    await scene.writeOnPhone('task', 'task-b', { title: 'Remote change' });

    await scene.advance(10_000);

    expect(scene.stored('task', 'task-a')?.title).toBe('Second');
  });

  test('a slow HTTP response does not restore a record deleted by a newer WebSocket message', async () => {
    const scene = await SyncScene.create();
    // Without a socket the laptop misses the phone's first edit, so the delayed HTTP response is
    // what carries 'Soon gone'. The deletion comes over the new socket after about 100 ms, and the
    // outdated response follows at about five seconds.
    scene.socket?.terminate();
    await scene.writeOnPhone('task', 'task-a', { title: 'Soon gone' });
    scene.interceptors.push(delayedResponse(5000));
    scene.laptop.engine.setApplicationIsDeactivated();
    scene.laptop.engine.setApplicationIsActiveted();
    await scene.advance(100);
    await scene.writeOnPhone('task', 'task-a', { status: 'DELETED' });

    await scene.advance(6000);

    expect(scene.shown('task', 'task-a')).toBeUndefined();
  });

  test('clears the dirty flag of a custom field with the next response', async () => {
    const scene = await overHttp();
    scene.write('customField', 'field', { boardId: 'board', name: 'Cost' });
    scene.laptop.engine.syncWithoutActivate();
    await scene.advance(1);
    expect(scene.shown('customField', 'field')).toMatchObject({ dirty: 0 });
  });
});

describe('merging remote changes', () => {
  test('the first change of a field to reach the service wins, and other fields are kept', async () => {
    const scene = await SyncScene.create();
    scene.write('card', 'card-a', { name: 'Laptop', note: 'Laptop' });
    // The phone's push is complete before the clock moves on, so the laptop's edit arrives second
    // although it was made first. It loses the name, which both changed, and keeps the note, which
    // the phone left alone.
    await scene.writeOnPhone('card', 'card-a', { name: 'Phone' });
    await scene.advance(1000);
    for (const card of [scene.shown('card', 'card-a'), scene.stored('card', 'card-a')]) {
      expect(card).toMatchObject({ name: 'Phone', note: 'Laptop' });
    }
  });

  test.each([
    ['remembers', () => {}],
    ['has forgotten', (scene: SyncScene) => scene.laptop.restart()],
  ])('a write based on a stale copy that the engine %s changes only the edited field', async (_, forget) => {
    const scene = await SyncScene.create();
    const old = scene.shown('task', 'task-a') as object;
    scene.write('task', 'task-a', { note: 'Newer' });
    await scene.advance(1000);
    forget(scene);

    // Calls `writeRecord` directly because `scene.write` would start from the current record. The
    // old copy still holds the old note, so the engine must work out that the title is the actual
    // change, even after a restart has emptied its memory.
    writeRecord(scene.window, 'task', old, { title: 'Edited' });
    scene.laptop.pages.deliverAll();
    await scene.advance(1000);

    expect(scene.stored('task', 'task-a')).toMatchObject({ title: 'Edited', note: 'Newer' });
  });

  test('a record fetched by a page does not undo an unsynced edit', async () => {
    const scene = await overHttp();
    const fetched = scene.window.read().board.get('board');
    scene.write('board', 'board', { name: 'Renamed' });
    scene.window.update({ board: fetched ? [fetched] : [] });
    scene.laptop.pages.deliverAll();
    await scene.advance(1000);
    expect(scene.stored('board', 'board')?.name).toBe('Renamed');
  });

  test('edits to a card that was archived remotely reappear when the card is restored', async () => {
    const scene = await SyncScene.create();
    scene.write('card', 'card-a', { note: 'Late' });
    scene.write('checklistItem', 'new', { checklistId: 'checklist-a', name: 'Late' });
    await scene.writeOnPhone('card', 'card-a', { status: CardStatus.ARCHIVED });
    await scene.advance(1000);
    // Archiving the card hides its new checklist item too. Hiding must not discard the edits,
    // because both have to reappear below.
    expect([scene.shown('card', 'card-a'), scene.shown('checklistItem', 'new')]).toEqual([
      undefined,
      undefined,
    ]);

    await scene.writeOnPhone('card', 'card-a', { status: CardStatus.ACTIVE });
    await scene.advance(1);

    expect(scene.shown('card', 'card-a')).toMatchObject({ note: 'Late' });
    expect(scene.shown('checklistItem', 'new')).toMatchObject({
      name: 'Late',
      status: CardCheckListItemStatus.ACTIVE,
    });
  });

  test('moves a new task and its sub-task to the default list if their list was deleted remotely', async () => {
    const scene = await SyncScene.create();
    const [defaultList] = scene.window.read().category.keys();
    await scene.writeOnPhone('category', 'list', { name: 'Trip' });
    await scene.advance(1);
    scene.write('task', 'new', { categoryId: 'list' });
    scene.write('task', 'part', { categoryId: 'list', parentGlobalTaskId: 'new' });

    await scene.writeOnPhone('category', 'list', { isDeleted: true });
    await scene.advance(1);

    // The sub-task has to move along with its parent; left behind, it would point to a deleted
    // list.
    for (const id of ['new', 'part'])
      expect(scene.shown('task', id)).toMatchObject({ categoryId: defaultList });
  });
});

describe('invalid responses', () => {
  // biome-ignore lint/suspicious/noExplicitAny: the cases corrupt the response in arbitrary ways.
  const corrupted = (corrupt: (response: any) => unknown) => async (forward: () => Promise<Response>) => {
    // The service has stored the push by the time its response is altered, so a bad response
    // doesn't mean that the edit failed. In the cases that don't call `forward` it is the
    // opposite: the edit still has to be delivered.
    const response = await (await forward()).json();
    corrupt(response);
    return Response.json(response);
  };

  test.each([
    ['an HTML page from a captive portal', () => new Response('<html>'), 'not valid JSON'],
    ['null', () => Response.json(null), 'missing a record kind'],
    ['an empty object', () => Response.json({}), 'missing a record kind'],
    ['a missing kind', corrupted(({ models }) => delete models.card), 'missing a record kind'],
    [
      'items that are not an array',
      corrupted(({ models }) => Object.assign(models.card, { items: 7 })),
      'not an array',
    ],
    [
      'items that are not records',
      corrupted(({ models }) => models.task.items.push(null, { id: 7 })),
      'has no ID',
    ],
    [
      'an invalid colour',
      corrupted(({ models }) => models.label.items.push({ id: 'x', color: 'blue' })),
      'label "x"',
    ],
    [
      'an invalid date',
      corrupted((response) => Object.assign(response, { lastUpdateDate: 'now' })),
      'no valid lastUpdateDate',
    ],
    [
      'a sync ID that was never used',
      corrupted((response) => Object.assign(response, { syncId: 1e9 })),
      'never sent',
    ],
  ])('logs an error and loses no data for %s', async (_, interceptor, logMessage) => {
    const scene = await overHttp();
    await scene.writeOnPhone('task', 'task-b', { title: 'Phone' });
    scene.interceptors.push(interceptor);
    scene.write('task', 'task-a', { title: 'Laptop' });
    await scene.advance(2000);
    expect(scene.errorLog).toContain(logMessage);

    // A second remote change shows that the rejected response didn't move the sync date on:
    // 'Phone' was missed the first time and has to arrive along with 'Later'.
    await scene.writeOnPhone('task', 'task-c', { title: 'Later' });
    scene.laptop.engine.syncWithoutActivate();
    await scene.advance(1000);

    const titles = [...scene.window.read().task.values()].map(({ title }) => title);
    expect(titles.sort()).toEqual(['Laptop', 'Later', 'Phone', 'd']);
    expect(scene.window.read().card.size).toBe(4);
    expect(scene.stored('task', 'task-a')?.title).toBe('Laptop');
    expect(scene.window.isDirty()).toBe(false);
  });

  test('a recovery sync discards the edits of the rejected request and keeps later edits', async () => {
    const scene = await overHttp();
    scene.interceptors.push(async () => {
      await wait(1000);
      // Carries the ID of the refused request, unlike the `{}` case above, where the edit
      // survives. It ties the failure to the edits of that request, which left at 500 ms. 'Later'
      // is written at 600 ms and is therefore not among them.
      return Response.json({ syncId: scene.requests.at(-1)?.body?.syncId, models: {} });
    });
    scene.write('task', 'task-a', { title: 'Refused' });
    await scene.advance(600);
    scene.write('task', 'task-b', { title: 'Later' });

    await scene.advance(2000);

    expect(scene.shown('task', 'task-a')).toMatchObject({ title: 'a' });
    expect(scene.stored('task', 'task-b')?.title).toBe('Later');
  });

  test('starts a recovery sync immediately, then retries every five seconds while it fails', async () => {
    const scene = await overHttp();
    scene.requests.length = 0;
    scene.cloud.service.syncFaults.set({ times: 100, omitKind: 'tag' });
    scene.laptop.engine.syncWithoutActivate();
    await scene.advance(11_000);
    // The ordinary request that fails first has a later `since`. The full fetches follow at about
    // 0, 5 and 10 seconds, which makes three within 11 seconds, and the 100 faults outlast them.
    expect(scene.requests.filter(({ since }) => since === 0)).toHaveLength(3);
  });
});

describe('signing out', () => {
  test('a forced sign-out keeps unsynced edits and restores them only for the same user', async () => {
    const scene = await overHttp();
    const { laptop, phone, bob } = scene;
    const categoryId = phone.all('category')[0]?.id;
    scene.interceptors.push(status(401));
    scene.write('card', 'card-a', { name: 'Unsent', note: 'Unsent' });
    scene.write('task', 'new', { categoryId, title: 'Unsent' });
    await scene.advance(600);
    expect(laptop.engine.read().task.size).toBe(0);
    await bob.push({ card: [{ ...bob.get('card', 'card-a'), name: 'Bob' }] });

    laptop.restart();
    laptop.session.login(bob.token);
    await scene.advance(2000);
    expect(scene.shown('card', 'card-a')).toMatchObject({ name: 'Bob', note: '' });
    // Skips the two start-up requests and the refused push, which did contain the edits.
    expect(JSON.stringify(scene.requests.slice(3))).not.toContain('Unsent');

    await laptop.session.logout();
    laptop.restart();
    laptop.session.login((await TestDevice.signIn(phone.origin)).token);
    await scene.advance(2000);
    // Bob changed the name in the meantime, so his value stands, while the note that he left alone
    // takes the stashed edit.
    expect(scene.stored('card', 'card-a')).toMatchObject({ name: 'Bob', note: 'Unsent' });
    expect(scene.stored('task', 'new')?.title).toBe('Unsent');

    // The stashed edits must not be restored a second time.
    await scene.writeOnPhone('card', 'card-a', { note: '' });
    laptop.engine.syncWithoutActivate();
    await scene.advance(1);
    laptop.restart();
    expect(scene.window.isDirty()).toBe(false);
  });

  // One millisecond leaves no room for the usual 500 ms wait or for a later retry, so the push has
  // to start at once and a failure has to end the flush. The third response never settles, so the
  // limit of 3,000 ms has to end it.
  test.each([
    ['pushes unsynced edits first', [], 1, 'New'],
    ['gives up at the first failure', [status(503)], 1, 'a'],
    ['waits three seconds at most', [() => new Promise<Response>(() => {})], 3001, 'a'],
  ])('a user-initiated sign-out %s', async (_, interceptors, time, title) => {
    const scene = await overHttp();
    scene.interceptors.push(...interceptors);
    scene.write('task', 'task-a', { title: 'New' });
    const onEnd = vi.fn();

    // Not awaited, because the fake clock stands still until `scene.advance` runs and the time
    // limit could not pass.
    void scene.laptop.engine.flushBeforeSignOut().then(onEnd);
    await scene.advance(time);

    expect(onEnd).toHaveBeenCalled();
    expect(scene.stored('task', 'task-a')?.title).toBe(title);
  });
});
