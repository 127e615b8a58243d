/*
 * Tests how My Day entries are ordered, edited, added and ended. A day is written as a string of
 * letters: `createDay` turns it into records, the edit functions compute edits from them, and
 * `show` applies those edits, sorts the result and turns it back into a string. A case therefore
 * reads as a before and an after, without a store.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { MyDayReferencedObjectType } from '../../../model/enums/MyDayReferencedObjectType';
import { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import type { RecordEdit } from '../updates/RecordEdit';
import { getRepositionEdits, getStatusEdits, getVisibilityEdits } from './myDayEntryEdits';
import { createMyDayEntry } from './myDayEntryUpdates';
import { getLastResetTime, isCutoffTimePassed } from './myDayReset';
import { sortMyDayEntries } from './StatusPositioning';

const { DEFAULT, PINNED } = MyDayEntryVisibilityStatus;

// Restores the time zone that the last test stubs, so that it can't leak into other tests.
afterEach(() => vi.unstubAllEnvs());

/** Each letter is an entry, and a capital letter is a pinned one. */
function createDay(letters: string, positions?: readonly string[]): MyDayEntryRecord[] {
  // The default positions are hex strings four apart, "8000", "8004", "8008", so they sort like
  // the letters and leave room for a drop. IDs are lower case even for pinned entries, so look up
  // "A" as "a".
  return [...letters].map((letter, index) =>
    MyDayEntryRecord.create({
      id: letter.toLowerCase(),
      position: positions?.[index] ?? (0x8000 + index * 4).toString(16),
      visibilityStatus: letter === letter.toUpperCase() ? PINNED : DEFAULT,
    }),
  );
}

function show(entries: readonly MyDayEntryRecord[], edits: readonly RecordEdit<'myDayEntry'>[] = []): string {
  const changed = entries.map((entry) => {
    // Edits become key and value pairs. If two edits set the same key of an entry, the later one
    // wins.
    const values = edits.filter(({ id }) => id === entry.id).map(({ key, value }) => [key, value]);
    // Builds copies, so one day can be shown several times with different edits that don't add up.
    return MyDayEntryRecord.create({ ...entry, ...Object.fromEntries(values) });
  });
  return sortMyDayEntries(changed)
    .map(({ id, visibilityStatus }) => (visibilityStatus === PINNED ? id.toUpperCase() : id))
    .join('');
}

/**
 * The cast hides an undefined result, so the ID has to be in the day.
 */
const find = (entries: MyDayEntryRecord[], id: string) =>
  entries.find((entry) => entry.id === id) as MyDayEntryRecord;

test.each([
  ['ABcde', 'e', PINNED, 'ABEcd'],
  ['abc', 'b', PINNED, 'Bac'],
  ['ABCde', 'a', DEFAULT, 'BCade'],
])('%s: giving %s the visibility %i results in %s', (letters, id, visibility, expected) => {
  const day = createDay(letters);
  expect(show(day, getVisibilityEdits(day, find(day, id), visibility))).toBe(expected);
});

test('a checked entry goes to the end, and an unchecked one keeps its place', () => {
  const day = createDay('abc');
  expect(show(day, getStatusEdits(day, find(day, 'a'), MyDayEntryStatus.CHECKED))).toBe('bca');
  expect(show(day, getStatusEdits(day, find(day, 'a'), MyDayEntryStatus.UNCHECKED))).toBe('abc');
});

// The entry takes the index that the target had before the drag. Dropping d on b in "Abcd" inserts
// it at index 1 of A, b, c, which puts it before b. Dropping b on d inserts it at index 3 of A, c,
// d, which puts it after d.
test.each([
  ['Abcd', undefined, 'd', 'b', 'Adbc'],
  ['Abcd', undefined, 'b', 'd', 'Acdb'],
  ['abcd', ['8000', '8000', '8000', '9000'], 'd', 'b', 'adbc'], // added on several devices at once
  ['abc', undefined, 'a', 'x', 'abc'], // removed meanwhile
  ['abc', undefined, 'x', 'a', 'abc'],
])('%s at %j: dropping %s on %s results in %s', (letters, positions, id, overId, expected) => {
  const day = createDay(letters, positions);
  expect(show(day, getRepositionEdits(day, id, overId))).toBe(expected);
});

test('pinned entries lead even if another device has added an entry above them', () => {
  expect(show(createDay('aBc'))).toBe('Bac');
});

test('an entry that one device pinned and another checked ends with its day, after the pinned ones', () => {
  const [both, pinned, open] = createDay('ABc') as [MyDayEntryRecord, MyDayEntryRecord, MyDayEntryRecord];
  const done = MyDayEntryRecord.create({ ...both, status: MyDayEntryStatus.CHECKED });
  expect(show([done, pinned, open])).toBe('BAc');
  // The cutoff of 1 is later than the date these records have, so pinning alone decides here, and
  // being checked cancels its protection.
  expect([done, pinned, open].map((entry) => isCutoffTimePassed(entry, 1))).toEqual([true, false, true]);
});

test.each([
  ['8000', '8100', '8200'],
  ['8000', '8100', '8100'], // one device pinned B while another added c
  ['8000', '8200', '8100'],
])('with the positions %s, %s and %s, new entries go right after the pinned ones', (...positions) => {
  const day = createDay('ABc', positions);
  const reference = {
    referencedObjectId: 'task',
    referencedObjectType: MyDayReferencedObjectType.VELMO_TASK,
  };
  // Each new entry goes directly behind B and pushes the previous one back, so adding x, y and z
  // results in z, y, x.
  for (const id of 'xyz') day.push(createMyDayEntry({ ...reference, id, userId: 'ada', myDayEntries: day }));
  expect(show(day)).toBe('ABzyxc');
  // The edit functions expect display order, but the new entries were pushed to the end of `day`,
  // behind c.
  const sorted = sortMyDayEntries(day);
  expect(show(day, getVisibilityEdits(sorted, find(day, 'c'), PINNED))).toBe('ABCzyx');
  expect(show(day, getVisibilityEdits(sorted, find(day, 'a'), DEFAULT))).toBe('Bazyxc');
});

// At 04:29 the reset at 04:30 is still to come, so the day began on the previous date. In the
// clock change case, going back 24 hours from 04:30 would give 03:30, so the step has to be a
// calendar day. "9960" is no valid time and counts as midnight.
test.each([
  ['2027-03-10T00:00', undefined, '2027-03-10T00:00'],
  ['2027-03-10T23:59', '0000', '2027-03-10T00:00'],
  ['2027-03-10T04:29', '0430', '2027-03-09T04:30'],
  ['2027-03-10T04:30', '0430', '2027-03-10T04:30'],
  ['2027-03-28T03:30', '0430', '2027-03-27T04:30'], // the night in which the clocks go forward
  ['2027-03-10T12:00', '9960', '2027-03-10T00:00'],
])('at %s, a day that resets at %s began at %s', (now, resetHourOfDay, expected) => {
  // The strings carry no offset and are read as local time, so the stub has to come before they
  // are parsed.
  vi.stubEnv('TZ', 'Europe/Berlin');
  expect(new Date(getLastResetTime(Date.parse(now), resetHourOfDay))).toEqual(new Date(expected));
});
