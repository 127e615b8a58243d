import { memoize } from 'es-toolkit';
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

const DAY_MS = 24 * 60 * 60 * 1000;

/** Stops a rule such as "every second" from blocking the service. */
const MAX_OCCURRENCES = 50_000;

export function getSystemZone(): string {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}

/**
 * Whether this is a name that clients know, unlike the "W. Europe Standard Time" that some programs write. The
 * check is slow, and every event needs it.
 */
export const isZoneName = memoize((zone: string): boolean => {
  try {
    return Intl.DateTimeFormat('en', { timeZone: zone }) !== null;
  } catch {
    return false;
  }
});

function toMilliseconds(time: Time): number {
  return time.toUnixTime() * 1000;
}

/**
 * Makes a time zone known to ical.js, which reads times in the system's zone otherwise. All files share one
 * object for each zone, because computing its clock changes takes longer than anything else.
 */
function registerZone(name: string): void {
  if (ICAL.TimezoneService.has(name)) return;
  const definition = createZoneDefinition(name);
  // The library renames zones, for example Asia/Calcutta to Asia/Kolkata, but the events use the old name.
  if (definition)
    ICAL.TimezoneService.register(new ICAL.Timezone({ component: definition, tzid: name }), name);
}

function createZoneDefinition(name: string): Component | null {
  if (!isZoneName(name)) return null;
  const [block] = tzlib_get_ical_block(name);
  if (!block?.startsWith('BEGIN')) return null;
  const definition = new ICAL.Component(ICAL.parse(block) as never);
  definition.updatePropertyWithValue('tzid', name);
  return definition;
}

function listUsedZones(calendar: Component): Set<string> {
  const properties = calendar.getAllSubcomponents('vevent').flatMap((event) => event.getAllProperties());
  return new Set(properties.flatMap((property) => property.getFirstParameter('tzid') ?? []));
}

/**
 * Parses an iCalendar file. Throws if it is malformed. Its definitions of well-known time zones are returned
 * separately, because the shared ones are used.
 */
export function parseCalendar(text: string): { calendar: Component; zones: Component[] } {
  const calendar = new ICAL.Component(ICAL.parse(text) as never);
  for (const name of listUsedZones(calendar)) registerZone(name);
  const zones = calendar
    .getAllSubcomponents('vtimezone')
    .filter((zone) => ICAL.TimezoneService.has(String(zone.getFirstPropertyValue('tzid'))));
  for (const zone of zones) calendar.removeSubcomponent(zone);
  return { calendar, zones };
}

/** Writes an iCalendar file, which must define all time zones that it uses. */
export function formatCalendar(calendar: Component, zones: readonly Component[]): string {
  const complete = new ICAL.Component(structuredClone(calendar.toJSON()));
  for (const zone of zones) complete.addSubcomponent(new ICAL.Component(structuredClone(zone.toJSON())));
  const defined = complete.getAllSubcomponents('vtimezone').map((zone) => zone.getFirstPropertyValue('tzid'));
  for (const name of listUsedZones(complete)) {
    const definition = defined.includes(name) ? null : createZoneDefinition(name);
    if (definition) complete.addSubcomponent(definition);
  }
  return `${complete}\r\n`;
}

export function setTime(event: Component, name: string, { dt, zone }: ZonedText): void {
  event.removeAllProperties(name);
  const property = new ICAL.Property(name);
  event.addProperty(property);
  if (dt.length === 10) {
    property.resetType('date');
    property.setValue(ICAL.Time.fromDateString(dt));
    return;
  }
  if (zone !== 'UTC') {
    registerZone(zone);
    property.setParameter('tzid', zone);
  }
  property.setValue(ICAL.Time.fromString(dt.slice(0, 19) + (zone === 'UTC' ? 'Z' : ''), property));
}

export function getTime(event: Component, name: string): Time | null {
  const value = event.getFirstPropertyValue(name);
  return value instanceof ICAL.Time ? value : null;
}

/** Creates an event that has only a start and the given lines, such as `RRULE:FREQ=DAILY`. */
export function createSeries(start: ZonedText, lines: readonly string[]): Component {
  const event = new ICAL.Component('vevent');
  setTime(event, 'dtstart', start);
  for (const line of lines) {
    const property = ICAL.Property.fromString(line);
    const zone = property.getFirstParameter('tzid');
    if (zone) registerZone(zone);
    event.addProperty(property);
  }
  return event;
}

/**
 * Returns the occurrences that start between two times, in milliseconds. Changed occurrences are not considered.
 * The days of all-day events are compared as if they began at midnight in UTC.
 */
export function listStarts(event: Component, from: number, to: number, limit = MAX_OCCURRENCES): Time[] {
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
  // With additional dates but no rule, the expansion would leave out the first occurrence.
  if (series.hasProperty('rdate') && !series.hasProperty('rrule')) {
    series.addProperty(ICAL.Property.fromString('RRULE:FREQ=DAILY;COUNT=1'));
  }
  // The expansion sometimes misses an exclusion, so they are applied here.
  series.removeAllProperties('exdate');
  const expansion = new ICAL.RecurExpansion({
    component: series,
    dtstart: skipPeriods(series, dtstart, from),
  });
  const starts: Time[] = [];
  for (let count = 0; count < MAX_OCCURRENCES && starts.length < limit; count++) {
    const next = expansion.next();
    if (!next || toMilliseconds(next) >= to) break;
    // An additional date can repeat one of the rule's.
    if (toMilliseconds(next) < from || starts.at(-1)?.compare(next) === 0) continue;
    if (!excluded.has(getDay(next)) && !excluded.has(next.toUnixTime())) starts.push(next.clone());
  }
  return starts;
}

/**
 * Returns a later start from which a daily or weekly rule has the same occurrences after `from`. Expanding a
 * daily event from its first day would take seconds after some years.
 */
function skipPeriods(series: Component, dtstart: Time, from: number): Time {
  const [property, ...others] = series.getAllProperties('rrule');
  const rule = property?.getFirstValue();
  if (!(rule instanceof ICAL.Recur) || others.length > 0 || rule.count || series.hasProperty('rdate')) {
    return dtstart;
  }
  const days = rule.interval * (rule.freq === 'DAILY' ? 1 : rule.freq === 'WEEKLY' ? 7 : Number.NaN);
  const periods = Math.floor((from - toMilliseconds(dtstart)) / (days * DAY_MS)) - 1;
  if (!(periods > 0)) return dtstart;
  const later = dtstart.clone();
  later.adjust(periods * days, 0, 0, 0);
  return later;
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
