/*
 * Changes repeating events through the calendar operations of each provider and compares the
 * calendar that results with one computed from tables. One service runs for all tests and is reset
 * before each. The main test crosses three tables: what the series looks like, how an event is
 * changed, and which of the five Wednesdays the change reaches. Each round creates a series,
 * changes its third event, lists the calendar as text, and deletes what is left. The process time
 * zone is shared state: it is switched while a series is created and has to return to the user's
 * zone before an edit. The later tests cover moved events, new rules, clock changes, video links
 * and a failed write.
 */
import { randomUUID } from 'node:crypto';
import { TZDate } from '@date-fns/tz';
import { addDays, format } from 'date-fns';
import { uniqBy } from 'es-toolkit';
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { WeekdayShort } from '../../src/model/enums/WeekdayShort';
import { createWriter } from '../../src/pages/data/calendar/events/EventOperations';
import type { WriteOptions } from '../../src/pages/data/calendar/events/EventWriter';
import type { CalendarEventRecord } from '../../src/pages/data/calendar/records/CalendarEventRecord';
import { CALENDAR_PROVIDERS } from '../../src/pages/data/calendar/records/CalendarProviderRecord';
import type { EventUpdatePayload } from '../../src/pages/data/calendar/records/EventFormPayload';
import type { ExternalCalendarItem } from '../../src/pages/data/calendar/records/MyCalendarEvent';
import type { CalendarEventRecurrence } from '../../src/pages/data/calendar/recurrence/CalendarEventRecurrence';
import { moveEvent } from '../../src/pages/screens/calendar/drag/calendarDrop';
import { startService } from '../../src/service/startService';
import { CalendarScene, stubSignIn } from './CalendarScene';

const OPTIONS: WriteOptions = { sendUpdates: 'none', conference: { record: null } };
const HOUR = 3_600_000;
const USER_ZONE = 'Europe/Berlin';

/** Five Wednesdays. The clocks of Berlin change after the first one, and those of New York after the second one. */
const WEDNESDAYS = ['10-23', '10-30', '11-06', '11-13', '11-20'];
/**
 * Wider than the series on both sides, so a repetition too early or too late shows up in the list.
 */
const RANGE = ['2030-10-01', '2030-11-30'] as const;

const service = await startService({ hasTestControls: true });
afterAll(() => service.close());

beforeEach(async () => {
  // Dates without a zone, `format` and `addDays` use the local zone, so the results would
  // otherwise depend on the machine that runs the tests.
  vi.stubEnv('TZ', USER_ZONE);
  vi.stubEnv('VELMO_SERVICE_URL', service.origin);
  stubSignIn(service.origin);
  await fetch(`${service.origin}/__test/reset`, { method: 'POST' });
});
afterEach(() => vi.unstubAllEnvs());

/** Describes the events as their time zone shows them, as in "11-06 22:00–11-07 02:00 Test" or "11-06–11-07 Test". */
async function describeEvents(scene: CalendarScene, zone = USER_ZONE): Promise<string[]> {
  // All-day events are read in the user's zone whatever `zone` says, because their times stand for
  // days there. Only timed events are shown in the zone of their series.
  return (await scene.list(...RANGE)).map(({ startDateTime, endDateTime, isAllDay, summary }) => {
    const pattern = isAllDay ? 'MM-dd' : 'MM-dd HH:mm';
    const show = (time: string) => format(new TZDate(Date.parse(time), isAllDay ? USER_ZONE : zone), pattern);
    return `${show(startDateTime)}–${show(endDateTime)} ${summary}`;
  });
}

/**
 * Repeats on one weekday until 20 November inclusive. From 23 October that gives five Wednesdays,
 * but a Friday rule ends on 15 November, because the 22nd is too late.
 */
const createWeekly = (day: WeekdayShort, timezone = USER_ZONE): CalendarEventRecurrence => ({
  type: 'weekly',
  repeatEvery: 1,
  weekStartOn: 'mon',
  daysOfWeek: [day],
  timezone,
  terminationType: 'date',
  terminationDate: '2030-11-20',
});

/**
 * Creates a series from 23 October on and returns the events in range, so index 2 is 6 November.
 * The calendar has to be empty before, or the index would point at something else.
 */
async function createSeries(
  scene: CalendarScene,
  { start, hours, zone = USER_ZONE }: Pick<Kind, 'start' | 'hours' | 'zone'>,
): Promise<CalendarEventRecord[]> {
  // An event gets the time zone of the computer on which it is created.
  vi.stubEnv('TZ', zone);
  const recurrence = createWeekly('wed', zone);
  const isAllDay = start === null;
  const payload = scene.createPayload(`2030-10-23T${start ?? '00:00'}`, { recurrence, isAllDay });
  // The end of an all-day event is its last day, not the day after. So 72 hours add 72 / 24 - 1 =
  // 2 days, from 23 to 25 October, and 24 hours add none.
  const endDateTime = isAllDay
    ? addDays(payload.startDateTime, hours / 24 - 1).getTime()
    : payload.startDateTime + hours * HOUR;
  await scene.operations.create({ ...payload, endDateTime }, OPTIONS, randomUUID());
  // The edits that follow are made by the user in Berlin, even if the series belongs to New York.
  vi.stubEnv('TZ', USER_ZONE);
  return scene.list(...RANGE);
}

interface Kind {
  /** The time of day at which the series begins in its own time zone. Null for all day. */
  readonly start: string | null;
  /**
   * The length of each event. For all-day kinds it must be a multiple of 24.
   */
  readonly hours: number;
  readonly zone?: string;
  /** The times of each event in the series' own zone, with the number of days from its start to its end. */
  readonly before: Times;
  /**
   * The times after "two hours later". All-day kinds keep theirs, as they have no time of day to
   * shift.
   */
  readonly afterMove: Times;
  readonly afterResize: Times;
}

/**
 * Both times are empty for all-day events. The days count from the first to the last day, so 0
 * means that the event ends on the day it starts.
 */
type Times = readonly [start: string, end: string, days: number];

/**
 * The expected times are written out instead of computed, so they don't repeat the arithmetic
 * under test. "26 hours" from 09:00 ends at 11:00 one day later. Two hours more on its end give
 * 13:00, while a move gives 11:00 to 13:00.
 */
const KINDS: Record<string, Kind> = {
  timed: {
    start: '09:00',
    hours: 1,
    before: ['09:00', '10:00', 0],
    afterMove: ['11:00', '12:00', 0],
    afterResize: ['09:00', '12:00', 0],
  },
  'all day': {
    start: null,
    hours: 24,
    before: ['', '', 0],
    afterMove: ['', '', 0],
    afterResize: ['', '', 2],
  },
  'several whole days': {
    start: null,
    hours: 72,
    before: ['', '', 2],
    afterMove: ['', '', 2],
    afterResize: ['', '', 4],
  },
  'over midnight': {
    start: '20:00',
    hours: 6,
    before: ['20:00', '02:00', 1],
    afterMove: ['22:00', '04:00', 1],
    afterResize: ['20:00', '04:00', 1],
  },
  '26 hours': {
    start: '09:00',
    hours: 26,
    before: ['09:00', '11:00', 1],
    afterMove: ['11:00', '13:00', 1],
    afterResize: ['09:00', '13:00', 1],
  },
  // These events take place on Wednesdays in New York, but on Thursdays for the user.
  'in another zone': {
    start: '19:30',
    hours: 1,
    zone: 'America/New_York',
    before: ['19:30', '20:30', 0],
    afterMove: ['21:30', '22:30', 0],
    afterResize: ['19:30', '22:30', 0],
  },
};

/**
 * Builds the text that `describeEvents` should return. '10-23' with ['20:00', '02:00', 1] gives
 * "10-23 20:00–10-24 02:00 Test". Trimming removes the space that an empty time leaves, so an
 * all-day event reads "10-23–10-23 Test".
 */
const show = (day: string, [start, end, days]: Times, summary: string) => {
  const last = format(addDays(new Date(`2030-${day}T00:00`), days), 'MM-dd');
  return `${`${day} ${start}`.trim()}–${`${last} ${end}`.trim()} ${summary}`;
};

/**
 * Brings a listed event into the form that the drag code takes, with times in milliseconds instead
 * of strings.
 */
const toItem = (entity: CalendarEventRecord): ExternalCalendarItem => ({
  type: 'external',
  entity,
  isAllDay: entity.isAllDay,
  startDateTime: Date.parse(entity.startDateTime),
  endDateTime: Date.parse(entity.endDateTime),
});

/** Returns what a drag and the arrow keys send. */
function moveTo(item: ExternalCalendarItem, start: number): EventUpdatePayload {
  // Any other kind of change fails the test at this point, and the return type narrows to the
  // payload of an event.
  const change = moveEvent(item, start, item.isAllDay);
  return change.type === 'event' ? change.payload : expect.unreachable();
}

/**
 * One kind of edit. `getPayload` makes what is sent for the chosen event, and `getTimes` picks the
 * times expected for each event that the edit reaches.
 */
interface Way {
  readonly scopes: readonly (keyof typeof SCOPES)[];
  getPayload(item: ExternalCalendarItem): EventUpdatePayload;
  getTimes(kind: Kind): Times;
  /**
   * By how many days each changed event moves. Zero if left out.
   */
  readonly days?: number;
  readonly summary?: string;
}

const WAYS: Record<string, Way> = {
  'two hours later': {
    scopes: ['this', 'following', 'all'],
    // An all-day event is dropped on its own start, which must change nothing.
    getPayload: (item) => moveTo(item, item.startDateTime + (item.isAllDay ? 0 : 2 * HOUR)),
    getTimes: ({ afterMove }) => afterMove,
  },
  // All events can't move to another day at once.
  'a day later': {
    scopes: ['this', 'following'],
    // Adds a calendar day instead of 24 hours, so the time of day stays the same across a clock
    // change.
    getPayload: (item) => moveTo(item, addDays(item.startDateTime, 1).getTime()),
    getTimes: ({ before }) => before,
    days: 1,
  },
  longer: {
    scopes: ['this', 'following', 'all'],
    // The start is sent unchanged. Only the end moves, by two days or by two hours.
    getPayload: ({ startDateTime, endDateTime, isAllDay }) => ({
      startDateTime,
      endDateTime: isAllDay ? addDays(endDateTime, 2).getTime() : endDateTime + 2 * HOUR,
      isAllDay,
    }),
    getTimes: ({ afterResize }) => afterResize,
  },
  // The form sends all fields.
  'another title': {
    scopes: ['this', 'following', 'all'],
    // Times equal to the old ones must not count as a move, and the unchanged fields must not
    // disturb the other events of the series.
    getPayload: ({ startDateTime, endDateTime, isAllDay, entity }) => ({
      startDateTime,
      endDateTime,
      isAllDay,
      summary: 'Test new',
      description: entity.description,
      location: entity.location ?? '',
      attendees: entity.attendees,
    }),
    getTimes: ({ before }) => before,
    summary: 'Test new',
  },
};

/**
 * Positions in `WEDNESDAYS`, the first included and the last excluded. The edit always starts from
 * index 2, so "following" covers 6, 13 and 20 November, and "all" also the two before.
 */
const SCOPES = { this: [2, 3], following: [2, 5], all: [0, 5] } as const;

async function change(
  { operations }: CalendarScene,
  event: CalendarEventRecord,
  payload: EventUpdatePayload,
  scope: keyof typeof SCOPES,
): Promise<void> {
  // A single event needs no start of the week. The two operations that rewrite a series get
  // Monday, the same as in `createWeekly`.
  if (scope === 'this') await operations.update(event, payload, OPTIONS);
  else if (scope === 'all') await operations.updateSeries(event, payload, OPTIONS, 'mon');
  else await operations.updateFollowing(event, payload, OPTIONS, 'mon');
}

describe.each(CALENDAR_PROVIDERS)('%s', (provider) => {
  test.each(Object.entries(KINDS))('%s: every change applies to the chosen events only', async (_, kind) => {
    // Collected over all rounds and compared once at the end, so one failure shows every
    // combination that differs. The name and the scope at the front of each row tell them apart.
    const results: string[][] = [];
    const expected: string[][] = [];
    const scene = await CalendarScene.connect(service.origin, provider);
    for (const [name, { scopes, getPayload, getTimes, days = 0, summary = 'Test' }] of Object.entries(WAYS)) {
      for (const scope of scopes) {
        // The third event has two before it and two after it, so a change that reaches too far in
        // either direction is noticed.
        const event = (await createSeries(scene, kind))[2] ?? expect.unreachable();
        await change(scene, event, getPayload(toItem(event)), scope);
        results.push([name, scope, ...(await describeEvents(scene, kind.zone))]);
        const [from, to] = SCOPES[scope];
        // Computes the list as it should be. For "a day later" with "following", the events of 6
        // and 13 November go to the 7th and 14th. The one of the 20th would land on the 21st,
        // after the end of the series, so its empty array vanishes in `flat`. A single event isn't
        // bound by that end.
        const after = WEDNESDAYS.map((day, index) => {
          if (index < from || index >= to) return show(day, kind.before, 'Test');
          // Month and day are padded to two digits, so comparing the strings compares the dates.
          const newDay = format(addDays(new Date(`2030-${day}T00:00`), days), 'MM-dd');
          // The series still ends on 20 November.
          return scope === 'this' || newDay <= '11-20' ? show(newDay, getTimes(kind), summary) : [];
        });
        expected.push([name, scope, ...after.flat()]);
        // "following" can split the series in two. One event for each series ID is enough to
        // delete them all, and the next round needs an empty calendar.
        const left = uniqBy(await scene.list(...RANGE), ({ recurrentId }) => recurrentId);
        for (const other of left) await scene.operations.deleteSeries(other, OPTIONS);
      }
    }
    expect(results).toEqual(expected);
  });

  /** The third event was moved by itself, in this table to `day` at 15:00. It now takes two hours. */
  test.each(['10-28', '11-08'])('an event that was moved by itself to %s', async (day) => {
    const scene = await CalendarScene.connect(service.origin, provider);
    // The times that an edit of the moved event sends, on its own day and not on the original
    // Wednesday.
    const at = (time: string, hours: number) => {
      const startDateTime = new Date(`2030-${day}T${time}`).getTime();
      return { startDateTime, endDateTime: startDateTime + hours * HOUR };
    };
    const own = `${day} 15:00–${day} 17:00`;
    const regular = (index: number, time = '09:00–10:00', summary = 'Test') => {
      const [start, end] = time.split('–');
      return `${WEDNESDAYS[index]} ${start}–${WEDNESDAYS[index]} ${end} ${summary}`;
    };
    // The third regular event is skipped, since the moved one takes its place.
    const [first, second, , fourth, fifth] = WEDNESDAYS.map((_, index) => regular(index));
    const list = (title: string, time: string) => [3, 4].map((index) => regular(index, time, title));
    // A new start is taken over as a time of day: moving the event from 15:00 to 16:00 puts the
    // others at 16:00 too, but they keep their one hour. A new length is taken over as a length:
    // three hours turn 09:00–10:00 into 09:00–12:00, with the start untouched. The moved event
    // keeps its day throughout. "Following" goes by the place in the series: the event moved to 28
    // October is still the third, so the second, on the 30th, stays.
    const rows: [string, Change: (event: CalendarEventRecord) => Promise<void>, string[]][] = [
      [
        'title, this',
        (event) => change(scene, event, { ...at('15:00', 2), summary: 'Test new' }, 'this'),
        [first, second, `${own} Test new`, fourth, fifth] as string[],
      ],
      [
        'title, following',
        (event) => change(scene, event, { ...at('15:00', 2), summary: 'Test new' }, 'following'),
        [first, second, `${own} Test new`, ...list('Test new', '09:00–10:00')] as string[],
      ],
      [
        'title, all',
        (event) => change(scene, event, { ...at('15:00', 2), summary: 'Test new' }, 'all'),
        [
          regular(0, undefined, 'Test new'),
          regular(1, undefined, 'Test new'),
          `${own} Test new`,
          ...list('Test new', '09:00–10:00'),
        ],
      ],
      [
        'an hour later, following',
        (event) => change(scene, event, at('16:00', 2), 'following'),
        [first, second, `${day} 16:00–${day} 18:00 Test`, ...list('Test', '16:00–17:00')] as string[],
      ],
      [
        'an hour later, all',
        (event) => change(scene, event, at('16:00', 2), 'all'),
        [
          regular(0, '16:00–17:00'),
          regular(1, '16:00–17:00'),
          `${day} 16:00–${day} 18:00 Test`,
          ...list('Test', '16:00–17:00'),
        ],
      ],
      [
        'longer, all',
        (event) => change(scene, event, at('15:00', 3), 'all'),
        [
          regular(0, '09:00–12:00'),
          regular(1, '09:00–12:00'),
          `${day} 15:00–${day} 18:00 Test`,
          ...list('Test', '09:00–12:00'),
        ],
      ],
      [
        'deleted with the following',
        (event) => scene.operations.deleteFollowing(event, OPTIONS),
        [first, second] as string[],
      ],
    ];
    const results: string[][] = [];
    for (const [name, edit] of rows) {
      const third = (await createSeries(scene, KINDS.timed as Kind))[2] ?? expect.unreachable();
      await scene.operations.update(third, at('15:00', 2), OPTIONS);
      // Looked up again by ID, because the edit needs the event as it is after the move, and its
      // index may differ: 28 October comes before the second event.
      const moved = (await scene.list(...RANGE)).find(({ id }) => id === third.id) ?? expect.unreachable();
      await edit(moved);
      results.push([name, ...(await describeEvents(scene)).toSorted()]);
      const left = uniqBy(await scene.list(...RANGE), ({ recurrentId }) => recurrentId);
      for (const other of left) await scene.operations.deleteSeries(other, OPTIONS);
    }
    // Both sides are sorted, as the moved event takes another place in the list for each of the
    // two days.
    expect(results).toEqual(rows.map(([name, , expected]) => [name, ...expected.toSorted()]));
  });

  test.each<[string, EventUpdatePayload['recurrence'], keyof typeof SCOPES, string[]]>([
    ['another weekday', createWeekly('fri'), 'all', ['10-25', '11-01', '11-08', '11-15']],
    ['another weekday', createWeekly('fri'), 'following', ['10-23', '10-30', '11-08', '11-15']],
    ['no repetition', null, 'following', ['10-23', '10-30', '11-06']],
  ])('%s (%j) for %s', async (_, recurrence, scope, days) => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const third = (await createSeries(scene, KINDS.timed as Kind))[2] ?? expect.unreachable();
    // The times stay those of the Wednesday, so the new rule alone has to decide on which days the
    // events fall.
    const [startDateTime, endDateTime] = [Date.parse(third.startDateTime), Date.parse(third.endDateTime)];
    await change(scene, third, { startDateTime, endDateTime, recurrence }, scope);
    expect(await describeEvents(scene)).toEqual(days.map((day) => `${day} 09:00–${day} 10:00 Test`));
    // Some calendar programs also show the start of a series on a day on which its rule doesn't repeat.
    const [first] = await scene.list(...RANGE);
    // Reads the stored event that carries the rule, as the list only holds its single occurrences.
    // With Fridays for all, it must start on 25 October and no longer on the 23rd.
    const master = await createWriter(scene.record, scene.token).read({
      calendarId: scene.calendarId,
      id: first?.recurrentId ?? '',
      canonicalUrl: first?.canonicalUrl ?? '',
    });
    expect(master?.start).toBe(Date.parse(first?.startDateTime ?? ''));
  });

  test('a new event with a rule for another weekday begins on that day', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    // 6 November is a Wednesday, so the first event has to fall on the 8th. The rule ends before a
    // third Friday.
    const payload = scene.createPayload('2030-11-06T09:00', { recurrence: createWeekly('fri') });
    await scene.operations.create(payload, OPTIONS, randomUUID());
    expect(await scene.summarize(...RANGE)).toEqual([
      ['11-08 09:00', 'Test'],
      ['11-15 09:00', 'Test'],
    ]);
  });

  test('events keep their length if they move out of a night in which the clocks change', async () => {
    const scene = await CalendarScene.connect(service.origin, provider);
    const payload = scene.createPayload('2030-10-19T22:00', { recurrence: createWeekly('sat') });
    const night = { ...payload, endDateTime: payload.startDateTime + 8 * HOUR };
    await scene.operations.create(night, OPTIONS, randomUUID());
    // The second event runs from 26 to 27 October, the night in which Berlin sets its clocks back.
    const [, second = expect.unreachable()] = await scene.list(...RANGE);
    // A calendar day later is 22:00 again, whereas 24 hours would lead to 21:00.
    const nextDay = addDays(Date.parse(second.startDateTime), 1).getTime();
    await change(scene, second, moveTo(toItem(second), nextDay), 'following');
    // The first event lies before the split and isn't part of the check.
    expect((await describeEvents(scene)).slice(1)).toEqual([
      // The clocks were set back, so that eight hours ended at five o'clock.
      '10-27 22:00–10-28 05:00 Test',
      '11-03 22:00–11-04 06:00 Test',
      '11-10 22:00–11-11 06:00 Test',
      '11-17 22:00–11-18 06:00 Test',
    ]);
  });
});

test('an iCloud event with a description of its own keeps its video link when its series is split', async () => {
  const scene = await CalendarScene.connect(service.origin, 'apple');
  const uri = 'https://zoom.example/j/1';
  const record = {
    solutionName: 'Zoom',
    entries: [{ type: 'video', uri, label: 'zoom.example/j/1', pin: null }],
  } as const;
  const options: WriteOptions = { sendUpdates: 'none', conference: { record } };
  const payload = scene.createPayload('2030-10-23T09:00', { recurrence: createWeekly('wed') });
  await scene.operations.create(payload, options, randomUUID());
  const [, second = expect.unreachable(), third = expect.unreachable()] = await scene.list(...RANGE);
  const getTimes = ({ startDateTime, endDateTime }: CalendarEventRecord) => ({
    startDateTime: Date.parse(startDateTime),
    endDateTime: Date.parse(endDateTime),
  });
  // Gives the third event a description of its own, so it is stored as an exception to the series
  // before the split.
  await scene.operations.update(third, { ...getTimes(third), description: 'Bring cake' }, options);
  const title = { ...getTimes(second), summary: 'Test new' };
  // The split starts at the second event, so the third has to be carried into the new series
  // together with its description and its link.
  await scene.operations.updateFollowing(second, title, options, 'mon');
  const changed = (await scene.list(...RANGE))[2];
  expect(changed).toMatchObject({ summary: 'Test new', description: 'Bring cake', conference: record });
});

test('all events change although the provider dates a change of one event as one of its series', async () => {
  const scene = await CalendarScene.connect(service.origin, 'google');
  const [, second = expect.unreachable()] = await createSeries(scene, KINDS.timed as Kind);
  // Moves the second event from 09:00 to 10:00, so that the series has an exception before the
  // title changes.
  const startDateTime = Date.parse(second.startDateTime) + HOUR;
  await scene.operations.update(second, { startDateTime, endDateTime: startDateTime + HOUR }, OPTIONS);
  const [, moved = expect.unreachable()] = await scene.list(...RANGE);

  // Kept before the spy is installed. Calling the global function from inside the mock would call
  // the mock again.
  const { fetch: send } = globalThis;
  // Counts only attempts to write the series, because the conditions before it have to hold first.
  // The first attempt gets status 500 without reaching the service, and later ones pass.
  let seriesWrites = 0;
  let updated: string | undefined;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const isSeries = new URL(String(input)).pathname.endsWith(`/${second.recurrentId}`);
    // A write to any event other than the series sets the date that later answers about the series
    // will carry, one hour in the past.
    if (init?.method === 'PUT' && !isSeries) updated = new Date(Date.now() - HOUR).toISOString();
    // The first attempt to change the series fails.
    if (init?.method === 'PUT' && isSeries && seriesWrites++ === 0)
      return new Response('{}', { status: 500 });
    const response = await send(input, init);
    // Before such a write, and for other addresses or failed answers, the response goes through
    // untouched.
    if (!isSeries || !updated || !response.ok) return response;
    // Reading the body uses it up, so a new response is made from it with the date replaced.
    return Response.json({ ...((await response.json()) as object), updated });
  });
  // The times the event already has, so the title is the only change.
  const times = { startDateTime, endDateTime: startDateTime + HOUR };
  await change(scene, moved, { ...times, summary: 'Test new' }, 'all');
  // The final list has to come from the service directly, without replaced dates.
  vi.restoreAllMocks();
  const titles = (await scene.list(...RANGE)).map(({ summary }) => summary);
  // All five need the title, including the moved event and those reached only by repeating the
  // failed write.
  expect(titles).toEqual(WEDNESDAYS.map(() => 'Test new'));
});
