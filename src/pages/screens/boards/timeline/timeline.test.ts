/*
 * Checks the timeline's pure calculations without rendering anything: numbering days, deriving a
 * card's bar and the scrollable range, sorting bars into tracks, previewing a drag, and turning a
 * drop into field edits. Dates become whole day numbers on the way in and text again on the way
 * out, so expectations are either readable dates or offsets from one fixed day. The track and
 * preview cases share one set of cards, whose owners, tags and positions are picked so that each
 * grouping gives a different order.
 */
import { expect, test, vi } from 'vitest';
import { CardRecord } from '../../../../model/records/CardRecord';
import { fromDayNumber, getWeekNumber, toDayNumber } from './timelineDays';
import { getDroppedSpan, previewDrag, type TimelineDrag } from './timelineDrag';
import { createTracks, getCardSpan, getTimelineRange, type TrackType } from './timelineTracks';
import { getMoveEdits, getSpanEdits, getTrackEdits } from './useTimelineWrites';

/**
 * Noon without a zone is parsed as local time. A bare date would be parsed as UTC midnight, which
 * is the previous day west of Greenwich.
 */
const toDay = (text: string) => toDayNumber(new Date(`${text}T12:00`));
/**
 * The Swedish locale writes dates as year-month-day, the same form as the inputs.
 */
const toText = (day: number) => fromDayNumber(day).toLocaleDateString('sv');
const TODAY = toDay('2027-03-10');

/**
 * Without other fields the bar is one day long and lies on TODAY, which gives it offset 0.
 */
const createCard = (id: string, fields: Partial<CardRecord> = {}) =>
  CardRecord.create({ id, name: id, sectionId: 'todo', dueDate: '2027-03-10', ...fields });

test.each(['America/Los_Angeles', 'Europe/Berlin', 'Asia/Beirut', 'Pacific/Auckland'])(
  '%s: day numbers are consecutive across clock changes',
  (zone) => {
    vi.stubEnv('TZ', zone);
    for (let offset = 0; offset < 800; offset++) {
      const date = new Date(2027, 0, 1 + offset);
      const day = toDay('2027-01-01') + offset;
      // The array is evaluated in order: first the start of the day, then 23:59. `setHours`
      // changes `date` itself and returns a timestamp, so both argument types are covered.
      expect([toDayNumber(date), toDayNumber(date.setHours(23, 59))]).toEqual([day, day]);
      expect(fromDayNumber(day).getDate()).toBe(date.getDate());
    }
  },
);

// A start after the due date is pulled back to it, while a missing or unreadable due date gives no
// bar.
test.each([
  [null, '2027-03-10', '2027-03-10 to 2027-03-10'],
  ['2027-03-08', '2027-03-10', '2027-03-08 to 2027-03-10'],
  ['2027-03-12', '2027-03-10', '2027-03-10 to 2027-03-10'],
  ['2027-03-12', null, null],
  ['2027-03-12', 'someday', null],
])('a card from %s to %s has a bar from %s', (startDate, dueDate, expected) => {
  const span = getCardSpan(createCard('a', { startDate, dueDate }));
  expect(span && `${toText(span.first)} to ${toText(span.last)}`).toBe(expected);
});

test('the range covers today and all bars, but not the year 9999', () => {
  const getRange = (...days: string[]) => {
    const { first, last } = getTimelineRange(
      days.map((text) => ({ first: toDay(text), last: toDay(text) })),
      TODAY,
    );
    return `${toText(first)} to ${toText(last)}`;
  };
  // 90 days before 10 March 2027 is 10 December, and 365 days after it is 9 March 2028. Both are
  // then widened to whole months.
  expect(getRange()).toBe('2026-12-01 to 2028-03-31');
  expect(getRange('2026-05-20', '2027-08-02')).toBe('2026-02-01 to 2028-08-31');
  // The last day is capped at 30 years from today, 10 March 2057, before the 365 days are added.
  expect(getRange('9999-12-31')).toBe('2026-12-01 to 2058-03-31');
});

// The week of Monday 28 December has its Thursday in 2026, so it is week 53. The week of Sunday 27
// December contains January 1, so it is week 1.
test.each([
  ['Monday', '2026-12-28', 53],
  ['Monday', '2027-01-04', 1],
  ['Sunday', '2026-12-27', 1],
  ['Sunday', '2027-01-03', 2],
])('the week that begins on %s %s is number %i', (_, day, number) => {
  expect(getWeekNumber(new Date(`${day}T00:00`))).toBe(number);
});

/**
 * Positions run against the array order, so only grouping by tags yields c, b, a. "far" lies
 * outside the range and "undated" has no span, so neither appears in a track.
 */
const CARDS = [
  createCard('a', { owners: ['ada', 'bob'], tags: ['red'], position: '3000' }),
  createCard('b', { owners: ['gone'], position: '2000' }),
  createCard('c', { sectionId: 'done', tags: ['red'], position: '1000' }),
  createCard('far', { dueDate: '9999-12-31' }),
  createCard('undated', { dueDate: null }),
];
/**
 * For people and tags, the last id passed must be the track for cards without a match.
 */
const createTestTracks = (type: TrackType, ...ids: string[]) =>
  createTracks({
    type,
    tracks: ids.map((id) => ({ id, title: id })),
    cards: CARDS,
    spans: new Map(
      CARDS.flatMap((card) => {
        const span = getCardSpan(card);
        return span ? [[card.id, span]] : [];
      }),
    ),
    range: getTimelineRange([], TODAY),
  });
const describeTracks = (tracks: ReturnType<typeof createTestTracks>) =>
  tracks.map(({ id, items }) => `${id}:${items.map(({ card }) => card.id).join('')}`).join(' ');

test.each<[TrackType, string[], string]>([
  ['sections', ['todo', 'done'], 'todo:ab done:c'],
  ['people', ['ada', 'bob', 'unassigned'], 'ada:a bob:a unassigned:bc'],
  ['tags', ['red', 'untagged'], 'red:ca untagged:b'],
  ['tags', ['blue', 'untagged'], 'blue: untagged:cba'],
])('grouped by %s', (type, ids, expected) => {
  expect(describeTracks(createTestTracks(type, ...ids))).toBe(expected);
});

const createDrag = (changes: Partial<TimelineDrag>): TimelineDrag => ({
  type: 'move',
  card: CARDS[0] as CardRecord,
  key: 'a',
  span: { first: TODAY, last: TODAY + 2 },
  days: 0,
  place: null,
  isOverSidebar: false,
  ...changes,
});

// An edge stops at the opposite one: moving the start by 5 gives min(0 + 5, 2) = 2.
test.each<[TimelineDrag['type'], number, [number, number]]>([
  ['move', -3, [-3, -1]],
  ['start', 1, [1, 2]],
  ['start', 5, [2, 2]],
  ['end', -5, [0, 0]],
  ['end', 4, [0, 6]],
])('dragging the %s of a three-day bar by %i days', (type, days, expected) => {
  const { first, last } = getDroppedSpan(createDrag({ type, days }));
  expect([first - TODAY, last - TODAY]).toEqual(expected);
});

test('a drag previews the drop: in another section, or in all tracks of the card', () => {
  const sections = createTestTracks('sections', 'todo', 'done');
  // The index counts the other bars above, so 1 puts the card below c.
  const place = { trackId: 'done', index: 1 };
  expect(describeTracks([...previewDrag(sections, createDrag({ place }))])).toBe('todo:b done:ca');
  // `toBe` requires the very same array, not an equal copy.
  expect(previewDrag(sections, createDrag({ place, isOverSidebar: true }))).toBe(sections);
  const people = previewDrag(
    createTestTracks('people', 'ada', 'bob', 'unassigned'),
    createDrag({ key: 'a::ada', days: 4 }),
  );
  // Card a moves by 4 in both tracks although only its bar under "ada" is dragged. The cards b and
  // c stay.
  expect(people.map(({ items }) => items.map(({ first }) => first - TODAY))).toEqual([[4], [4], [0, 0]]);
});

test('a bar keeps the times of its dates, and gets a start date', () => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  const span = { first: toDay('2027-04-01'), last: toDay('2027-04-02') };
  const getValues = (card: CardRecord) => getSpanEdits(card, span).map(({ value }) => value);
  // Without a time, both edits are plain dates, the start before the due date.
  expect(getValues(createCard('a'))).toEqual(['2027-04-01', '2027-04-02']);
  // Summer time begins on 28 March.
  expect(getValues(createCard('a', { dueDate: '2027-03-10T09:00Z' }))).toEqual([
    '2027-04-01',
    '2027-04-02T08:00Z',
  ]);
});

// A card without a start date gets no start edit. A start after the due date ends up on the new
// due date.
test.each([
  [null, '2027-03-10', ['2027-03-11']],
  ['2027-03-08', '2027-03-10', ['2027-03-09', '2027-03-11']],
  ['2027-03-12', '2027-03-10', ['2027-03-11', '2027-03-11']],
])('a card from %s to %s that is moved by a day', (startDate, dueDate, expected) => {
  const edits = getMoveEdits(createCard('a', { startDate, dueDate }), 1);
  expect(edits.map(({ value }) => value)).toEqual(expected);
});

// The edit holds the whole new list: a real track is added to it, and the last track empties it.
test.each<[TrackType, string, string[]]>([
  ['people', 'bob', ['ada', 'bob']],
  ['people', 'unassigned', []],
  ['tags', 'blue', ['red', 'blue']],
  ['tags', 'untagged', []],
])('a card from the side bar dropped on the track of %s "%s"', (type, trackId, value) => {
  const card = createCard('a', { owners: ['ada'], tags: ['red'] });
  expect(getTrackEdits(card, type, trackId)).toEqual([
    { id: 'a', key: type === 'people' ? 'owners' : 'tags', value },
  ]);
});
