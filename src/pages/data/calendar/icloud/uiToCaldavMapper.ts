import { addDays } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { mergeAttendees } from '../records/attendees';
import type { CalendarConferenceRecord } from '../records/CalendarEventRecord';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { formatDay, parseLocalDay } from '../records/localDay';
import { formatWallClock, isTimeZone, parseWallClock } from '../records/zonedTime';
import type { CalendarEventRecurrence } from '../recurrence/CalendarEventRecurrence';
import { writeRecurrenceRule } from '../recurrence/calendarGoogleRecurrenceMapper';
import { endRuleBefore } from '../recurrence/endSeries';
import { getRuleTimeZone } from '../recurrence/getRuleTimeZone';
import { moveToSeriesStart } from '../recurrence/moveToSeriesStart';
import type { CaldavEvent } from './CaldavEvent';
import { appendConferenceData } from './conferenceBlock';

type Times = Pick<EventUpdatePayload, 'startDateTime' | 'endDateTime'>;

/** Writes what the clocks of the zone show, without the zone. */
export function formatDateToPayloadFormat(date: Date | number, timeZone = getSystemTimeZone()): string {
  return formatWallClock(new Date(date).getTime(), timeZone);
}

/** The service's end day is not part of an all-day event. */
function createTimes(
  { startDateTime, endDateTime }: Times,
  isAllDay: boolean,
  timeZone: string,
): Pick<CaldavEvent, 'start' | 'end'> {
  const write = (time: number) => (isAllDay ? formatDay(time) : formatDateToPayloadFormat(time, timeZone));
  const end = isAllDay ? addDays(endDateTime, 1).getTime() : endDateTime;
  return {
    start: { dt: write(startDateTime), timezone_id: timeZone },
    end: { dt: write(end), timezone_id: timeZone },
  };
}

function createRule(recurrence: CalendarEventRecurrence, startDateTime: number, isAllDay: boolean): string {
  return writeRecurrenceRule(recurrence, { startDateTime, isAllDay })[0].replace('RRULE:', '');
}

function fromCreationPayload(
  payload: EventFormPayload,
  conference: CalendarConferenceRecord | null = null,
): CaldavEvent {
  const { summary, description, location, recurrence, startDateTime, isAllDay, attendees } = payload;
  return {
    id: crypto.randomUUID(),
    summary,
    description: appendConferenceData(conference, description),
    location,
    ...(recurrence && { rrule: createRule(recurrence, startDateTime, isAllDay) }),
    ...createTimes(payload, isAllDay, getSystemTimeZone()),
    is_all_day: isAllDay,
    attendees: attendees.map(({ name, phone, email, self, isOrganizer }) => ({
      name,
      phone,
      email,
      status: self ? 'ACCEPTED' : 'NEEDS-ACTION',
      is_organizer: isOrganizer,
    })),
  };
}

const getOwnTimeZone = ({ start }: CaldavEvent) =>
  isTimeZone(start.timezone_id) ? start.timezone_id : getSystemTimeZone();

function getTimeZone(event: CaldavEvent, { recurrence, startDateTime }: EventUpdatePayload): string {
  const own = getOwnTimeZone(event);
  return recurrence ? getRuleTimeZone(recurrence, startDateTime, own) : own;
}

/** Returns a changed copy of the event. */
function applyUpdateToCalDavEvent(
  event: CaldavEvent,
  conference: CalendarConferenceRecord | null,
  update: EventUpdatePayload,
): CaldavEvent {
  const { attendees, description, summary, location, recurrence, startDateTime } = update;
  const isAllDay = update.isAllDay ?? event.is_all_day;
  const timezone = getTimeZone(event, update);
  const { rrule, ...copy } = structuredClone(event);
  const rule = recurrence ? createRule({ ...recurrence, timezone }, startDateTime, isAllDay) : recurrence;
  return {
    ...copy,
    ...(rule === undefined ? rrule !== undefined && { rrule } : rule !== null && { rrule: rule }),
    ...createTimes(update, isAllDay, timezone),
    is_all_day: isAllDay,
    ...(summary !== undefined && { summary }),
    ...(location !== undefined && { location }),
    ...(description !== undefined && { description: appendConferenceData(conference, description) }),
    ...(attendees && {
      attendees: mergeAttendees(
        event.attendees ?? [],
        attendees,
        ({ email, phone }) => email || phone,
        ({ email, name, phone }) => ({ email, name, phone, status: 'NEEDS-ACTION', is_organizer: false }),
      ),
    }),
  };
}

/** Ends a series before the day on which it has an occurrence at `time`. */
function fromDeleteRecurrentFrom(series: CaldavEvent, time: number): { updatedEvent: CaldavEvent } {
  const rrule = endRuleBefore(series.rrule ?? '', {
    time,
    isAllDay: series.is_all_day,
    timeZone: getOwnTimeZone(series),
  });
  return { updatedEvent: { ...structuredClone(series), rrule } };
}

/**
 * Splits a series: `updatedEvent` is the old series, which ends before the day of `splitAt`, and `newEvent`
 * the one that continues it.
 */
function fromThisAndTheFollowing(
  series: CaldavEvent,
  conference: CalendarConferenceRecord | null,
  update: EventUpdatePayload,
  splitAt = update.startDateTime,
): { newEvent: CaldavEvent; updatedEvent: CaldavEvent } {
  const { canonical_url: _url, ...newEvent } = applyUpdateToCalDavEvent(series, conference, update);
  return {
    newEvent: { ...newEvent, id: crypto.randomUUID() },
    ...fromDeleteRecurrentFrom(series, splitAt),
  };
}

/**
 * Applies an update of one occurrence to its whole series, whose days stay as they are. `occurrenceStart` is
 * the occurrence's start before the change.
 */
function fromAllEvents(
  series: CaldavEvent,
  conference: CalendarConferenceRecord | null,
  update: EventUpdatePayload,
  occurrenceStart?: number,
): CaldavEvent {
  const start = series.is_all_day
    ? parseLocalDay(series.start.dt)?.getTime()
    : parseWallClock(series.start.dt, series.start.timezone_id);
  const times = moveToSeriesStart(
    update,
    {
      start: start ?? Number.NaN,
      isAllDay: update.isAllDay ?? series.is_all_day,
      timeZone: getTimeZone(series, update),
    },
    occurrenceStart,
  );
  return applyUpdateToCalDavEvent(series, conference, { ...update, ...times });
}

export const uiToCaldavMapper = {
  fromCreationPayload,
  applyUpdateToCalDavEvent,
  fromThisAndTheFollowing,
  fromDeleteRecurrentFrom,
  fromAllEvents,
};
