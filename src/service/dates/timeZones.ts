import { TZDate } from '@date-fns/tz';
import { memoize } from 'es-toolkit';

/** What people write after a time, whether or not the clocks have changed there by then. */
const ZONES: Readonly<Record<string, string>> = {
  ET: 'America/New_York',
  EST: 'America/New_York',
  EDT: 'America/New_York',
  EASTERN: 'America/New_York',
  CST: 'America/Chicago',
  CDT: 'America/Chicago',
  MST: 'America/Denver',
  MDT: 'America/Denver',
  PST: 'America/Los_Angeles',
  PDT: 'America/Los_Angeles',
  AKST: 'America/Anchorage',
  AKDT: 'America/Anchorage',
  HST: 'Pacific/Honolulu',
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

/** These are also a CT scan, physical therapy and Central Park, so the title must name a conversation or a deadline. */
const AMBIGUOUS_ZONES: typeof ZONES = {
  CT: 'America/Chicago',
  MT: 'America/Denver',
  PT: 'America/Los_Angeles',
  CENTRAL: 'America/Chicago',
  MOUNTAIN: 'America/Denver',
  PACIFIC: 'America/Los_Angeles',
};
const CONVERSATION_OR_DEADLINE =
  /(?<!\p{L})(?:call|dial|all[- ]hands|town hall|all staff|zoom|phone|teams?|meeting|mtg|podcast|review|training|session|class|lesson|course|chat|catch-?up|webinar|launch|release|deploy(?:ment)?|due|deadline|clos(?:es?|ing)|bids?|submit|proposal|application|grant|loi|rfp|live|dinner|conf(?:erence)?|interview|depo(?:sition)?|hearing|demo|sync|stand-?up)(?!\p{L})/iu;
const ABBREVIATION =
  /^ ?([A-Z]{2,4}|[cmp][sd]?t|e[sd]?t(?= *$| (?:to(?:day|morrow)|tmrw|mon|tue|wed|thu|fri|sat|sun))|gmt|utc|bst|cest?|jst)(?![\p{L}\d]| scan)/u;
const IN_BRACKETS = /^ ?\(([A-Z]{2,4})\)/;
/** After "am" or "pm", small letters are no other word either, unlike the French "est" in "15:00 est trop tard". */
const ANY_ABBREVIATION = /^ ?(\p{L}{2,4})(?![\p{L}\d]| scan)/u;
/** Rejects a place such as "Mountain Road", but not the day in "2pm Eastern Thursday". */
const REGION =
  /^ +(eastern|central|mountain|pacific)(?!\p{L})(?! +(?!(?:mon|tue|wed|thu|fri|sat|sun|jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec|on|with|for|re|to(?:day|morrow)))\p{L})/iu;

/** As in "3pm London time" and "2pm Eastern Standard Time". */
const PLACE_TIME = /^ +(\p{L}+(?: \p{L}+)??)(?: +(?:standard|daylight))? +time(?!\p{L})/iu;
/** Islands whose names are also words, as in "6am wake time". */
const WORDS = /\/(?:Easter|Reunion|Wake)$/;

/** Zones by what stands before "time": the cities in their names, such as "Europe/London", and some others. */
const getPlaces = memoize((): ReadonlyMap<string, string> => {
  const cities = Intl.supportedValuesOf('timeZone')
    .filter((zone) => !WORDS.test(zone))
    .map((zone) => [zone.replace(/^.*\//, '').replaceAll('_', ' ').toUpperCase(), zone] as const);
  const others = {
    UK: 'Europe/London',
    NY: 'America/New_York',
    AZ: 'America/Phoenix',
    ARIZONA: 'America/Phoenix',
    CALIFORNIA: 'America/Los_Angeles',
    TEXAS: 'America/Chicago',
    FLORIDA: 'America/New_York',
  };
  return new Map([...cities, ...Object.entries({ ...others, ...ZONES, ...AMBIGUOUS_ZONES })]);
});

/** As in "5pm GMT+1". */
const OFFSET = /^ ?(?:GMT|UTC) ?([+-])(\d\d?)(?::?(\d\d))?(?!\d)/i;

/** Reads the time zone after a time, as in "Call New York 3pm EST" and "Call Ann 3pm London time". */
export function readTimeZone(text: string, start: number): { timeZone: string; end: number } | null {
  const rest = text.slice(start);
  const [offset, sign, hours = '', minutes = '00'] = OFFSET.exec(rest) ?? [];
  if (offset) return { timeZone: `${sign}${hours.padStart(2, '0')}:${minutes}`, end: start + offset.length };
  const find = (pattern: RegExp, getZone: (name: string) => string | undefined) => {
    const [match = '', name = ''] = pattern.exec(rest) ?? [];
    const timeZone = getZone(name.toUpperCase());
    return timeZone === undefined ? null : { timeZone, end: start + match.length };
  };
  const zones = new Map(
    Object.entries(CONVERSATION_OR_DEADLINE.test(text) ? { ...ZONES, ...AMBIGUOUS_ZONES } : ZONES),
  );
  return (
    find(PLACE_TIME, (name) => getPlaces().get(name)) ??
    find(/\d ?[ap]m?$/i.test(text.slice(0, start)) ? ANY_ABBREVIATION : ABBREVIATION, (name) =>
      zones.get(name),
    ) ??
    find(IN_BRACKETS, (name) => zones.get(name)) ??
    find(REGION, (name) => zones.get(name))
  );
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
