import { isEqual, pick } from 'es-toolkit';
import ICAL from 'ical.js';
import { ServiceError } from '../../http/ServiceError';
import {
  type Component,
  formatCalendar,
  getTime,
  listStarts,
  parseCalendar,
  setTime,
  type Time,
  type ZonedText,
} from '../iCalendar';
import { findOwnAttendee, readAttendees, writeAttendees } from './attendees';
import type { BridgeEvent, BridgeTime } from './BridgeEvent';
import {
  fromBridgeTime,
  getEnd,
  getStart,
  toBridgeTime,
  toLocalMilliseconds,
  toOccurrenceKey,
} from './eventTimes';
import { toRuleText } from './toRuleText';

const DAY_MS = 24 * 60 * 60 * 1000;

/** Properties of a series that its changed occurrences don't have. */
const REPETITION_PROPERTIES = ['rrule', 'rdate', 'exdate', 'exrule'];

const TEXTS = ['summary', 'description', 'location'] as const;

/** Other programs write these beside the plain text, and prefer them when they show the event. */
const RICH_FORMS = {
  summary: [],
  description: ['x-alt-desc'],
  location: ['x-apple-structured-location'],
} as const;

/**
 * An iCalendar file with one event, or one series and its changed occurrences. Changes keep all properties
 * that clients don't know.
 */
export class EventFile {
  /** Throws if the text is malformed. `addresses` are the e-mail addresses of the account's owner. */
  static parse(text: string, addresses: readonly string[]): EventFile {
    const { calendar, zones } = parseCalendar(text);
    return new EventFile(calendar, zones, addresses);
  }

  static create(event: BridgeEvent, addresses: readonly string[], now: Date): EventFile {
    const calendar = new ICAL.Component('vcalendar');
    calendar.addPropertyWithValue('version', '2.0');
    calendar.addPropertyWithValue('prodid', '-//Velmo//Velmo//EN');
    const component = new ICAL.Component('vevent');
    calendar.addSubcomponent(component);
    component.addPropertyWithValue('uid', event.id);
    component.addPropertyWithValue('created', ICAL.Time.fromJSDate(now, true));
    const file = new EventFile(calendar, [], addresses);
    file._write(component, event, null, now);
    return file;
  }

  constructor(
    private readonly _calendar: Component,
    private readonly _zones: readonly Component[],
    private readonly _addresses: readonly string[],
  ) {}

  /** Whether all events have been deleted. */
  get isEmpty(): boolean {
    return this._calendar.getFirstSubcomponent('vevent') === null;
  }

  toString(): string {
    return formatCalendar(this._calendar, this._zones);
  }

  /** Returns the events and occurrences that overlap the time from `start` to `end`, in milliseconds. */
  list(start: number, end: number): BridgeEvent[] {
    const exceptions = this._exceptions;
    const changed = new Set(exceptions.map((event) => toOccurrenceKey(getRecurrenceId(event))));
    const master = this._master;
    const length = master ? toLocalMilliseconds(getEnd(master)) - toLocalMilliseconds(getStart(master)) : 0;
    // The days of all-day events are compared in UTC, hence the margin.
    const regular = master ? listStarts(master, start - length - DAY_MS, end + DAY_MS) : [];
    const found = [
      ...regular
        .filter((time) => !changed.has(toOccurrenceKey(time)))
        .map((time) => ({ event: master as Component, time })),
      ...exceptions.map((event) => ({ event, time: getStart(event) })),
    ];
    return found.flatMap(({ event, time }) => {
      const eventStart = toLocalMilliseconds(time);
      const eventEnd = toLocalMilliseconds(getEnd(event, time));
      const isInRange = eventStart < end && (eventEnd > start || eventStart >= start);
      const isCancelled = event.getFirstPropertyValue('status') === 'CANCELLED';
      return isInRange && !isCancelled ? this._read(event, time) : [];
    });
  }

  /** Finds an event, a series or an occurrence by its ID. */
  find(id: string): BridgeEvent | null {
    const event = this._findComponent(id);
    if (event) return this._read(event);
    const time = this._findOccurrence(id);
    return time && this._read(this._master as Component, time);
  }

  /** Changes an event, a series or one occurrence. Returns false if nothing has its ID. */
  update(event: BridgeEvent, now: Date): boolean {
    const component = this._findComponent(event.id) ?? this._createException(event.id);
    if (component) this._write(component, event, this._read(component), now);
    return component !== null;
  }

  /** Deletes an event, a series or one occurrence. Does nothing if it has been deleted already. */
  delete(id: string): void {
    const master = this._master;
    const component = this._findComponent(id);
    if (component && component === master) {
      this._calendar.removeAllSubcomponents('vevent');
      return;
    }
    const start = component ? getRecurrenceId(component) : this._findOccurrence(id);
    if (component) this._calendar.removeSubcomponent(component);
    if (master && start) exclude(master, start);
  }

  /** Answers the invitation for the whole series. Returns false if the owner isn't invited. */
  answer(status: string): boolean {
    const events = this._calendar.getAllSubcomponents('vevent');
    const own = events.flatMap((event) => findOwnAttendee(event, this._addresses) ?? []);
    for (const attendee of own) {
      attendee.setParameter('partstat', status);
      attendee.removeParameter('rsvp');
    }
    return own.length > 0;
  }

  /** The event or series itself. It is missing if the owner is invited only to some occurrences. */
  private get _master(): Component | null {
    const events = this._calendar.getAllSubcomponents('vevent');
    return events.find((event) => !event.hasProperty('recurrence-id')) ?? null;
  }

  private get _exceptions(): Component[] {
    const events = this._calendar.getAllSubcomponents('vevent');
    return events.filter((event) => event.hasProperty('recurrence-id'));
  }

  private _findComponent(id: string): Component | null {
    const events = this._calendar.getAllSubcomponents('vevent');
    return events.find((event) => toId(event, getTime(event, 'recurrence-id')) === id) ?? null;
  }

  private _findOccurrence(id: string): Time | null {
    const master = this._master;
    const [, year, month, day] = (master && /_(\d{4})(\d\d)(\d\d)(?:T\d{6}Z)?$/.exec(id)) ?? [];
    if (!master || !day) return null;
    const time = Date.UTC(Number(year), Number(month) - 1, Number(day));
    return listStarts(master, time, time + DAY_MS).find((start) => toId(master, start) === id) ?? null;
  }

  /** Creates the component that holds the changes of one occurrence. */
  private _createException(id: string): Component | null {
    const master = this._master;
    const time = this._findOccurrence(id);
    if (!master || !time) return null;
    const exception = new ICAL.Component(structuredClone(master.toJSON()));
    for (const name of [...REPETITION_PROPERTIES, 'duration']) exception.removeAllProperties(name);
    this._calendar.addSubcomponent(exception);
    writeTime(exception, 'dtend', getEnd(master, time));
    writeTime(exception, 'dtstart', time);
    writeTime(exception, 'recurrence-id', time);
    return exception;
  }

  /** `occurrence` is the start of the occurrence to return. */
  private _read(event: Component, occurrence?: Time): BridgeEvent {
    const getText = (name: string) => String(event.getFirstPropertyValue(name) ?? '');
    const start = occurrence ?? getStart(event);
    const isRepeated = REPETITION_PROPERTIES.some((name) => event.hasProperty(name));
    const originalStart = getTime(event, 'recurrence-id') ?? (isRepeated && occurrence ? occurrence : null);
    return {
      id: toId(event, originalStart),
      ...(originalStart && this._master && { recurrence_master_id: getText('uid') }),
      ...(!originalStart && event.hasProperty('rrule') && { rrule: getText('rrule') }),
      summary: getText('summary'),
      description: getText('description'),
      ...(event.hasProperty('location') && { location: getText('location') }),
      start: toBridgeTime(start),
      end: toBridgeTime(getEnd(event, start)),
      is_all_day: start.isDate,
      attendees: readAttendees(event, this._addresses),
    };
  }

  /** Writes only what differs from `previous`, so that everything else keeps its exact form. */
  private _write(event: Component, next: BridgeEvent, previous: BridgeEvent | null, now: Date): void {
    if (previous && !event.hasProperty('recurrence-id')) this._writeToExceptions(next, previous);
    writeTexts(event, next, previous);
    const start = fromBridgeTime(next.start, next.is_all_day);
    const hasMoved =
      !isSame(start, previous?.start, previous) ||
      !isSame(fromBridgeTime(next.end, next.is_all_day), previous?.end, previous);
    if (hasMoved) this._writeTimes(event, next);
    if (!event.hasProperty('recurrence-id') && (next.rrule ?? '') !== (previous?.rrule ?? '')) {
      for (const name of next.rrule ? ['rrule'] : REPETITION_PROPERTIES) event.removeAllProperties(name);
      if (next.rrule) event.addProperty(parseRule(toRuleText(next.rrule, start)));
      this._dropStrayExceptions(event);
    }
    if (next.attendees) writeAttendees(event, next.attendees, this._addresses);
    event.updatePropertyWithValue('dtstamp', ICAL.Time.fromJSDate(now, true));
    event.updatePropertyWithValue('last-modified', ICAL.Time.fromJSDate(now, true));
    event.updatePropertyWithValue('sequence', Number(event.getFirstPropertyValue('sequence') ?? -1) + 1);
  }

  /**
   * A changed occurrence repeats all texts and guests of its series. Those that it doesn't have of its own must follow.
   */
  private _writeToExceptions(next: BridgeEvent, previous: BridgeEvent): void {
    const getAddresses = ({ attendees }: BridgeEvent) =>
      (attendees ?? []).map(({ email, phone }) => email || phone).toSorted();
    for (const exception of this._exceptions) {
      const own = this._read(exception);
      const inherited = TEXTS.filter((name) => (own[name] ?? '') === (previous[name] ?? ''));
      writeTexts(exception, { ...own, ...pick(next, inherited) }, own);
      const hasSameGuests = isEqual(getAddresses(own), getAddresses(previous));
      if (hasSameGuests && next.attendees) writeAttendees(exception, next.attendees, this._addresses);
    }
  }

  private _writeTimes(event: Component, { start, end, is_all_day }: BridgeEvent): void {
    const oldStart = getTime(event, 'dtstart');
    setTime(event, 'dtstart', fromBridgeTime(start, is_all_day));
    event.removeAllProperties('duration');
    setTime(event, 'dtend', fromBridgeTime(end, is_all_day));
    if (toLocalMilliseconds(getEnd(event)) < toLocalMilliseconds(getStart(event))) {
      throw new ServiceError(400, 'The event ends before it starts');
    }
    if (!oldStart || event.hasProperty('recurrence-id')) return;
    moveRuleEnd(event, oldStart, fromBridgeTime(start, is_all_day));
    this._moveExceptions(event, oldStart);
  }

  /**
   * Exclusions and changed occurrences refer to the start that the rule gives them, so they must follow when the
   * series moves. Otherwise deleted occurrences would return and changed ones would appear twice.
   */
  private _moveExceptions(master: Component, oldStart: Time): void {
    const newStart = getStart(master);
    const days = getDayNumber(newStart) - getDayNumber(oldStart);
    const move = (time: Time): Time => {
      const { year, month, day } = time.isDate ? time : time.convertToZone(oldStart.zone);
      const moved = newStart.clone();
      Object.assign(moved, { year, month, day: day + days });
      return moved;
    };
    const excluded = master.getAllProperties('exdate').flatMap((property) => property.getValues());
    master.removeAllProperties('exdate');
    for (const time of excluded) exclude(master, move(time));
    for (const exception of this._exceptions) {
      const original = getRecurrenceId(exception);
      const moved = move(original);
      // An occurrence of which only other fields were changed takes place at the new time too.
      if (getStart(exception).compare(original) === 0) {
        const end = getEnd(original.isDate === moved.isDate ? exception : master, moved);
        exception.removeAllProperties('duration');
        writeTime(exception, 'dtend', end);
        writeTime(exception, 'dtstart', moved);
      }
      writeTime(exception, 'recurrence-id', moved);
    }
  }

  /** Removes the changed occurrences that the new rule no longer produces. */
  private _dropStrayExceptions(master: Component): void {
    const isRepeated = REPETITION_PROPERTIES.some((name) => master.hasProperty(name));
    for (const exception of this._exceptions) {
      const start = getRecurrenceId(exception).toUnixTime() * 1000;
      const isKept = isRepeated && listStarts(master, start, start + 1).length > 0;
      if (!isKept) this._calendar.removeSubcomponent(exception);
    }
  }
}

type Texts = Pick<BridgeEvent, (typeof TEXTS)[number]>;

function writeTexts(event: Component, next: Texts, previous: Texts | null): void {
  for (const name of TEXTS) {
    if ((next[name] ?? '') === (previous?.[name] ?? '')) continue;
    for (const outdated of [name, ...RICH_FORMS[name]]) event.removeAllProperties(outdated);
    if (next[name]) event.addPropertyWithValue(name, next[name]);
  }
}

function getRecurrenceId(exception: Component): Time {
  return getTime(exception, 'recurrence-id') as Time;
}

function toId(event: Component, originalStart: Time | null): string {
  const uid = String(event.getFirstPropertyValue('uid') ?? '');
  return originalStart ? `${uid}_${toOccurrenceKey(originalStart)}` : uid;
}

function getDayNumber({ year, month, day }: Time): number {
  return Date.UTC(year, month - 1, day) / DAY_MS;
}

function createTimeProperty(name: string, time: Time): InstanceType<typeof ICAL.Property> {
  const property = new ICAL.Property(name);
  if (time.isDate) property.resetType('date');
  else if (time.zone !== ICAL.Timezone.utcTimezone && time.zone !== ICAL.Timezone.localTimezone)
    property.setParameter('tzid', time.zone.tzid);
  property.setValue(time);
  return property;
}

function writeTime(event: Component, name: string, time: Time): void {
  event.removeAllProperties(name);
  event.addProperty(createTimeProperty(name, time));
}

function exclude(master: Component, time: Time): void {
  master.addProperty(createTimeProperty('exdate', time));
}

function parseRule(rule: string): InstanceType<typeof ICAL.Property> {
  try {
    const property = ICAL.Property.fromString(`RRULE:${rule}`);
    // The value is parsed at its first use.
    property.getFirstValue();
    return property;
  } catch {
    throw new ServiceError(400, 'The recurrence rule is invalid');
  }
}

/**
 * A rule can end at the exact start of its last occurrence. Lets it end with that day instead, or the last
 * occurrence would be lost when the series moves to a later hour.
 */
function moveRuleEnd(master: Component, oldStart: Time, start: ZonedText): void {
  const rule = master.getFirstPropertyValue('rrule');
  if (!(rule instanceof ICAL.Recur) || !rule.until) return;
  const lastDay = (rule.until.isDate ? rule.until : rule.until.convertToZone(oldStart.zone)).clone();
  lastDay.adjust(getDayNumber(getStart(master)) - getDayNumber(oldStart), 0, 0, 0);
  const until = `UNTIL=${lastDay.toString().slice(0, 10).replaceAll('-', '')}`;
  master.removeAllProperties('rrule');
  master.addProperty(parseRule(toRuleText(String(rule).replace(/UNTIL=[^;]+/, until), start)));
}

function isSame(next: ZonedText, previous: BridgeTime | undefined, event: BridgeEvent | null): boolean {
  if (!previous || !event) return false;
  const { dt, zone } = fromBridgeTime(previous, event.is_all_day);
  return dt === next.dt && (event.is_all_day || zone === next.zone);
}
