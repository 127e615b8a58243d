import { addDays, addYears, differenceInCalendarDays } from 'date-fns';
import { xor } from 'es-toolkit';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { getAttendeeKey } from '../records/attendees';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { EventUpdatePayload } from '../records/EventFormPayload';
import { formatDay } from '../records/localDay';
import { formatZonedDay } from '../records/zonedTime';
import type { EventTexts, ProviderCopy } from './EventWriter';

/** Returns when the series has the occurrence, which may have been moved by itself. */
export const getRegularStart = (event: CalendarEventRecord) =>
  Date.parse(event.originalStartDateTime ?? event.startDateTime);

/** An occurrence that was moved by up to this many days is still found. */
const MAX_DAYS_MOVED = 31;

interface SplitSeries {
  /** The first occurrence of the series that continues the old one. */
  readonly splitAt: CalendarEventRecord;
  readonly old: ProviderCopy;
  readonly newId: string;
  /** Whether the new series ends on the same day as the old one. Otherwise only the number of events is known. */
  readonly hasSameEnd: boolean;
}

interface Access {
  /** Both days are included. */
  readEvents(first: string, last: string): Promise<readonly CalendarEventRecord[]>;
  read(address: CalendarEventRecord): Promise<ProviderCopy | null>;
  update(event: CalendarEventRecord, payload: EventUpdatePayload): Promise<void>;
  /** Responds to the invitation to one occurrence. */
  answer(event: CalendarEventRecord, status: CalendarEventAttendeeStatus): Promise<void>;
  delete(event: CalendarEventRecord): Promise<void>;
}

/**
 * Repeats in a new series what people have changed in single later occurrences of the old one during the next
 * year: deleted ones are deleted again, and the others get their own times, texts, guests and responses back. Both
 * series must take place on the same days.
 */
export async function copyOccurrenceChanges(
  { splitAt, old, newId, hasSameEnd }: SplitSeries,
  access: Access,
): Promise<void> {
  const getDay = (event: CalendarEventRecord) =>
    formatZonedDay(getRegularStart(event), event.isAllDay ? getSystemTimeZone() : old.timeZone);
  const start = getRegularStart(splitAt);
  const last = addYears(start, 1);
  const events = await access.readEvents(
    formatDay(addDays(start, -MAX_DAYS_MOVED).getTime()),
    formatDay(addDays(last, MAX_DAYS_MOVED).getTime()),
  );
  const listByDay = (seriesId: string | undefined) =>
    new Map(
      events
        .filter(({ recurrentId }) => recurrentId === seriesId)
        .map((event) => [getDay(event), event] as const)
        .filter(([day]) => day > getDay(splitAt) && day <= formatDay(last.getTime())),
    );
  const previous = listByDay(splitAt.recurrentId);
  const following = listByDay(newId);
  // If the days differ after all, or the old series isn't listed, nothing shows which occurrences were deleted.
  if (previous.size === 0 || [...previous.keys()].some((day) => !following.has(day))) return;
  const lastDay = [...previous.keys()].toSorted().at(-1) ?? '';
  for (const [day, event] of following) {
    const changed = previous.get(day);
    if (!changed) {
      if (hasSameEnd || day < lastDay) await access.delete(event);
      continue;
    }
    const changes = await getOwnChanges(changed, old, access);
    if (changes) {
      const times = {
        startDateTime: Date.parse(event.startDateTime),
        endDateTime: Date.parse(event.endDateTime),
      };
      await access.update(event, { ...times, ...changes });
    }
    const { responseStatus } = changed;
    const hasOwnResponse = old.responseStatus !== undefined && responseStatus !== old.responseStatus;
    if (hasOwnResponse && responseStatus !== undefined) await access.answer(event, responseStatus);
  }
}

/** Returns the fields in which an occurrence differs from its series, or null if there are none. */
async function getOwnChanges(
  event: CalendarEventRecord,
  series: ProviderCopy,
  { read }: Access,
): Promise<Partial<EventUpdatePayload> | null> {
  const [start, end] = [Date.parse(event.startDateTime), Date.parse(event.endDateTime)];
  const isSameLength = event.isAllDay
    ? differenceInCalendarDays(end, start) === differenceInCalendarDays(series.end, series.start)
    : end - start === series.end - series.start;
  const isMoved = start !== getRegularStart(event) || !isSameLength;
  const hasOwn = (field: keyof EventTexts) => (event[field] ?? '') !== series.texts[field];
  const [hasSummary, hasLocation, hasDescription] = [
    hasOwn('summary'),
    hasOwn('location'),
    hasOwn('description'),
  ];
  const hasGuests = xor(event.attendees.map(getAttendeeKey), series.attendeeKeys).length > 0;
  if (!isMoved && !hasSummary && !hasLocation && !hasDescription && !hasGuests) return null;
  return {
    ...(isMoved && { startDateTime: start, endDateTime: end, isAllDay: event.isAllDay }),
    ...(hasSummary && { summary: event.summary }),
    ...(hasLocation && { location: event.location ?? '' }),
    ...(hasGuests && { attendees: event.attendees }),
    // A list can contain only the beginning of a description.
    ...(hasDescription && { description: (await read(event))?.description ?? event.description }),
  };
}
