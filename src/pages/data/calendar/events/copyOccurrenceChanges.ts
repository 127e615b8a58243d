import { addDays, differenceInCalendarDays } from 'date-fns';
import { isEqual, minBy, xor } from 'es-toolkit';
import type { CalendarEventAttendeeStatus } from '../../../../model/enums/CalendarEventAttendeeStatus';
import { getAttendeeKey } from '../records/attendees';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { EventUpdatePayload } from '../records/EventFormPayload';
import { formatDay } from '../records/localDay';
import { formatZonedDay } from '../records/zonedTime';
import type { EventTexts, ProviderCopy } from './EventWriter';
import { getDayZone, getRegularStart } from './seriesChange';

/** An occurrence that was moved by up to this many days is still found. */
const MAX_DAYS_MOVED = 31;
const DAYS_COPIED = 365;

/** The two parts of a series that was split. */
export interface SplitSeries {
  /** The first occurrence of the series that continues the old one, as it was before, and its change. */
  readonly splitAt: CalendarEventRecord;
  readonly payload: EventUpdatePayload;
  readonly old: ProviderCopy;
  readonly newId: string;
  /** Whether both parts take place on the same days of the week or month. */
  readonly hasSameDays: boolean;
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
 * Repeats in a new series what people have changed in single occurrences of the old one during the next year: deleted
 * ones are deleted again, and the others get their own times, texts, guests and responses back. If the new series
 * takes place on other days, this is possible only for its first event.
 */
export async function copyOccurrenceChanges(series: SplitSeries, access: Access): Promise<void> {
  const { splitAt, old, newId } = series;
  const start = getRegularStart(splitAt);
  const events = await access.readEvents(
    formatDay(addDays(start, -MAX_DAYS_MOVED).getTime()),
    formatDay(addDays(start, MAX_DAYS_MOVED + DAYS_COPIED).getTime()),
  );
  const copyResponse = async ({ responseStatus }: CalendarEventRecord, event: CalendarEventRecord) => {
    const hasOwnResponse = old.responseStatus !== undefined && responseStatus !== old.responseStatus;
    if (hasOwnResponse && responseStatus !== undefined) await access.answer(event, responseStatus);
  };

  const first = minBy(
    events.filter(({ recurrentId }) => recurrentId === newId),
    getRegularStart,
  );
  if (first) {
    const changes = await getFirstChanges(first, series, access);
    if (changes) await access.update(first, { ...getTimes(first), ...changes });
    await copyResponse(splitAt, first);
  }
  if (!series.hasSameDays) return;
  for (const { event, changed } of pairOccurrences(series, events)) {
    if (!changed) {
      await access.delete(event);
      continue;
    }
    const changes = await getOwnChanges(changed, old, access);
    if (changes) await access.update(event, { ...getTimes(event), ...changes });
    await copyResponse(changed, event);
  }
}

const getTimes = ({ startDateTime, endDateTime }: CalendarEventRecord) => ({
  startDateTime: Date.parse(startDateTime),
  endDateTime: Date.parse(endDateTime),
});

/**
 * Returns the later events of the new series, each with the old event of the same day. That one is missing if it was
 * deleted.
 */
function pairOccurrences(
  { splitAt, old, newId, hasSameEnd }: SplitSeries,
  events: readonly CalendarEventRecord[],
): { event: CalendarEventRecord; changed: CalendarEventRecord | undefined }[] {
  const getDay = (event: CalendarEventRecord) =>
    formatZonedDay(getRegularStart(event), getDayZone(old, event.isAllDay));
  const lastCopied = formatDay(addDays(getRegularStart(splitAt), DAYS_COPIED).getTime());
  const listByDay = (seriesId: string | undefined) =>
    new Map(
      events
        .filter(({ recurrentId }) => recurrentId === seriesId)
        .map((event) => [getDay(event), event] as const)
        .filter(([day]) => day > getDay(splitAt) && day <= lastCopied),
    );
  const previous = listByDay(splitAt.recurrentId);
  const following = listByDay(newId);
  // If the days differ after all, or the old series isn't listed, nothing shows which occurrences were deleted.
  if (previous.size === 0 || [...previous.keys()].some((day) => !following.has(day))) return [];
  const lastDay = [...previous.keys()].toSorted().at(-1) ?? '';
  return [...following]
    .map(([day, event]) => ({ day, event, changed: previous.get(day) }))
    .filter(({ day, changed }) => changed || hasSameEnd || day < lastDay);
}

/** Returns what the first event of a new series must get of its own to be the one that the user has changed. */
async function getFirstChanges(
  first: CalendarEventRecord,
  { splitAt, payload }: SplitSeries,
  { read }: Access,
): Promise<Partial<EventUpdatePayload> | null> {
  const { startDateTime, endDateTime, isAllDay = splitAt.isAllDay, recurrence } = payload;
  const isMoved = recurrence === undefined && !isEqual(getTimes(first), { startDateTime, endDateTime });
  // The series has the fields that the user has changed.
  const hasOwn = (field: keyof EventTexts) =>
    payload[field] === undefined && (splitAt[field] ?? '') !== (first[field] ?? '');
  const hasGuests =
    payload.attendees === undefined && hasOtherGuests(splitAt, first.attendees.map(getAttendeeKey));
  const changes = {
    ...(isMoved && { startDateTime, endDateTime, isAllDay }),
    ...(hasOwn('summary') && { summary: splitAt.summary }),
    ...(hasOwn('location') && { location: splitAt.location ?? '' }),
    ...(hasGuests && { attendees: splitAt.attendees }),
    // A list can contain only the beginning of a description.
    ...(hasOwn('description') && { description: (await read(splitAt))?.description ?? splitAt.description }),
  };
  return Object.keys(changes).length === 0 ? null : changes;
}

const hasOtherGuests = ({ attendees }: CalendarEventRecord, keys: readonly string[]) =>
  xor(attendees.map(getAttendeeKey), keys).length > 0;

/** Lists in which fields an occurrence differs from its series. */
function findOwnFields(event: CalendarEventRecord, series: ProviderCopy) {
  const [start, end] = [Date.parse(event.startDateTime), Date.parse(event.endDateTime)];
  const isSameLength = event.isAllDay
    ? differenceInCalendarDays(end, start) === differenceInCalendarDays(series.end, series.start)
    : end - start === series.end - series.start;
  const hasOwn = (field: keyof EventTexts) => (event[field] ?? '') !== series.texts[field];
  return {
    times: start !== getRegularStart(event) || !isSameLength,
    summary: hasOwn('summary'),
    location: hasOwn('location'),
    description: hasOwn('description'),
    attendees: hasOtherGuests(event, series.attendeeKeys),
  };
}

export const hasOwnFields = (event: CalendarEventRecord, series: ProviderCopy) =>
  Object.values(findOwnFields(event, series)).includes(true);

/** Returns the fields in which an occurrence differs from its series, or null if there are none. */
async function getOwnChanges(
  event: CalendarEventRecord,
  series: ProviderCopy,
  { read }: Access,
): Promise<Partial<EventUpdatePayload> | null> {
  if (!hasOwnFields(event, series)) return null;
  const own = findOwnFields(event, series);
  return {
    ...(own.times && { ...getTimes(event), isAllDay: event.isAllDay }),
    ...(own.summary && { summary: event.summary }),
    ...(own.location && { location: event.location ?? '' }),
    ...(own.attendees && { attendees: event.attendees }),
    // A list can contain only the beginning of a description.
    ...(own.description && { description: (await read(event))?.description ?? event.description }),
  };
}
