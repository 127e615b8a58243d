import { TZDate } from '@date-fns/tz';
import { format } from 'date-fns';
import { isEqual } from 'es-toolkit';
import { DocumentStore } from '../storage/DocumentStore';
import type { ServiceDatabase } from '../storage/ServiceDatabase';
import { createSeries, listStarts, type Time, type ZonedText } from './iCalendar';

const DAY_MS = 24 * 60 * 60 * 1000;

export interface StoredEvent<Resource> {
  readonly id: string;
  readonly calendar: string;
  readonly start: ZonedText;
  /** For an all-day event, the day after the last one. */
  readonly end: ZonedText;
  /** Lines such as `RRULE:FREQ=DAILY`. Empty for an event that isn't repeated, and for an occurrence. */
  readonly recurrence: readonly string[];
  /** Only for an occurrence: the ID of its series and the start that the series gives it. */
  readonly occurrence?: { readonly series: string; readonly start: ZonedText };
  /** Deleted events are kept, so that a repeated request doesn't create them again. */
  readonly isDeleted?: boolean;
  readonly updated: number;
  /** The other fields, in the provider's own format. */
  readonly resource: Resource;
}

/**
 * Stores the events of one account at a simulated calendar provider, and expands repeated events. A changed or
 * deleted occurrence is stored as an event of its own.
 */
export class EventStore<Resource extends object> {
  private readonly _events: DocumentStore<StoredEvent<Resource>>;

  constructor(
    database: ServiceDatabase,
    provider: 'google' | 'microsoft',
    private readonly _account: string,
  ) {
    this._events = new DocumentStore(database, `${provider}Event`);
  }

  /** Returns the events that overlap the time from `start` to `end`, in milliseconds, by start time. */
  list(calendar: string, start: number, end: number): StoredEvent<Resource>[] {
    const stored = this._events.list(this._getOwner(calendar));
    const storedIds = new Set(stored.map(({ id }) => id));
    return stored
      .filter((event) => !event.isDeleted)
      .flatMap((event) =>
        event.recurrence.length === 0
          ? event
          : listOccurrences(event, start, end).filter((occurrence) => !storedIds.has(occurrence.id)),
      )
      .map((event) => ({ event, eventStart: toInstant(event.start) }))
      .filter(
        ({ event, eventStart }) => eventStart < end && (eventStart >= start || toInstant(event.end) > start),
      )
      .sort((a, b) => a.eventStart - b.eventStart)
      .map(({ event }) => event);
  }

  /** Finds an event, a series or an occurrence. Also returns deleted events. */
  find(id: string): StoredEvent<Resource> | null {
    const stored = this._events.find(this._getKey(id));
    if (stored) return stored.data;
    const [, seriesId = '', year, month, day] = /^(.+)_(\d{4})(\d\d)(\d\d)(?:T\d{6}Z)?$/.exec(id) ?? [];
    const series = this._events.find(this._getKey(seriesId))?.data;
    if (!series || series.isDeleted) return null;
    const time = Date.UTC(Number(year), Number(month) - 1, Number(day));
    return listOccurrences(series, time, time + DAY_MS).find((occurrence) => occurrence.id === id) ?? null;
  }

  save(event: StoredEvent<Resource>): void {
    const previous = this._events.find(this._getKey(event.id))?.data;
    this._write(event);
    if (!previous || previous.occurrence) return;
    if (event.isDeleted || previous.calendar !== event.calendar) {
      for (const exception of this._listExceptions(previous)) {
        this._write({
          ...exception,
          calendar: event.calendar,
          isDeleted: exception.isDeleted || !!event.isDeleted,
        });
      }
      return;
    }
    for (const exception of this._listExceptions(previous)) {
      this._write({ ...exception, resource: inherit(exception.resource, previous.resource, event.resource) });
    }
    if (!isEqual([previous.start, previous.recurrence], [event.start, event.recurrence]))
      this._updateExceptions(previous, event);
  }

  delete(event: StoredEvent<Resource>, now: number): void {
    this.save({ ...event, isDeleted: true, updated: now });
  }

  /** Lets the changed occurrences follow their series to its new start, and drops those that it no longer has. */
  private _updateExceptions(previous: StoredEvent<Resource>, series: StoredEvent<Resource>): void {
    const days = countDays(previous.start.dt, series.start.dt);
    const exceptions = this._listExceptions(previous);
    for (const { id } of exceptions) this._events.delete(this._getKey(id));
    if (series.recurrence.length === 0) return;
    for (const exception of exceptions) {
      const original = exception.occurrence?.start ?? exception.start;
      const start = { dt: addDays(original.dt, days) + series.start.dt.slice(10), zone: series.start.zone };
      const id = toOccurrenceId(series.id, start);
      const regular = listOccurrences(series, toInstant(start), toInstant(start) + 1).find(
        (other) => other.id === id,
      );
      if (!regular) continue;
      // An occurrence of which only other fields were changed takes place at the new time too.
      const isRegular = toInstant(exception.start) === toInstant(original);
      const times = isRegular ? { start: regular.start, end: regular.end } : {};
      this._write({ ...exception, ...times, id, occurrence: { series: series.id, start } });
    }
  }

  private _listExceptions({ id, calendar }: StoredEvent<Resource>): StoredEvent<Resource>[] {
    return this._events.list(this._getOwner(calendar)).filter(({ occurrence }) => occurrence?.series === id);
  }

  private _write(event: StoredEvent<Resource>): void {
    this._events.save(this._getOwner(event.calendar), this._getKey(event.id), event);
  }

  private _getOwner(calendar: string): string {
    return `${this._account} ${calendar}`;
  }

  private _getKey(id: string): string {
    return `${this._account} ${id}`;
  }
}

/** Returns the fields of a changed occurrence, which takes over what changes in its series and isn't its own. */
function inherit<Resource extends object>(own: Resource, previous: Resource, next: Resource): Resource {
  const result = { ...own };
  for (const name of Object.keys({ ...previous, ...next }) as (keyof Resource)[]) {
    if (isEqual(own[name], previous[name])) result[name] = next[name];
  }
  return result;
}

/** Counts the days from one date or time to another. */
export function countDays(from: string, to: string): number {
  return (Date.parse(to.slice(0, 10)) - Date.parse(from.slice(0, 10))) / DAY_MS;
}

/** Returns only the day, `yyyy-MM-dd`. */
export function addDays(dt: string, days: number): string {
  return new Date(Date.parse(dt.slice(0, 10)) + days * DAY_MS).toISOString().slice(0, 10);
}

/** Days begin at midnight in the given time zone. */
export function toInstant({ dt, zone }: ZonedText): number {
  const [year = 0, month = 1, day = 1, ...time] = dt.split(/[-T:]/).map(Number);
  const [hours = 0, minutes = 0, seconds = 0] = time;
  return new TZDate(year, month - 1, day, hours, minutes, seconds, zone).getTime();
}

export function toWallClock(instant: number, zone: string): ZonedText {
  return { dt: format(new TZDate(instant, zone), "yyyy-MM-dd'T'HH:mm:ss"), zone };
}

function toOccurrenceId(series: string, start: ZonedText): string {
  const isAllDay = start.dt.length === 10;
  const text = isAllDay ? start.dt : new Date(toInstant(start)).toISOString();
  return `${series}_${text.replace(/[-:]|\.\d+/g, '')}`;
}

/** Returns at least the occurrences that overlap the time from `start` to `end`. */
function listOccurrences<Resource>(
  series: StoredEvent<Resource>,
  start: number,
  end: number,
): StoredEvent<Resource>[] {
  const isAllDay = series.start.dt.length === 10;
  const length = toInstant(series.end) - toInstant(series.start);
  const days = countDays(series.start.dt, series.end.dt);
  const component = createSeries(series.start, series.recurrence);
  // The days of all-day events are compared in UTC, hence the margin.
  return listStarts(component, start - length - DAY_MS, end + DAY_MS).map((time: Time) => {
    const dt = time.toString().slice(0, isAllDay ? 10 : 19);
    const occurrence = { series: series.id, start: { dt, zone: series.start.zone } };
    return {
      ...series,
      id: toOccurrenceId(series.id, occurrence.start),
      start: occurrence.start,
      end: isAllDay
        ? { dt: addDays(dt, days), zone: series.end.zone }
        : toWallClock(toInstant(occurrence.start) + length, series.end.zone),
      recurrence: [],
      occurrence,
    };
  });
}
