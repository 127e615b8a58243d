import { pick } from 'es-toolkit';
import { atom } from 'jotai';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';

/** An event as it is after a local change. */
export interface EventOverride extends CalendarEventRecord {
  /** When the change was written, in epoch milliseconds. Undefined while it is being written. */
  readonly writtenAt?: number | undefined;
}

/**
 * Events as they are after a local change, until the provider's copy contains the change. Null hides a deleted
 * event. Keyed by `getOverrideKey`, because a meeting can have the same ID in two calendars.
 */
export type EventOverrides = ReadonlyMap<string, EventOverride | null>;

type EventAddress = Pick<CalendarEventRecord, 'calendarId' | 'id'>;

export const myCalendarEventOverridesState = atom<EventOverrides>(new Map());

export function getOverrideKey({ calendarId, id }: EventAddress): string {
  return JSON.stringify([calendarId, id]);
}

/** Sets the override of an event, or removes it if `override` is undefined. */
export const setEventOverrideAtom = atom(
  null,
  (get, set, event: EventAddress, override: EventOverride | null | undefined) => {
    const overrides = new Map(get(myCalendarEventOverridesState));
    if (override === undefined) overrides.delete(getOverrideKey(event));
    else overrides.set(getOverrideKey(event), override);
    set(myCalendarEventOverridesState, overrides);
  },
);

const ACCOUNT_FIELDS = [
  'providerRecordId',
  'canonicalUrl',
  'editable',
  'responseRequested',
  'responseStatus',
] as const;

function isNewer(override: CalendarEventRecord, event: CalendarEventRecord): boolean {
  if (!override.updatedAt || !event.updatedAt) return true;
  return Date.parse(override.updatedAt) > Date.parse(event.updatedAt);
}

export function applyEventOverrides(
  events: readonly CalendarEventRecord[],
  overrides: EventOverrides,
): readonly CalendarEventRecord[] {
  if (overrides.size === 0) return events;
  return events.flatMap((event) => {
    const override = overrides.get(getOverrideKey(event));
    if (override === undefined) return event;
    if (override === null) return [];
    if (!isNewer(override, event)) return event;
    if (override.providerRecordId === event.providerRecordId) return override;
    // Two connected accounts can share a calendar, each with its own rights and answers.
    return { ...override, ...pick(event, ACCOUNT_FIELDS) };
  });
}

/**
 * Returns the events that the user has moved to a time at which a calendar didn't contain them yet when it was read.
 * `getRequestTime` returns when an event's calendar was read, or undefined if it isn't shown.
 */
export function getMovedEvents(
  known: readonly CalendarEventRecord[],
  overrides: EventOverrides,
  { start, end }: { readonly start: number; readonly end: number },
  getRequestTime: (event: CalendarEventRecord) => number | undefined,
): readonly CalendarEventRecord[] {
  if (overrides.size === 0) return [];
  const knownKeys = new Set(known.map(getOverrideKey));
  return [...overrides].flatMap(([key, override]) => {
    if (!override || knownKeys.has(key)) return [];
    const { startDateTime, endDateTime, writtenAt = Number.POSITIVE_INFINITY } = override;
    const isInRange = Date.parse(startDateTime) < end && Date.parse(endDateTime) >= start;
    const requestedAt = getRequestTime(override);
    // If the calendar was read later, somebody else has deleted or moved the event since.
    return isInRange && requestedAt !== undefined && requestedAt < writtenAt ? override : [];
  });
}
