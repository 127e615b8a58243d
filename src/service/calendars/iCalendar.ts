import ICAL from 'ical.js';
import { tzlib_get_ical_block } from 'timezones-ical-library';

export type Component = InstanceType<typeof ICAL.Component>;
export type Property = InstanceType<typeof ICAL.Property>;
export type Time = InstanceType<typeof ICAL.Time>;

/** An event's time: a day (`yyyy-MM-dd`), or a wall-clock time (`yyyy-MM-ddTHH:mm:ss`) in a time zone. */
export interface ZonedText {
  readonly dt: string;
  readonly zone: string;
}

/** Stops a rule such as "every second" from blocking the service. */
const MAX_OCCURRENCES = 50_000;

export function getSystemZone(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/** Whether this is a name that clients know, unlike the "W. Europe Standard Time" that some programs write. */
export function isZoneName(zone: string): boolean {
  try {
    return Intl.DateTimeFormat('en', { timeZone: zone }) !== null;
  } catch {
    return false;
  }
}

export function toMilliseconds(time: Time): number {
  return time.toUnixTime() * 1000;
}

/** Parses an iCalendar file. Throws if it is malformed. */
export function parseCalendar(text: string): Component {
  const calendar = new ICAL.Component(ICAL.parse(text) as never);
  defineZones(calendar);
  return calendar;
}

/**
 * Adds the definitions of the time zones that the events use but the file lacks. Without them, ical.js would
 * read the times in the system's zone, and other programs might do the same.
 */
export function defineZones(calendar: Component): void {
  const getZone = (property: Property) => property.getFirstParameter('tzid');
  const used = new Set(
    calendar.getAllSubcomponents('vevent').flatMap((event) => event.getAllProperties().map(getZone)),
  );
  const defined = calendar.getAllSubcomponents('vtimezone').map((zone) => zone.getFirstPropertyValue('tzid'));
  for (const zone of used) {
    if (!zone || defined.includes(zone)) continue;
    const [block] = tzlib_get_ical_block(zone);
    if (!block?.startsWith('BEGIN')) continue;
    const definition = new ICAL.Component(ICAL.parse(block) as never);
    // The library renames zones, for example Asia/Calcutta to Asia/Kolkata, but the events use the old name.
    definition.updatePropertyWithValue('tzid', zone);
    calendar.addSubcomponent(definition);
  }
}

export function setTime(event: Component, name: string, { dt, zone }: ZonedText): void {
  event.removeAllProperties(name);
  const property = new ICAL.Property(name);
  event.addProperty(property);
  if (dt.length === 10) {
    property.resetType('date');
  } else if (zone !== 'UTC') {
    property.setParameter('tzid', zone);
    defineZones(event.parent);
  }
  const text = dt.slice(0, 19) + (dt.length > 10 && zone === 'UTC' ? 'Z' : '');
  property.setValue(dt.length === 10 ? ICAL.Time.fromDateString(text) : ICAL.Time.fromString(text, property));
}

export function getTime(event: Component, name: string): Time | null {
  const value = event.getFirstPropertyValue(name);
  return value instanceof ICAL.Time ? value : null;
}

/** Creates an event that has only a start and the given lines, such as `RRULE:FREQ=DAILY`. */
export function createSeries(start: ZonedText, lines: readonly string[]): Component {
  const calendar = new ICAL.Component('vcalendar');
  const event = new ICAL.Component('vevent');
  calendar.addSubcomponent(event);
  setTime(event, 'dtstart', start);
  for (const line of lines) event.addProperty(ICAL.Property.fromString(line));
  defineZones(calendar);
  return event;
}

/** Returns when the event's occurrences start, up to the time `end`. Changed occurrences are not considered. */
export function listStarts(event: Component, end: number, limit = MAX_OCCURRENCES): Time[] {
  const dtstart = getTime(event, 'dtstart');
  if (!dtstart) return [];
  const series = withoutLeapDayShift(event, dtstart);
  const getDay = (time: Time) => time.toString().slice(0, 10);
  const excluded = new Set(
    event
      .getAllProperties('exdate')
      .flatMap((property) => property.getValues())
      .map((time: Time) => (time.isDate ? getDay(time) : time.toUnixTime())),
  );
  // The expansion sometimes misses an exclusion, so they are applied here.
  series.removeAllProperties('exdate');
  const expansion = new ICAL.RecurExpansion({ component: series, dtstart });
  const starts: Time[] = [];
  for (let count = 0; count < MAX_OCCURRENCES && starts.length < limit; count++) {
    const next = expansion.next();
    if (!next || toMilliseconds(next) >= end) break;
    if (!excluded.has(getDay(next)) && !excluded.has(next.toUnixTime())) starts.push(next.clone());
  }
  return starts;
}

/** Returns a copy in which an event on 29 February repeats only in leap years, and not on 1 March. */
function withoutLeapDayShift(event: Component, { month, day }: Time): Component {
  const copy = new ICAL.Component(structuredClone(event.toJSON()), event.parent);
  for (const property of copy.getAllProperties('rrule')) {
    const rule = property.getFirstValue();
    if (!(rule instanceof ICAL.Recur)) continue;
    if (month === 2 && day === 29 && rule.freq === 'YEARLY' && Object.keys(rule.parts).length === 0) {
      property.setValue(ICAL.Recur.fromData({ ...rule.toJSON(), bymonth: [2], bymonthday: [29] }));
    }
  }
  return copy;
}
