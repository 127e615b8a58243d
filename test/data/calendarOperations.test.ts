/*
 * Runs calendar operations against a service it starts itself and reads the calendar back to see
 * what they left. A test connects a CalendarScene, writes through EventOperations and compares the
 * listed events with literal local times. Two helpers replace the global fetch to break off writes
 * at a chosen point, after which the change is repeated, undone or completed by a second
 * EventOperations. The tests share one service, so they rely on the reset before each of them, and
 * loops that need a fresh calendar per pass reset it themselves.
 */
import { randomUUID } from 'node:crypto';
import { addDays } from 'date-fns';
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CalendarAcl } from '../../src/model/enums/CalendarAcl';
import { CalendarEventAttendeeStatus } from '../../src/model/enums/CalendarEventAttendeeStatus';
import { EventOperations } from '../../src/pages/data/calendar/events/EventOperations';
import type { WriteOptions } from '../../src/pages/data/calendar/events/EventWriter';
import { WriteProgress } from '../../src/pages/data/calendar/events/WriteProgress';
import { GoogleEventWriter } from '../../src/pages/data/calendar/google/GoogleEventWriter';
import { readCalendars } from '../../src/pages/data/calendar/myCalendar/readCalendars';
import type { CalendarEventRecord } from '../../src/pages/data/calendar/records/CalendarEventRecord';
import { CALENDAR_PROVIDERS } from '../../src/pages/data/calendar/records/CalendarProviderRecord';
import { formatDay } from '../../src/pages/data/calendar/records/localDay';
import type { CalendarEventRecurrence } from '../../src/pages/data/calendar/recurrence/CalendarEventRecurrence';
import { startService } from '../../src/service/startService';
import { CalendarScene, stubSignIn } from './CalendarScene';

const OPTIONS: WriteOptions = { sendUpdates: 'none', conference: { record: null } };
const HOUR = 3_600_000;
/**
 * Base for attendees in payloads. Tests spread it and add email and name, and one overrides self
 * to stand for the account's own entry.
 */
const GUEST = {
  phone: '',
  isOrganizer: false,
  self: false,
  status: CalendarEventAttendeeStatus.NEEDS_ACTION,
};

/**
 * The end date still counts: starting on Wednesday 2030-10-23, the rule gives 10-23, 10-30, 11-06,
 * 11-13 and 11-20, the five entries of SERIES. Clocks in Berlin go back on 2030-10-27, so the
 * first occurrence lies in summer time and the other four in winter time. The expected 09:00
 * therefore holds only if the series repeats by local time and not by a fixed number of hours.
 */
const weekly: CalendarEventRecurrence = {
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

/**
 * Goes through the global fetch. While failWrites or endPageDuringWrite is in effect, a call would
 * be counted as a write and could be held back, so the loops below restore the mocks before they
 * reset the service.
 */
const post = (path: string, body: object = {}) =>
  fetch(service.origin + path, { method: 'POST', body: JSON.stringify(body) });

beforeEach(async () => {
  // Date strings such as '2030-11-06T09:00' carry no offset and are read in the zone of the
  // process. It has to match the zone of the weekly rule, or the expected local times would be
  // shifted.
  vi.stubEnv('TZ', 'Europe/Berlin');
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  stubSignIn(service.origin);
  await post('/__test/reset');
  // Sets the service's clock to the present. The invitation test moves that clock forward, and
  // this brings it back for the test that follows.
  await post('/__test/config', { now: Date.now() });
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

/**
 * Makes write requests fail, beginning with the given number, counted from 0. "lost" requests still reach the
 * service.
 */
function failWrites(first: number, failures: number, failure: 'lost' | 'refused' | 'unsent'): void {
  // Keeps the fetch that is in place before the spy. Calling globalThis.fetch inside the mock
  // would call the mock itself without end.
  const { fetch: send } = globalThis;
  let count = 0;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    // Reads and requests to the provider accounts pass through uncounted, so the numbers refer to
    // changes of calendar data and don't shift when a read is added.
    const isWrite = (init?.method ?? 'GET') !== 'GET' && !String(input).includes('/me/calendar_providers');
    const number = isWrite ? count++ : -1;
    // With first 1 and failures 2, write 0 passes, writes 1 and 2 fail, and write 3 passes again.
    // Uncounted requests have the number -1, which is below any first from 0 on.
    if (number < first || number >= first + failures) return send(input, init);
    if (failure === 'refused') return new Response('{}', { status: 500 });
    // A lost request is carried out before the error is thrown, so the caller sees the same error
    // as for an unsent one although the service has changed.
    if (failure === 'lost') await send(input, init);
    throw new TypeError('Failed to fetch');
  });
}

/**
 * Resolves once the write request with the given number is sent, or would be sent. There is never a response, as
 * for a page that is closed.
 */
function endPageDuringWrite(last: number, end: 'sent' | 'unsent'): Promise<void> {
  const { fetch: send } = globalThis;
  let count = 0;
  return new Promise((resolve) => {
    vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
      // The counter only moves for requests other than GET, because the first condition ends the
      // check for reads. Writes before number last pass, while that write and later ones never get
      // an answer. Unlike failWrites, this also counts writes to the provider accounts.
      if ((init?.method ?? 'GET') === 'GET' || count++ < last) return send(input, init);
      if (end === 'sent') await send(input, init);
      resolve();
      // A promise that never settles keeps the operation waiting. An error would instead let it
      // run its own recovery, which a closed page can't do.
      return new Promise(() => {});
    });
  });
}

/**
 * Uses a new id on each call, so a repeated call makes another series and is not taken for a retry
 * of the previous one.
 */
const createSeries = (scene: CalendarScene) =>
  scene.operations.create(
    scene.createPayload('2030-10-23T09:00', { recurrence: weekly }),
    OPTIONS,
    randomUUID(),
  );

const SERIES = ['10-23 09:00', '10-30 09:00', '11-06 09:00', '11-13 09:00', '11-20 09:00'];
const RANGE = ['2030-10-01', '2030-11-30'] as const;

// The tests in this block run once per provider with the same expectations. Tests that concern
// Google alone, or need just one provider, follow after it.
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

    // The update names only the times. Location and description must survive, which is checked on
    // the event that is read again.
    await scene.operations.update(
      event,
      { startDateTime: payload.startDateTime + HOUR, endDateTime: payload.endDateTime + HOUR },
      OPTIONS,
    );
    expect(await scene.summarize(...RANGE)).toEqual([['11-06 10:00', 'Test']]);
    const [moved] = await scene.list(...RANGE);
    expect(moved).toMatchObject({ location: 'Room 1', description: 'Notes' });

    // An all-day event of one day has the same midnight as start and end, so the end names the
    // last day and not the day after. The record passed is still the one read before the first
    // update.
    const day = new Date('2030-11-07T00:00').getTime();
    await scene.operations.update(
      event,
      { startDateTime: day, endDateTime: day, isAllDay: true, location: '' },
      OPTIONS,
    );
    const [allDay] = await scene.list(...RANGE);
    expect(allDay).toMatchObject({ isAllDay: true, start: { date: 7, hour: 0 }, end: { date: 7, hour: 0 } });
    // Providers may report a cleared location as missing or as an empty text, and both are
    // accepted.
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
    // The times given are those of the second occurrence, yet the whole series shifts by the same
    // 90 minutes: 10-30 goes from 09:00 to 10:30, and 10-23 follows to 10:30 on its own day.
    await scene.operations.updateSeries(second, update('2030-10-30T10:30', 'Test all'), OPTIONS, 'mon');
    // Reads the series again, so that the next change starts from the record as it is after the
    // series update.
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
    // The new Thursday series has just one occurrence. The next Thursday would be 11-21, which
    // lies after the end date 11-20. The three earlier events stay, including the one moved by
    // itself to 10-31.
    expect(await scene.summarize(...RANGE)).toEqual([...expected.slice(0, 3), ['11-14 08:00', 'Test rest']]);
  });

  test('a series is deleted in all three scopes', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    await createSeries(scene);
    const [first, second, , fourth] = await scene.list(...RANGE);
    if (!first || !second || !fourth) throw new Error('The series is too short');
    // Leaves 10-23, 10-30 and 11-06. Deleting the second one by itself then leaves the gap at
    // 10-30 that is expected below.
    await scene.operations.deleteFollowing(fourth, OPTIONS);
    await scene.operations.delete(second, 'none');
    expect(await scene.summarize(...RANGE)).toEqual([
      ['10-23 09:00', 'Test'],
      ['11-06 09:00', 'Test'],
    ]);
    // Deleting from the first occurrence on leaves nothing of the series, so the calendar must be
    // empty and not keep a series without occurrences.
    await scene.operations.deleteFollowing(first, OPTIONS);
    expect(await scene.list(...RANGE)).toEqual([]);

    await createSeries(scene);
    const [again] = await scene.list(...RANGE);
    if (again) await scene.operations.deleteSeries(again, OPTIONS);
    expect(await scene.list(...RANGE)).toEqual([]);
  });

  test.each([
    ['a timed', false],
    ['an all-day', true],
  ])('%s series is changed and ended from an event on that was moved by itself', async (_, isAllDay) => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const getTimes = (start: string) => {
      const startDateTime = new Date(`${start}T${isAllDay ? '00' : '09'}:00`).getTime();
      return { startDateTime, endDateTime: isAllDay ? startDateTime : startDateTime + HOUR, isAllDay };
    };
    // The times from getTimes have to come last in the spread, because they replace those that
    // createPayload has set.
    const payload = { ...scene.createPayload('', { recurrence: weekly }), ...getTimes('2030-10-23') };
    await scene.operations.create(payload, OPTIONS, randomUUID());
    // Cuts off the time of day, so that one list of expected days fits both the timed and the
    // all-day series.
    const summarizeDays = async () =>
      (await scene.summarize(...RANGE)).map(([start, summary]) => `${start.slice(0, 5)} ${summary}`);
    // Returns the event at the same index after the move. This works only while a move doesn't
    // change the order: 11-06 may go to 11-08 because the next event is on 11-13.
    const move = async (index: number, to: string) => {
      const event = (await scene.list(...RANGE))[index];
      if (event) await scene.operations.update(event, getTimes(to), OPTIONS);
      return (await scene.list(...RANGE))[index] ?? expect.unreachable();
    };

    // The event now lies two days after its regular day. An operation from this event on has to
    // split the series at 11-06, the day it had in the series, and not at 11-08.
    const third = await move(2, '2030-11-08');
    const update = { ...getTimes('2030-11-08'), summary: 'Test 2' };
    await scene.operations.updateFollowing(third, update, OPTIONS, 'mon');
    // The series and the event each keep their day, because only the title was changed.
    expect(await summarizeDays()).toEqual([
      '10-23 Test',
      '10-30 Test',
      '11-08 Test 2',
      '11-13 Test 2',
      '11-20 Test 2',
    ]);
    // Only 10-30, moved to 11-01, is removed here, as the events from 11-08 on have belonged to a
    // series of their own since the split.
    await scene.operations.deleteFollowing(await move(1, '2030-11-01'), OPTIONS);
    // The list is now 10-23, 11-08, 11-13 and 11-20, so index 2 is 11-13. It moves to a day before
    // its regular one, and both it and 11-20 must go.
    await scene.operations.deleteFollowing(await move(2, '2030-11-12'), OPTIONS);
    expect(await summarizeDays()).toEqual(['10-23 Test', '11-08 Test 2']);
  });

  test('what was changed in single later events stays when a series is changed from an event on', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    await createSeries(scene);
    const [, second, third, fourth, fifth] = await scene.list(...RANGE);
    if (!second || !third || !fourth || !fifth) throw new Error('The series is too short');
    const at = (start: string) => {
      const startDateTime = new Date(start).getTime();
      return { startDateTime, endDateTime: startDateTime + HOUR };
    };
    await scene.operations.delete(third, 'none');
    const ownTexts = { summary: 'Test guest', location: 'Hall', description: 'Bring cake' };
    // The time equals the regular one, so only the texts of this event are its own. It must later
    // follow the series to 10:00 and keep its texts.
    await scene.operations.update(fourth, { ...at('2030-11-13T09:00'), ...ownTexts }, OPTIONS);
    const attendees = [{ ...GUEST, email: 'mia@example.com', name: 'Mia' }];
    // Here the time and the guests are its own. The event must later stay at 11-19 16:00 with its
    // guest, but take over the new title and location.
    await scene.operations.update(fifth, { ...at('2030-11-19T16:00'), attendees }, OPTIONS);

    const update = { ...at('2030-10-30T10:00'), summary: 'Test 2', location: 'Room 2' };
    await scene.operations.updateFollowing(second, update, OPTIONS, 'mon');
    // The deleted 11-06 must not come back when the later part of the series is written anew.
    expect(await scene.summarize(...RANGE)).toEqual([
      ['10-23 09:00', 'Test'],
      ['10-30 10:00', 'Test 2'],
      ['11-13 10:00', 'Test guest'],
      ['11-19 16:00', 'Test 2'],
    ]);
    const [, , guest, last] = await scene.list(...RANGE);
    expect([guest?.location, guest?.description, last?.location]).toEqual(['Hall', 'Bring cake', 'Room 2']);
    const guests = [guest, last].map((event) => event?.attendees.map(({ email }) => email));
    // The list may hold further addresses besides the invited one, so only Mia's presence is
    // required.
    expect(guests).toEqual([[], expect.arrayContaining(['mia@example.com'])]);
  });

  test('creating again after a lost response makes no second event', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const payload = scene.createPayload('2030-11-06T09:00');
    const id = randomUUID();
    failWrites(0, 1, 'lost');
    await expect(scene.operations.create(payload, OPTIONS, id)).rejects.toThrow();
    // The first attempt has reached the service in spite of its error. The same id lets the second
    // one recognise that event, and a new id would leave two.
    await scene.operations.create(payload, OPTIONS, id);
    expect(await scene.summarize(...RANGE)).toEqual([['11-06 09:00', 'Test']]);

    // The user has corrected the form in the meantime.
    const corrected = scene.createPayload('2030-11-13T10:00', { summary: 'Test 2', recurrence: weekly });
    // The last argument holds the payloads already tried under this id. The event from the first
    // payload must be replaced, so nothing remains on 11-06, and the weekly rule gives 11-13 and
    // 11-20 up to its end date.
    await scene.operations.create(corrected, OPTIONS, id, [payload]);
    const weeks = ['11-13 10:00', '11-20 10:00'];
    expect(await scene.summarize(...RANGE)).toEqual(weeks.map((start) => [start, 'Test 2']));
    await scene.operations.create({ ...payload, summary: 'Test 3' }, OPTIONS, id, [payload, corrected]);
    expect(await scene.summarize(...RANGE)).toEqual([['11-06 09:00', 'Test 3']]);
  });

  test('a failure while a series is split neither doubles nor loses an occurrence', async () => {
    // The position is the meaning: 0 is the calendar before the change, 1 the one after it. In
    // '11-06 09:00', the replacement finds the hour and gives '11-06 14:00', as no day or month in
    // SERIES contains 09.
    const isOldOrNew = [
      SERIES.map((start) => [start, 'Test']),
      [
        ...SERIES.slice(0, 2).map((start) => [start, 'Test']),
        ...SERIES.slice(2).map((start) => [start.replace('09', '14'), 'Test new']),
      ],
    ];
    for (const failure of ['lost', 'refused', 'unsent'] as const) {
      // Each pair is the first failing write and the number of failures in a row. With two, the
      // first request sent to recover from a failure can fail as well.
      for (const [first, count] of [
        [0, 1],
        [0, 2],
        [1, 1],
        [1, 2],
      ] as const) {
        // The hook before each test runs once for all these passes, so the series of the previous
        // pass has to be removed here.
        await post('/__test/reset');
        const scene = await CalendarScene.connect(service.origin, provider);
        await createSeries(scene);
        const [, , third] = await scene.list(...RANGE);
        if (!third) throw new Error('The series is too short');
        const startDateTime = new Date('2030-11-06T14:00').getTime();
        const update = { startDateTime, endDateTime: startDateTime + HOUR, summary: 'Test new' };
        failWrites(first, count, failure);
        // Turns the outcome into an index for isOldOrNew: a rejected change must leave the old
        // calendar, a fulfilled one the new one. The failure, first and count are part of the
        // compared value, so a mismatch names its case.
        const isWritten = await scene.operations.updateFollowing(third, update, OPTIONS, 'mon').then(
          () => true,
          () => false,
        );
        vi.restoreAllMocks();
        // What can't be undone at once is undone a few seconds later.
        await expect
          .poll(async () => [failure, first, count, await scene.summarize(...RANGE)])
          .toEqual([failure, first, count, isOldOrNew[Number(isWritten)]]);
      }
    }
  });

  test('a change during which the page ends is completed by the next page, and only once', async () => {
    const at = (start: string) => {
      const startDateTime = new Date(start).getTime();
      return { startDateTime, endDateTime: startDateTime + HOUR, summary: 'Test new' };
    };
    const list = (days: readonly string[], summary: string) => days.map((day) => [day, summary]);
    const changed = SERIES.map((start) => start.replace('09', '14'));
    const id = randomUUID();
    type Change = (
      operations: EventOperations,
      scene: CalendarScene,
      series: CalendarEventRecord[],
    ) => unknown;
    // Pairs the calendar expected in the end with the change that leads to it. Each change runs
    // twice per pass, by the interrupted page and by the next one, and must give the same result
    // as a single run.
    const changes: [expected: string[][], Change][] = [
      [
        [...list(SERIES, 'Test'), ['11-21 14:00', 'Test']],
        (operations, scene) => operations.create(scene.createPayload('2030-11-21T14:00'), OPTIONS, id),
      ],
      [
        [...list(SERIES.slice(0, 4), 'Test'), ['11-20 14:00', 'Test new']],
        (operations, _, [, , , , last]) => last && operations.update(last, at('2030-11-20T14:00'), OPTIONS),
      ],
      [
        list(SERIES.slice(0, 2), 'Test'),
        (operations, _, [, , third]) => third && operations.deleteFollowing(third, OPTIONS),
      ],
      [
        [...list(SERIES.slice(0, 2), 'Test'), ...list(changed.slice(2), 'Test new')],
        (operations, _, [, , third]) =>
          third && operations.updateFollowing(third, at('2030-11-06T14:00'), OPTIONS, 'mon'),
      ],
      [
        list(changed, 'Test new'),
        (operations, _, [first]) =>
          first && operations.updateFollowing(first, at('2030-10-23T14:00'), OPTIONS, 'mon'),
      ],
    ];
    for (const [expected, change] of changes) {
      for (const end of ['sent', 'unsent'] as const) {
        for (const number of [0, 1]) {
          await post('/__test/reset');
          const scene = await CalendarScene.connect(service.origin, provider);
          await createSeries(scene);
          const series = await scene.list(...RANGE);
          // Takes the value that the first page reports through its WriteProgress. It is all that
          // the next page gets from the first one besides the id and the records.
          let replaced: string | undefined;
          const hasEnded = endPageDuringWrite(number, end);
          const progress = new WriteProgress(id, undefined, (value) => {
            replaced = value;
          });
          const first = new EventOperations(scene.record, scene.token, { progress });
          // A change that needs a single write never reaches write 1, and hasEnded then stays
          // pending. The race goes on when the change itself is done, and the next page repeats a
          // change that is already complete.
          await Promise.race([hasEnded, change(first, scene, series)]);
          vi.restoreAllMocks();
          // The time lies an hour ahead, so that what the first page has just written doesn't
          // count as somebody else's change. The test on conflicts passes 0 instead and expects a
          // rejection.
          const next = new EventOperations(scene.record, scene.token, {
            conflictsSince: Date.now() + HOUR,
            progress: new WriteProgress(id, replaced),
          });
          // Gets the records read before the first attempt, not fresh ones, so the operation has
          // to find out by itself what has already been written.
          await change(next, scene, series);
          expect([end, number, await scene.summarize(...RANGE)]).toEqual([end, number, expected]);
        }
      }
    }
  });

  test('an invitation is answered after the access token has expired', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const { calendars, readEvents } = await readCalendars(scene.record, scene.token);
    const range = [
      formatDay(addDays(Date.now(), -7).getTime()),
      formatDay(addDays(Date.now(), 14).getTime()),
    ] as const;
    const readAll = async () => {
      const { signal } = new AbortController();
      return (await Promise.all(calendars.map(({ id }) => readEvents(id, range, signal)))).flat();
    };
    const { NEEDS_ACTION, TENTATIVE } = CalendarEventAttendeeStatus;
    const invitation = (await readAll()).find(
      ({ responseRequested, responseStatus }) => responseRequested && responseStatus === NEEDS_ACTION,
    );
    if (!invitation) throw new Error('There is no invitation');
    // Moves only the service's clock, two hours ahead, so that the access token has run out there
    // while the time in this process stays the same.
    await post('/__test/config', { now: Date.now() + 2 * HOUR });
    await scene.operations.answer(invitation, TENTATIVE);
    const answered = (await readAll()).find(({ id }) => id === invitation.id);
    expect(answered?.responseStatus).toBe(TENTATIVE);
  });
});

test('a change that never arrived fails on the next page if somebody else has changed the event since', async () => {
  const scene = await CalendarScene.connect(service.origin, 'google');
  await scene.operations.create(scene.createPayload('2030-11-06T09:00'), OPTIONS, randomUUID());
  const [event] = await scene.list(...RANGE);
  if (!event) return expect.unreachable();
  // Records hold the start as a text, while updates take milliseconds.
  const startDateTime = Date.parse(event.startDateTime);
  const rename = (operations: EventOperations, summary: string) =>
    operations.update(event, { summary, startDateTime, endDateTime: startDateTime + HOUR }, OPTIONS);

  const hasEnded = endPageDuringWrite(0, 'unsent');
  const first = new WriteProgress();
  // Not awaited, because this change never settles. Waiting for hasEnded instead makes sure that
  // its write was due before the other change is made.
  void rename(new EventOperations(scene.record, scene.token, { progress: first }), 'Test mine');
  await hasEnded;
  vi.restoreAllMocks();
  await rename(scene.operations, 'Test theirs');

  // The next page starts a day later.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 24 * HOUR);
  const progress = new WriteProgress(first.id, first.replaced);
  // Continues the first change under its id. As that write never arrived and the title has changed
  // since, repeating it would overwrite 'Test theirs', so it must be rejected.
  const next = new EventOperations(scene.record, scene.token, { conflictsSince: 0, progress });
  await expect(rename(next, 'Test mine')).rejects.toThrow();
  expect(await scene.summarize(...RANGE)).toEqual([['11-06 09:00', 'Test theirs']]);
});

test('a Google event moves to another calendar, also if the response is lost', async () => {
  const scene = await CalendarScene.connect(service.origin, 'google');
  await createSeries(scene);
  const [, occurrence] = await scene.list(...RANGE);
  const { calendars } = await readCalendars(scene.record, scene.token);
  const other = calendars.find(({ isPrimary, acl }) => !isPrimary && acl === CalendarAcl.OWNER);
  if (!occurrence || !other) throw new Error('There is nothing to move');
  failWrites(0, 1, 'lost');
  // Given one occurrence, the operation moves the whole series. It must also succeed although its
  // first write throws, because the service has carried the move out.
  await scene.operations.move(occurrence, other.id);
  expect(await scene.list(...RANGE)).toEqual([]);
  const moved = new CalendarScene(scene.token, scene.record, other.id);
  expect(await moved.summarize(...RANGE)).toEqual(SERIES.map((start) => [start, 'Test']));
});

test('a response to one Google event stays when its series is changed from an earlier event on', async () => {
  const scene = await CalendarScene.connect(service.origin, 'google');
  const { ACCEPTED, DECLINED } = CalendarEventAttendeeStatus;
  const attendees = [{ ...GUEST, email: scene.calendarId, name: 'Anna', self: true }];
  const payload = scene.createPayload('2030-10-23T09:00', { recurrence: weekly, attendees });
  await scene.operations.create(payload, OPTIONS, randomUUID());
  const [, second, , fourth] = await scene.list(...RANGE);
  if (!second || !fourth) throw new Error('The series is too short');
  // Answers this one occurrence, so its response differs from that of the series. If it can't be
  // read, nothing is answered and the last check fails.
  await (await new GoogleEventWriter(scene.record).read(fourth))?.answer(DECLINED);

  const startDateTime = Date.parse(second.startDateTime) + HOUR;
  const update = { startDateTime, endDateTime: startDateTime + HOUR };
  await scene.operations.updateFollowing(second, update, OPTIONS, 'mon');
  const responses = (await scene.list(...RANGE)).map(({ responseStatus }) => responseStatus);
  // The events from the second on are an hour later now, and still only the fourth is declined.
  // The response has to be carried over to the changed series.
  expect(responses).toEqual([ACCEPTED, ACCEPTED, ACCEPTED, DECLINED, ACCEPTED]);
});
