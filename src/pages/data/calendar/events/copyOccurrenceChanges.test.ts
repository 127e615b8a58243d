import { expect, test } from 'vitest';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import { copyOccurrenceChanges } from './copyOccurrenceChanges';
import type { ProviderCopy } from './EventWriter';

const TEXTS = { summary: 'Test', location: '', description: '' };

function createOccurrence(recurrentId: string, day: number): CalendarEventRecord {
  const date = `2030-05-0${day}`;
  return CalendarEventRecord.create({
    ...TEXTS,
    id: `${recurrentId}-${day}`,
    recurrentId,
    startDateTime: `${date}T09:00:00.000Z`,
    endDateTime: `${date}T10:00:00.000Z`,
  });
}

/** Splits a daily series on the first day, and returns what was deleted from the series that continues it. */
async function listDeleted(daysLeft: number[]): Promise<string[]> {
  const splitAt = createOccurrence('old', 1);
  const deleted: string[] = [];
  const events = [
    splitAt,
    ...daysLeft.map((day) => createOccurrence('old', day)),
    ...[1, 2, 3, 4].map((day) => createOccurrence('new', day)),
  ];
  const old = {
    start: Date.parse(splitAt.startDateTime),
    end: Date.parse(splitAt.endDateTime),
    timeZone: 'UTC',
    texts: TEXTS,
    attendeeKeys: [] as readonly string[],
  } as ProviderCopy;
  await copyOccurrenceChanges(
    {
      splitAt,
      payload: { startDateTime: old.start, endDateTime: old.end },
      old,
      newId: 'new',
      hasSameDays: true,
      hasSameEnd: true,
    },
    {
      readEvents: async () => events,
      read: async () => null,
      update: async () => {},
      answer: async () => {},
      delete: async ({ id }) => void deleted.push(id),
    },
  );
  return deleted;
}

test('deleted occurrences are deleted again, but nothing is if the old series is not listed', async () => {
  expect(await listDeleted([2, 4])).toEqual(['new-3']);
  expect(await listDeleted([])).toEqual([]);
});
