import { randomUUID } from 'node:crypto';
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CalendarEventAttendeeStatus } from '../../src/model/enums/CalendarEventAttendeeStatus';
import type { WriteOptions } from '../../src/pages/data/calendar/events/EventWriter';
import { CALENDAR_PROVIDERS } from '../../src/pages/data/calendar/records/CalendarProviderRecord';
import type { EventRecurrence } from '../../src/pages/data/calendar/recurrence/EventRecurrence';
import { startService } from '../../src/service/startService';
import { CalendarScene, stubSignIn } from './CalendarScene';

const OPTIONS: WriteOptions = { sendUpdates: 'none', conference: { record: null } };
const HOUR = 3_600_000;

const weekly: EventRecurrence = {
  type: 'weekly',
  repeatEvery: 1,
  weekStartOn: 'mon',
  daysOfWeek: ['wed'],
  timezone: 'Europe/Berlin',
  terminationType: 'date',
  terminationDate: '2030-11-20',
};

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

const post = (path: string, body: object = {}) =>
  fetch(service.origin + path, { method: 'POST', body: JSON.stringify(body) });

beforeEach(async () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  stubSignIn(service.origin);
  await post('/__test/reset');
  await post('/__test/config', { now: Date.now() });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

/**
 * Makes the write request with the given number fail, counted from 0. "lost" requests still reach the service.
 */
function failWrite(number: number, failure: 'lost' | 'refused' | 'unsent'): void {
  const { fetch: send } = globalThis;
  let count = 0;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const isWrite = (init?.method ?? 'GET') !== 'GET' && !String(input).includes('/me/calendar_providers');
    if (!isWrite || count++ !== number) return send(input, init);
    if (failure === 'refused') return new Response('{}', { status: 500 });
    if (failure === 'lost') await send(input, init);
    throw new TypeError('Failed to fetch');
  });
}

const createSeries = (scene: CalendarScene) =>
  scene.operations.create(
    scene.createPayload('2030-10-23T09:00', { recurrence: weekly }),
    OPTIONS,
    randomUUID(),
  );

const SERIES = ['10-23 09:00', '10-30 09:00', '11-06 09:00', '11-13 09:00', '11-20 09:00'];
const RANGE = ['2030-10-01', '2030-11-30'] as const;

describe.each(CALENDAR_PROVIDERS)('%s', (provider) => {
  test('an event is created, changed and deleted', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const payload = scene.createPayload('2030-11-06T09:00', { location: 'Room 1', description: 'Notes' });
    await scene.operations.create(payload, OPTIONS, randomUUID());
    const [event] = await scene.list('2030-11-06', '2030-11-06');
    expect(event).toMatchObject({
      summary: 'Test',
      location: 'Room 1',
      description: 'Notes',
      isAllDay: false,
    });
    if (!event) return;

    await scene.operations.update(
      event,
      { startDateTime: payload.startDateTime + HOUR, endDateTime: payload.endDateTime + HOUR },
      OPTIONS,
    );
    expect(await scene.summarize(...RANGE)).toEqual([['11-06 10:00', 'Test']]);
    const [moved] = await scene.list(...RANGE);
    expect(moved).toMatchObject({ location: 'Room 1', description: 'Notes' });

    const day = new Date('2030-11-07T00:00').getTime();
    await scene.operations.update(
      event,
      { startDateTime: day, endDateTime: day, isAllDay: true, location: '' },
      OPTIONS,
    );
    const [allDay] = await scene.list(...RANGE);
    expect(allDay).toMatchObject({ isAllDay: true, start: { date: 7, hour: 0 }, end: { date: 7, hour: 0 } });
    expect(allDay?.location ?? '').toBe('');

    await scene.operations.delete(event, 'none');
    expect(await scene.list(...RANGE)).toEqual([]);
  });

  test('a series is changed in all three scopes', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    await createSeries(scene);
    const series = await scene.list(...RANGE);
    expect(await scene.summarize(...RANGE)).toEqual(SERIES.map((start) => [start, 'Test']));

    const update = (start: string, summary: string) => {
      const startDateTime = new Date(start).getTime();
      return { startDateTime, endDateTime: startDateTime + HOUR, summary };
    };
    const [, second] = series;
    if (!second) throw new Error('The series is too short');
    await scene.operations.updateSeries(second, update('2030-10-30T10:30', 'Test all'), OPTIONS, 'mon');
    const [, changed] = await scene.list(...RANGE);
    if (changed) await scene.operations.update(changed, update('2030-10-31T12:00', 'Test one'), OPTIONS);
    const expected = [
      ['10-23 10:30', 'Test all'],
      ['10-31 12:00', 'Test one'],
      ['11-06 10:30', 'Test all'],
      ['11-13 10:30', 'Test all'],
      ['11-20 10:30', 'Test all'],
    ];
    expect(await scene.summarize(...RANGE)).toEqual(expected);

    const [, , , fourth] = await scene.list(...RANGE);
    if (!fourth) throw new Error('The series is too short');
    // The meeting moves from Wednesdays to Thursdays.
    await scene.operations.updateFollowing(fourth, update('2030-11-14T08:00', 'Test rest'), OPTIONS, 'mon');
    expect(await scene.summarize(...RANGE)).toEqual([...expected.slice(0, 3), ['11-14 08:00', 'Test rest']]);
  });

  test('a series is deleted in all three scopes', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    await createSeries(scene);
    const [first, second, , fourth] = await scene.list(...RANGE);
    if (!first || !second || !fourth) throw new Error('The series is too short');
    await scene.operations.deleteFollowing(fourth, OPTIONS);
    await scene.operations.delete(second, 'none');
    expect(await scene.summarize(...RANGE)).toEqual([
      ['10-23 09:00', 'Test'],
      ['11-06 09:00', 'Test'],
    ]);
    await scene.operations.deleteFollowing(first, OPTIONS);
    expect(await scene.list(...RANGE)).toEqual([]);

    await createSeries(scene);
    const [again] = await scene.list(...RANGE);
    if (again) await scene.operations.deleteSeries(again, OPTIONS);
    expect(await scene.list(...RANGE)).toEqual([]);
  });

  test('creating again after a lost response makes no second event', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const payload = scene.createPayload('2030-11-06T09:00');
    const id = randomUUID();
    failWrite(0, 'lost');
    await expect(scene.operations.create(payload, OPTIONS, id)).rejects.toThrow();
    await scene.operations.create(payload, OPTIONS, id);
    expect(await scene.summarize(...RANGE)).toEqual([['11-06 09:00', 'Test']]);
  });

  test('a failure while a series is split neither doubles nor loses an occurrence', async () => {
    const isOldOrNew = [
      SERIES.map((start) => [start, 'Test']),
      [
        ...SERIES.slice(0, 2).map((start) => [start, 'Test']),
        ...SERIES.slice(2).map((start) => [start.replace('09', '14'), 'Test new']),
      ],
    ];
    for (const failure of ['lost', 'refused', 'unsent'] as const) {
      for (const number of [0, 1]) {
        await post('/__test/reset');
        const scene = await CalendarScene.connect(service.origin, provider);
        await createSeries(scene);
        const [, , third] = await scene.list(...RANGE);
        if (!third) throw new Error('The series is too short');
        const startDateTime = new Date('2030-11-06T14:00').getTime();
        const update = { startDateTime, endDateTime: startDateTime + HOUR, summary: 'Test new' };
        failWrite(number, failure);
        const isWritten = await scene.operations.updateFollowing(third, update, OPTIONS, 'mon').then(
          () => true,
          () => false,
        );
        vi.restoreAllMocks();
        expect([failure, number, await scene.summarize(...RANGE)]).toEqual([
          failure,
          number,
          isOldOrNew[Number(isWritten)],
        ]);
      }
    }
  });
});
