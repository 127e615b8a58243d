import { hasExactTime } from './clockPhrases';
import type { DayAndClock } from './readDayAndClock';
import { matchesAt } from './wordsAround';

/** As in "Marathon in 3:30", which is how long something takes. */
const DURATION_BEFORE = /(?<!\p{L})(?:in|under|unter|onder|en|em|sous|sotto) +$/iu;
const PLAIN_TIME = /\d\d?:\d\d/y;
/** As in "Read Luke 4:16". Appointments are rarely at such minutes. */
const VERSE_BEFORE =
  /(?<!\p{L})(?:genesis|exodus|psalms?|matt(?:hew|haus)|mark(?:us)?|luke|lu[kc]as|john|johannes|juan|jean|acts|romans|corinthians) +$/iu;
const VERSE = /\d\d?:\d[1-46-9]/y;
/** How many hours these zones are ahead of UTC. */
const ZONES: Readonly<Record<string, number>> = {
  EST: -5,
  EDT: -4,
  CST: -6,
  CDT: -5,
  MST: -7,
  MDT: -6,
  PST: -8,
  PDT: -7,
  GMT: 0,
  UTC: 0,
  BST: 1,
  CET: 1,
  CEST: 2,
  IST: 5.5,
  JST: 9,
  AEST: 10,
  AEDT: 11,
};

/** As in "Call New York 3pm EST", which is another hour for most users. */
function isOtherTimeZone(text: string, end: number, now: Date): boolean {
  const [, zone = ''] = /^ ?([A-Z]{3,4})(?!\p{L})/u.exec(text.slice(end)) ?? [];
  const hours = Object.hasOwn(ZONES, zone) ? ZONES[zone] : undefined;
  return hours !== undefined && hours * -60 !== now.getTimezoneOffset();
}

/** Whether a time is a number of another kind, such as a duration or a verse, or the time of another place. */
export function isOtherNumber(text: string, start: number, { clock, end }: DayAndClock, now: Date): boolean {
  const before = text.slice(0, start);
  const startsWith = (pattern: RegExp) => matchesAt(pattern, text, start);
  if (hasExactTime(clock) && isOtherTimeZone(text, end, now)) return true;
  if (startsWith(VERSE) && VERSE_BEFORE.test(before)) return true;
  return startsWith(PLAIN_TIME) && DURATION_BEFORE.test(before);
}
