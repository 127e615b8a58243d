/*
 * Turns what the event form holds into Graph events, for a new event, a patch of an existing one,
 * and changes to a series. Updates of a whole series or of its later part first adjust the times
 * or the copied event, then go through `createEventPatchObject`, which repeats the event's present
 * values where the update says nothing. Splitting a series also ends the old one through
 * `fromDeleteRecurrentFrom`. Days are derived in the series' zone for timed events and in the
 * system's zone for all-day events.
 */
import type {
  DateTimeTimeZone,
  OnlineMeetingProviderType,
  PatternedRecurrence,
} from '@microsoft/microsoft-graph-types';
import { addDays, startOfDay } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { mergeAttendees } from '../records/attendees';
import type { CalendarConferenceRecord } from '../records/CalendarEventRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { formatDay, parseLocalDay } from '../records/localDay';
import { formatWallClock, formatZonedDay, parseWallClock } from '../records/zonedTime';
import type { CalendarEventRecurrence } from '../recurrence/CalendarEventRecurrence';
import { getRuleTimeZone } from '../recurrence/getRuleTimeZone';
import { moveToSeriesStart } from '../recurrence/moveToSeriesStart';
import { changeBodyText, normalizeLines, readBodyText } from './bodyText';
import { calendarMicrosoftRecurrenceMapper } from './calendarMicrosoftRecurrenceMapper';
import { getIanaTimeZone } from './getIanaTimeZone';
import type { GraphEvent } from './graphEvents';

type Times = Pick<EventUpdatePayload, 'startDateTime' | 'endDateTime'>;

/**
 * The zone of the recurrence comes first and the zone of the original start second. The system's
 * zone is used only if neither yields an IANA name.
 */
const getOwnTimeZone = (event: GraphEvent) =>
  getIanaTimeZone(event.recurrence?.range?.recurrenceTimeZone) ??
  getIanaTimeZone(event.originalStartTimeZone) ??
  getSystemTimeZone();

/**
 * The event's own zone is just an input to `getRuleTimeZone` if the update brings a rule. An
 * update that removes the rule or leaves it alone keeps the own zone.
 */
function getTimeZone(event: GraphEvent, { recurrence, startDateTime }: EventUpdatePayload): string {
  const own = getOwnTimeZone(event);
  return recurrence ? getRuleTimeZone(recurrence, startDateTime, own) : own;
}

/** The end day of an all-day event is not part of it. */
function createTimes(
  { startDateTime, endDateTime }: Times,
  isAllDay: boolean,
  timeZone: string,
): { start: DateTimeTimeZone; end: DateTimeTimeZone } {
  // `toISOString` writes the instant in UTC, whatever `timeZone` is. The zone is passed beside it
  // and doesn't change the digits.
  if (!isAllDay) {
    return {
      start: { dateTime: new Date(startDateTime).toISOString(), timeZone },
      end: { dateTime: new Date(endDateTime).toISOString(), timeZone },
    };
  }
  // All-day events ignore the `timeZone` argument, because their days are cut in the system's
  // zone. If start and end both lie on 10 August, the result runs from 10 August to 11 August.
  // `addDays` counts calendar days, so a day of 23 or 25 hours doesn't shift the end.
  const localTimeZone = getSystemTimeZone();
  const createDay = (day: Date) => ({ dateTime: formatWallClock(day.getTime()), timeZone: localTimeZone });
  return {
    start: createDay(startOfDay(startDateTime)),
    end: createDay(addDays(startOfDay(endDateTime), 1)),
  };
}

/** The day on which a series in the given zone begins. */
const getFirstDay = (startDateTime: number, isAllDay: boolean, timeZone: string) =>
  formatZonedDay(startDateTime, isAllDay ? undefined : timeZone);

function createRecurrence(
  recurrence: CalendarEventRecurrence,
  { startDateTime, isAllDay }: { startDateTime: number; isAllDay: boolean },
): PatternedRecurrence {
  const { terminationType, terminationDate, terminationOccurrences, timezone } = recurrence;
  // The rule's zone decides the first day. A start at 23:00 UTC on 4 January is 5 January in
  // Berlin, even if the system's zone is New York. The pattern below therefore gets the local
  // midnight of that day and not the instant, which would fall on 4 January there.
  const startDate = getFirstDay(startDateTime, isAllDay, timezone);
  return {
    pattern: calendarMicrosoftRecurrenceMapper.mapRecurrenceToMicrosoft({
      recurrence,
      startDateTime: parseLocalDay(startDate)?.getTime() ?? startDateTime,
    }),
    range: {
      startDate,
      ...(terminationType === 'date'
        ? { type: 'endDate', endDate: terminationDate?.slice(0, 10) ?? null }
        : terminationType === 'occurrences'
          ? { type: 'numbered', numberOfOccurrences: terminationOccurrences ?? 1 }
          : { type: 'noEnd' }),
      recurrenceTimeZone: timezone,
    },
  };
}

/**
 * The cast checks nothing at runtime, so the form's value reaches Graph as it is.
 */
const toProvider = (solution: string) => solution as OnlineMeetingProviderType;

function fromCreationPayload(
  payload: EventFormPayload,
  conference: CalendarConferenceRecord | null = null,
): GraphEvent {
  const { summary, description, attendees, meetingSolution, recurrence, isAllDay } = payload;
  // `||` also skips an empty location, so the link of the conference takes its place.
  const location = payload.location || conference?.entries[0]?.uri;
  return {
    subject: summary,
    body: { content: description, contentType: 'text' },
    attendees: attendees.map(({ email, name, self }) => ({
      emailAddress: { address: email, name },
      ...(self && { status: { response: 'accepted' as const } }),
    })),
    ...(meetingSolution && { isOnlineMeeting: true, onlineMeetingProvider: toProvider(meetingSolution) }),
    ...(location && { location: { displayName: location } }),
    ...(recurrence && { recurrence: createRecurrence(recurrence, payload) }),
    isAllDay,
    ...createTimes(payload, isAllDay, getSystemTimeZone()),
  };
}

/** Returns the body only if the description changes. Events from a list have just the beginning of their text. */
function createBody(event: GraphEvent, description: string | undefined): Pick<GraphEvent, 'body'> {
  // With an empty result, the body that `createEventPatchObject` has already copied from the event
  // stays in the patch.
  if (description === undefined) return {};
  const text = normalizeLines(description);
  const preview = normalizeLines(event.bodyPreview);
  const complete = readBodyText(event.body);
  // A text equal to the preview means that the form still holds just the beginning. Sending it
  // would cut off the rest of the description.
  if (text === preview || text === complete) return {};
  // A link to a meeting was added to the beginning.
  const isLineAdded = text.startsWith(`${preview}\n`) && !complete.startsWith(`${preview}\n`);
  // With a preview of 255 characters and a complete text of 367, the added line is put after
  // character 367 and nothing is lost. If the complete text itself has a line break right after
  // the preview, the form may hold all of it, so its text is taken as a whole.
  return {
    body: changeBodyText(event.body, isLineAdded ? complete + text.slice(preview.length) : text),
  };
}

/** An empty location is sent as empty, because Microsoft keeps a location that is missing. */
function createLocation(
  location: string | undefined,
  conference: CalendarConferenceRecord | null,
): Pick<GraphEvent, 'location'> {
  // Undefined means unchanged, and the event's location stays in the patch. An empty string means
  // cleared, and the conference link fills the gap if there is one.
  if (location === undefined) return {};
  return { location: { displayName: location || (conference?.entries[0]?.uri ?? '') } };
}

/** Returns the fields to patch. */
export function createEventPatchObject(
  event: GraphEvent,
  update: EventUpdatePayload,
  conference: CalendarConferenceRecord | null = null,
): GraphEvent {
  const isAllDay = update.isAllDay ?? event.isAllDay === true;
  const { summary = event.subject, attendees, meetingSolution, recurrence, startDateTime } = update;
  const timezone = getTimeZone(event, update);
  // The order of the spreads matters: the event's body and location come first, so that a changed
  // one replaces them. The times always come from the update, so a caller must pass the times that
  // it wants to keep.
  const patch: GraphEvent = {
    subject: summary ?? '',
    ...(event.body && { body: event.body }),
    ...createBody(event, update.description),
    ...(event.location && { location: event.location }),
    ...createLocation(update.location, conference),
    isAllDay,
    ...createTimes(update, isAllDay, timezone),
  };
  const guests = attendees
    ? mergeAttendees(
        event.attendees ?? [],
        attendees,
        ({ emailAddress }) => emailAddress?.address,
        ({ email, name }) => ({ emailAddress: { address: email, name } }),
      )
    : event.attendees;
  if (guests) patch.attendees = guests;
  // Without a meeting solution in the update, both online meeting fields repeat what the event
  // has, and a field that is undefined there is left out.
  const isOnlineMeeting = meetingSolution ? true : event.isOnlineMeeting;
  if (isOnlineMeeting !== undefined) patch.isOnlineMeeting = isOnlineMeeting;
  const provider = meetingSolution ? toProvider(meetingSolution) : event.onlineMeetingProvider;
  if (provider !== undefined) patch.onlineMeetingProvider = provider;
  // Null and undefined differ here: null goes into the patch and removes the rule, while undefined
  // keeps the event's rule. A new rule gets the same zone as the times above, so that its first
  // day matches them.
  const rule = recurrence
    ? createRecurrence({ ...recurrence, timezone }, { startDateTime, isAllDay })
    : recurrence;
  if (rule !== undefined) patch.recurrence = rule;
  else if (event.recurrence) patch.recurrence = event.recurrence;
  return patch;
}

/** Fields that identify one version of an event. Graph refuses or misreads them in a request. */
function withoutVersion(event: GraphEvent): GraphEvent {
  // The deep copy lets callers change the nested recurrence range without changing the series they
  // were given.
  const copy = structuredClone(event);
  for (const key of ['@odata.context', '@odata.etag', 'changeKey', 'transactionId'] as const)
    delete copy[key];
  return copy;
}

/**
 * Ends a series before the day on which it has an occurrence at `time`, but not before its first day, which Graph would
 * refuse.
 */
function fromDeleteRecurrentFrom(series: GraphEvent, time: number): GraphEvent {
  const updated = withoutVersion(series);
  const range = updated.recurrence?.range;
  // An event without a recurrence range has nothing to end and comes back as a plain copy.
  if (range) {
    const day = getFirstDay(time, series.isAllDay === true, getOwnTimeZone(series));
    const lastDay = formatDay(addDays(parseLocalDay(day) ?? time, -1).getTime());
    const firstDay = range.startDate ?? '';
    range.type = 'endDate';
    // Days written as "yyyy-MM-dd" sort by time, so the last one is the later. For a series that
    // begins on 4 May, a cut at 20 May gives 19 May. A cut at 4 May would give 3 May, so 4 May is
    // used and the first occurrence remains.
    range.endDate = [lastDay, firstDay].sort().at(-1) ?? lastDay;
  }
  return updated;
}

/**
 * Splits a series: `updatedEvent` is the old series, which ends before the day of `splitAt`, and `patchObject`
 * the one that continues it.
 */
function fromThisAndTheFollowing(
  series: GraphEvent,
  update: EventUpdatePayload,
  conference: CalendarConferenceRecord | null = null,
  splitAt = update.startDateTime,
): { patchObject: GraphEvent; updatedEvent: GraphEvent } {
  // The continuation is a new event, so it must not carry the identifiers of the old series.
  const { id: _id, iCalUId: _iCalUId, ...copy } = withoutVersion(series);
  const patchObject = createEventPatchObject(copy, update, conference);
  const range = patchObject.recurrence?.range;
  // Without a changed rule, the copy would also repeat the occurrences before the split.
  if (range) {
    const timeZone = getIanaTimeZone(range.recurrenceTimeZone) ?? getOwnTimeZone(series);
    // This range belongs to the new rule or to the cloned series, so changing it leaves `series`
    // intact. For a new rule the day comes out the same again.
    range.startDate = getFirstDay(update.startDateTime, patchObject.isAllDay === true, timeZone);
  }
  // `splitAt` must be the occurrence's old start if the update moves it. For a move from 20 to 22
  // May, the default would end the old series on 21 May and leave the occurrence of 20 May in it.
  return { patchObject, updatedEvent: fromDeleteRecurrentFrom(series, splitAt) };
}

/**
 * Applies an update of one occurrence to its whole series, whose days stay as they are. `occurrenceStart` is
 * the occurrence's start before the change.
 */
function fromAllEvents(
  series: GraphEvent,
  update: EventUpdatePayload,
  conference: CalendarConferenceRecord | null = null,
  occurrenceStart?: number,
): GraphEvent {
  const { dateTime, timeZone } = series.start ?? {};
  const isSeriesAllDay = series.isAllDay === true;
  // The stored start is read by the kind that the series has now, even if the update changes that
  // kind. An all-day start is a plain day and is read without its zone.
  const start = isSeriesAllDay
    ? parseLocalDay(dateTime ?? '')?.getTime()
    : parseWallClock(dateTime ?? '', getIanaTimeZone(timeZone) ?? undefined);
  const times = moveToSeriesStart(
    update,
    {
      start: start ?? Number.NaN,
      isAllDay: update.isAllDay ?? isSeriesAllDay,
      timeZone: getTimeZone(series, update),
    },
    occurrenceStart,
  );
  // The moved times must come last. With the times of the update, the series would begin on the
  // day of the edited occurrence.
  return createEventPatchObject(series, { ...update, ...times }, conference);
}

export const uiToMicrosoftMapper = {
  fromCreationPayload,
  createEventPatchObject,
  fromThisAndTheFollowing,
  fromDeleteRecurrentFrom,
  fromAllEvents,
};
