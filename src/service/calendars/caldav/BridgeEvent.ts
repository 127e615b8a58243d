import { z } from 'zod';

const BridgeTime = z.object({
  /** A day (`yyyy-MM-dd`) or a wall-clock time (`yyyy-MM-ddTHH:mm:ss.SSS`). */
  dt: z.string().regex(/^\d{4}-\d\d-\d\d(T\d\d:\d\d(:\d\d(\.\d+)?)?)?$/),
  timezone_id: z.string(),
});
export type BridgeTime = z.output<typeof BridgeTime>;

const text = z.string().nullish();

const BridgeAttendee = z.object({
  name: text,
  phone: text,
  email: text,
  status: text,
  is_organizer: z.boolean().nullish(),
  /** Whether this is the owner of the account. */
  self: z.boolean().nullish(),
});
export type BridgeAttendee = z.output<typeof BridgeAttendee>;

/** An event as clients read and write it. Repeated events are sent as separate occurrences. */
export const BridgeEvent = z.object({
  id: z.string().min(1),
  summary: text,
  description: text,
  location: text,
  /** The recurrence rule without `RRULE:`. */
  rrule: text,
  start: BridgeTime,
  /** For an all-day event, the day after the last one. */
  end: BridgeTime,
  is_all_day: z.boolean().default(false),
  attendees: z.array(BridgeAttendee).nullish(),
  canonical_url: text,
  /** The ID of the series that an occurrence belongs to. */
  recurrence_master_id: text,
});
export type BridgeEvent = z.output<typeof BridgeEvent>;
