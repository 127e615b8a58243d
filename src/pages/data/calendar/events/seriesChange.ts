import { TZDate } from '@date-fns/tz';
import { addDays, differenceInCalendarDays, isSameDay } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { EventUpdatePayload } from '../records/EventFormPayload';
import { formatWallClock } from '../records/zonedTime';
import { moveToRuleDay } from '../recurrence/moveToRuleDay';
import { moveTo, moveToSeriesStart } from '../recurrence/moveToSeriesStart';
import { shiftPassedEnd, shiftRecurrence } from '../recurrence/shiftRecurrence';
import type { ProviderCopy } from './EventWriter';

export const getStart = (event: CalendarEventRecord) => Date.parse(event.startDateTime);

/** Returns when the series has the occurrence, which may have been moved by itself. */
export const getRegularStart = (event: CalendarEventRecord) =>
  Date.parse(event.originalStartDateTime ?? event.startDateTime);

/** The time zone whose days matter. An all-day event takes place on the same days everywhere. */
export const getDayZone = ({ timeZone }: Pick<ProviderCopy, 'timeZone'>, isAllDay: boolean) =>
  isAllDay ? getSystemTimeZone() : timeZone;

/** In days for an all-day event, otherwise in milliseconds. */
const getLength = (start: number, end: number, isAllDay: boolean) =>
  isAllDay ? differenceInCalendarDays(end, start) : end - start;

/** Compares what the clocks show. An event that moves out of a night in which they change lasts an hour more or less. */
function hasSameLength(event: CalendarEventRecord, { startDateTime, endDateTime }: EventUpdatePayload) {
  const toWallClock = (time: number) => Date.parse(`${formatWallClock(time)}Z`);
  const getClockLength = (start: number, end: number) => toWallClock(end) - toWallClock(start);
  const previous = getClockLength(getStart(event), Date.parse(event.endDateTime));
  return getClockLength(startDateTime, endDateTime) === previous;
}

export const hasSameStart = (
  event: CalendarEventRecord,
  { startDateTime, isAllDay = event.isAllDay }: EventUpdatePayload,
) => startDateTime === getStart(event) && isAllDay === event.isAllDay;

export const hasSameTimes = (event: CalendarEventRecord, payload: EventUpdatePayload) =>
  hasSameStart(event, payload) && payload.endDateTime === Date.parse(event.endDateTime);

/**
 * Converts the change of one occurrence to one that also fits the others. Only what the user has changed, the start
 * or the length, is taken from the occurrence, because it may have been moved by itself before. The start of the
 * result is when the series will have the occurrence, which it has had at `regularStart`.
 */
export function toSeriesChange(
  series: ProviderCopy,
  event: CalendarEventRecord,
  payload: EventUpdatePayload,
  weekStartOn: WeekdayShort,
  regularStart = getRegularStart(event),
): EventUpdatePayload {
  const { isAllDay = event.isAllDay, startDateTime, endDateTime } = payload;
  const hasSameKind = isAllDay === event.isAllDay;
  const seriesLength =
    hasSameKind && hasSameLength(event, payload)
      ? getLength(series.start, series.end, isAllDay)
      : getLength(startDateTime, endDateTime, isAllDay);

  const createChange = (start: number, recurrence = payload.recurrence): EventUpdatePayload => ({
    ...payload,
    startDateTime: start,
    endDateTime: isAllDay ? addDays(start, seriesLength).getTime() : start + seriesLength,
    isAllDay: hasSameKind ? undefined : isAllDay,
    ...(recurrence !== undefined && { recurrence }),
  });

  if (hasSameStart(event, payload)) return createChange(regularStart);
  const timeZone = getDayZone(series, isAllDay);
  const onRegularDay = (occurrenceStart: number) =>
    moveToSeriesStart(
      { startDateTime, endDateTime },
      { start: regularStart, isAllDay, timeZone },
      occurrenceStart,
    ).startDateTime;
  const start = isSameDay(startDateTime, getStart(event)) ? onRegularDay(getStart(event)) : startDateTime;
  const [from, to] = [new TZDate(regularStart, timeZone), new TZDate(start, timeZone)];
  if (payload.recurrence !== undefined || isSameDay(from, to)) return createChange(start);
  const { recurrence, isPotentiallyIncomplete } = series.readRecurrence(weekStartOn);
  // A rule that can't be adapted keeps its days. On any other day, the series would not begin with this occurrence.
  if (!recurrence || isPotentiallyIncomplete) return createChange(onRegularDay(startDateTime));
  return createChange(start, shiftRecurrence(recurrence, from, to));
}

/** Moves the start of an event with a new rule to the first day on which it repeats. */
export function beginOnRuleDay<Payload extends EventUpdatePayload>(payload: Payload): Payload {
  const { recurrence, startDateTime, isAllDay = false } = payload;
  if (!recurrence) return payload;
  const timeZone = getDayZone({ timeZone: recurrence.timezone }, isAllDay);
  const start = moveToRuleDay(startDateTime, recurrence, timeZone);
  const [from, to] = [new TZDate(startDateTime, timeZone), new TZDate(start, timeZone)];
  return {
    ...payload,
    ...moveTo(start, payload, isAllDay),
    recurrence: shiftPassedEnd(recurrence, from, to),
  };
}
