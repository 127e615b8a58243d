import ICAL from 'ical.js';
import { ServiceError } from '../../http/ServiceError';
import { toWallClock } from '../EventStore';
import { type Component, getSystemZone, getTime, isZoneName, type Time, type ZonedText } from '../iCalendar';
import type { BridgeTime } from './BridgeEvent';

const DAY_SECONDS = 24 * 60 * 60;

export function getStart(event: Component): Time {
  const start = getTime(event, 'dtstart');
  if (!start) throw new Error('The event has no start');
  return start;
}

/** Returns the end of the event, or of its occurrence that starts at `start`. */
export function getEnd(event: Component, start = getStart(event)): Time {
  const ownStart = getStart(event);
  const ownEnd = getTime(event, 'dtend');
  const duration = event.getFirstPropertyValue('duration');
  const defaultSeconds = start.isDate ? DAY_SECONDS : 0;
  const ownSeconds = duration instanceof ICAL.Duration ? duration.toSeconds() : defaultSeconds;
  const seconds = ownEnd ? ownEnd.toUnixTime() - ownStart.toUnixTime() : ownSeconds;
  if (start.isDate) {
    const end = start.clone();
    end.adjust(Math.ceil(seconds / DAY_SECONDS), 0, 0, 0);
    return end;
  }
  const end = ICAL.Time.fromJSDate(new Date((start.toUnixTime() + seconds) * 1000), true);
  return end.convertToZone((ownEnd ?? start).zone);
}

/** All-day events have no time zone: their days are those of the user, and so of this computer. */
export function toLocalMilliseconds(time: Time): number {
  if (!time.isDate && time.zone !== ICAL.Timezone.localTimezone) return time.toUnixTime() * 1000;
  return new Date(time.year, time.month - 1, time.day, time.hour, time.minute, time.second).getTime();
}

/** Identifies an occurrence by the start that the rule gives it, such as 20240503 or 20240503T073000Z. */
export function toOccurrenceKey(time: Time): string {
  if (time.isDate) return time.toString().replaceAll('-', '');
  return new Date(time.toUnixTime() * 1000).toISOString().replace(/[-:]|\.\d+/g, '');
}

export function toBridgeTime(time: Time): BridgeTime {
  if (time.isDate) return { dt: time.toString(), timezone_id: getSystemZone() };
  const zone = time.zone === ICAL.Timezone.localTimezone ? getSystemZone() : time.zone.tzid;
  // Another program's own time zone can't be named, so the time is returned in the user's.
  const { dt, zone: timezone_id } = isZoneName(zone)
    ? { dt: time.toString().slice(0, 19), zone }
    : toWallClock(time.toUnixTime() * 1000, getSystemZone());
  return { dt: `${dt}.000`, timezone_id };
}

export function fromBridgeTime({ dt, timezone_id: zone }: BridgeTime, isAllDay: boolean): ZonedText {
  if (isAllDay) return { dt: dt.slice(0, 10), zone };
  if (!isZoneName(zone)) throw new ServiceError(400, `"${zone}" is not a time zone`);
  return { dt: `${dt}${dt.length === 10 ? 'T00:00' : ''}:00`.slice(0, 19), zone };
}
