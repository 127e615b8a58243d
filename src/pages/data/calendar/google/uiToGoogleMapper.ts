import { addDays } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { mergeAttendees } from '../records/attendees';
import type { EventFormPayload, EventUpdatePayload } from '../records/EventFormPayload';
import { formatDay, parseLocalDay } from '../records/localDay';
import { isTimeZone } from '../records/zonedTime';
import { writeRecurrenceRule } from '../recurrence/calendarGoogleRecurrenceMapper';
import { endRulesBefore } from '../recurrence/endSeries';
import { getRuleTimeZone } from '../recurrence/getRuleTimeZone';
import { moveToSeriesStart } from '../recurrence/moveToSeriesStart';
import type { GoogleEvent } from './CalendarGoogleRestAdapterFetcher';

/** Either an existing Zoom meeting, or a conference that Google creates together with the event. */
export type GoogleConferenceRequest =
  | { readonly provider: 'zoom'; readonly id: string; readonly joinUrl: string; readonly password: string }
  | {
      readonly provider: string;
      /** Google ignores a repeated request with the same ID. */
      readonly requestId: string;
    };

type Times = Pick<EventUpdatePayload, 'startDateTime' | 'endDateTime'>;

/** Google's end day is not part of the event. */
function createTimes({ startDateTime, endDateTime }: Times, isAllDay: boolean, timeZone: string) {
  if (!isAllDay) {
    return {
      start: { dateTime: new Date(startDateTime).toISOString(), timeZone },
      end: { dateTime: new Date(endDateTime).toISOString(), timeZone },
    };
  }
  return {
    start: { date: formatDay(startDateTime), timeZone },
    end: { date: formatDay(addDays(endDateTime, 1).getTime()), timeZone },
  };
}

function createConferenceData(request: GoogleConferenceRequest): gapi.client.calendar.ConferenceData {
  if ('requestId' in request) {
    const { provider, requestId } = request;
    return { createRequest: { conferenceSolutionKey: { type: provider }, requestId } };
  }
  const { id, joinUrl, password } = request;
  return {
    conferenceId: id,
    conferenceSolution: { key: { type: 'addOn' }, name: 'Zoom' },
    entryPoints: [
      {
        entryPointType: 'video',
        label: joinUrl.replace('https://', ''),
        uri: joinUrl,
        password,
        meetingCode: id,
      },
    ],
  };
}

function fromCreationPayload(payload: EventFormPayload, conference?: GoogleConferenceRequest): GoogleEvent {
  const { summary, description, location, attendees, recurrence, isAllDay } = payload;
  return {
    summary,
    description,
    location,
    attendees: attendees.map(({ email, name, self }) => ({
      email,
      displayName: name,
      responseStatus: self ? 'accepted' : 'needsAction',
    })),
    reminders: { useDefault: true },
    ...(recurrence && { recurrence: writeRecurrenceRule(recurrence, payload) }),
    ...createTimes(payload, isAllDay, getSystemTimeZone()),
    ...(conference && { conferenceData: createConferenceData(conference) }),
  };
}

const getOwnTimeZone = ({ start }: GoogleEvent) =>
  start?.timeZone && isTimeZone(start.timeZone) ? start.timeZone : getSystemTimeZone();

function getTimeZone(event: GoogleEvent, { recurrence, startDateTime }: EventUpdatePayload): string {
  const own = getOwnTimeZone(event);
  return recurrence ? getRuleTimeZone(recurrence, startDateTime, own) : own;
}

const isRule = (line: string) => line.startsWith('RRULE:');

/** Returns a changed copy of the event. */
export function applyUpdateToApiEvent(
  event: GoogleEvent,
  update: EventUpdatePayload,
  conference?: GoogleConferenceRequest,
): GoogleEvent {
  const { attendees, summary, description, location, recurrence } = update;
  const isAllDay = update.isAllDay ?? event.start?.date !== undefined;
  const timezone = getTimeZone(event, update);
  const changed: GoogleEvent = {
    ...structuredClone(event),
    ...createTimes(update, isAllDay, timezone),
    ...(summary !== undefined && { summary }),
    ...(description !== undefined && { description }),
    ...(location !== undefined && { location }),
    ...(recurrence && {
      recurrence: [
        ...writeRecurrenceRule({ ...recurrence, timezone }, { ...update, isAllDay }),
        // Days that were cancelled or added one by one.
        ...(event.recurrence ?? []).filter((line) => !isRule(line)),
      ],
    }),
    ...(conference && { conferenceData: createConferenceData(conference) }),
  };
  if (recurrence === null) delete changed.recurrence;
  if (attendees) {
    changed.attendees = mergeAttendees(
      changed.attendees ?? [],
      attendees,
      ({ email }) => email,
      ({ email, name, self }) => ({
        email,
        displayName: name,
        ...(self && { responseStatus: 'accepted' }),
      }),
    );
  }
  return changed;
}

/**
 * Splits a series: `updatedEvent` is the old series, which ends before the day of `splitAt`, and `newEvent`
 * the one that continues it.
 */
function fromThisAndTheFollowing(
  series: GoogleEvent,
  update: EventUpdatePayload,
  conference?: GoogleConferenceRequest,
  splitAt = update.startDateTime,
): { newEvent: GoogleEvent; updatedEvent: GoogleEvent } {
  const { id: _id, iCalUID: _iCalUid, ...newEvent } = applyUpdateToApiEvent(series, update, conference);
  return { newEvent, updatedEvent: fromDeleteRecurrentFrom(series, splitAt) };
}

/** Ends a series before the day on which it has an occurrence at `time`. */
function fromDeleteRecurrentFrom(series: GoogleEvent, time: number): GoogleEvent {
  const updated = structuredClone(series);
  for (const moment of [updated.start, updated.end]) {
    if (moment?.dateTime) moment.dateTime = new Date(moment.dateTime).toISOString();
  }
  updated.recurrence = endRulesBefore(series.recurrence ?? [], {
    time,
    isAllDay: series.start?.date !== undefined,
    timeZone: getOwnTimeZone(series),
  });
  return updated;
}

/**
 * Applies an update of one occurrence to its whole series, whose days stay as they are. `occurrenceStart` is
 * the occurrence's start before the change.
 */
function fromAllEvents(
  series: GoogleEvent,
  update: EventUpdatePayload,
  conference?: GoogleConferenceRequest,
  occurrenceStart?: number,
): GoogleEvent {
  const { date, dateTime } = series.start ?? {};
  const start = date === undefined ? new Date(dateTime ?? '') : parseLocalDay(date);
  const times = moveToSeriesStart(
    update,
    {
      start: start?.getTime() ?? Number.NaN,
      isAllDay: update.isAllDay ?? date !== undefined,
      timeZone: getTimeZone(series, update),
    },
    occurrenceStart,
  );
  return applyUpdateToApiEvent(series, { ...update, ...times }, conference);
}

export const uiToGoogleMapper = {
  fromCreationPayload,
  applyUpdateToApiEvent,
  fromThisAndTheFollowing,
  fromDeleteRecurrentFrom,
  fromAllEvents,
};
