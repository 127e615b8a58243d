import { TZDate } from '@date-fns/tz';

/** What people write after a time, whether or not the clocks have changed there by then. */
const ZONES: Readonly<Record<string, string>> = {
  ET: 'America/New_York',
  EST: 'America/New_York',
  EDT: 'America/New_York',
  CST: 'America/Chicago',
  CDT: 'America/Chicago',
  MST: 'America/Denver',
  MDT: 'America/Denver',
  PST: 'America/Los_Angeles',
  PDT: 'America/Los_Angeles',
  UTC: 'UTC',
  GMT: 'UTC',
  BST: 'Europe/London',
  CET: 'Europe/Berlin',
  CEST: 'Europe/Berlin',
  GST: 'Asia/Dubai',
  IST: 'Asia/Kolkata',
  SGT: 'Asia/Singapore',
  HKT: 'Asia/Hong_Kong',
  JST: 'Asia/Tokyo',
  AEST: 'Australia/Sydney',
  AEDT: 'Australia/Sydney',
};

/** These are also a CT scan and physical therapy, so the title must name a conversation. */
const AMBIGUOUS_ZONES: typeof ZONES = {
  CT: 'America/Chicago',
  MT: 'America/Denver',
  PT: 'America/Los_Angeles',
};
const CONVERSATION =
  /(?<!\p{L})(?:call|zoom|phone|meeting|webinar|conference|interview|depo(?:sition)?|hearing|demo|sync|stand-?up)(?!\p{L})/iu;

/** Reads the time zone after a time, as in "Call New York 3pm EST". */
export function readTimeZone(text: string, start: number): { timeZone: string; end: number } | null {
  const [match = '', name = ''] = /^ ?([A-Z]{2,4})(?![\p{L}\d]| scan)/u.exec(text.slice(start)) ?? [];
  const zones = CONVERSATION.test(text) ? { ...ZONES, ...AMBIGUOUS_ZONES } : ZONES;
  const timeZone = Object.hasOwn(zones, name) ? zones[name] : undefined;
  return timeZone === undefined ? null : { timeZone, end: start + match.length };
}

/** Returns when the clocks of another time zone show this date and time. */
export function fromTimeZone(date: TZDate, timeZone: string | undefined): TZDate {
  if (timeZone === undefined) return date;
  const there = new TZDate(
    date.getFullYear(),
    date.getMonth(),
    date.getDate(),
    date.getHours(),
    date.getMinutes(),
    timeZone,
  );
  return there.withTimeZone(date.timeZone ?? 'UTC');
}
