import { getISODay, isSameDay } from 'date-fns';
import { CLOCK_PHRASES, hasExactTime, type TimeOfDay } from './clockPhrases';
import { DAY_PHRASES, OTHER_DAY } from './dayPhrases';
import { type DateContext, type Day, joinDays } from './days';
import { namesEvent } from './eventWords';
import { getForeignPhrases, type Phrases } from './foreignPhrases';
import { phrasePattern, readPhrase } from './PhraseRule';
import { readTimeZone } from './timeZones';

export interface AllPhrases extends Phrases {
  /** Without the English ones. */
  readonly ownDays: Phrases['days'];
}

/** A day, a time, or both. */
export interface DayAndClock {
  readonly day?: Day | undefined;
  readonly clock?: TimeOfDay | undefined;
  readonly end: number;
}

export function getPhrases(language: string): AllPhrases {
  const foreign = getForeignPhrases(language);
  return {
    days: [...(foreign?.days ?? []), ...DAY_PHRASES],
    ownDays: foreign?.days ?? [],
    clocks: [...(foreign?.clocks ?? []), ...CLOCK_PHRASES],
    isUnspaced: foreign?.isUnspaced ?? false,
  };
}

function skipGap(text: string, index: number): number {
  return index + (/^[,،:]? +/.exec(text.slice(index))?.[0].length ?? 0);
}

/** What halves, thirds and quarters measure, as in "1/2 price pizza 6pm". */
const HALVED =
  '(?:prices?|off|days?|half|hr|term|time|board|pints?|portions?|dozen|marathon|length|sleeves?|size|moon|century|acre|yards?|zip|crown|way|ton|gallons?|quarts?|kilos?|batch|barrel|keg|case|rack|tray|jar|turns?|tabs?|tablets?|pills?|doses?|aspirin|ham|chicken|turkey|pizza|cake|loaf|bag|box|bottle|tank|full|empty|share|vote|majority|scale)(?!\\p{L})';
const NOT_HALVED = new RegExp(String.raw`^\S+ (?!${HALVED})\p{L}`, 'iu');
const ONLY_CLOCK_BEFORE = /^(?:(?:at )?\d\d?(?:[:.]\d\d)? ?(?:[ap]m)? )?$/i;
const LATER_CLOCK = /\d(?::\d\d| ?[ap]m)(?!\p{L})|(?:at |@ ?)\d|noon/iu;

/**
 * Whether two numbers that could be a fraction are a date. What a fraction measures has no capital in English, so
 * "Dentist 5/2 Dr. Khan" has a date, unlike "5/8 bolts". Halves, thirds and quarters are dates only beside an event or, at
 * the start, an hour, as in "1/4 dentist" and "1/4 open the pool 6am". "2pm 9/1 gym" begins with an
 * hour and a date.
 */
function isDateBeforeWord(text: string, start: number, isEnglish: boolean): boolean {
  const before = text.slice(0, start);
  const isFirst = ONLY_CLOCK_BEFORE.test(before);
  const after = text.slice(start);
  if (!/^(?:1\/[234]|[23]\/[34]) /.test(after))
    return (
      isEnglish &&
      ((isFirst && start > 0) ||
        (/^\d\d?\//.test(after) && namesEvent(before) && !/practi[cs]e $/i.test(before)) ||
        /^\d\d?\/\d\d? +\p{Lu}/u.test(after))
    );
  if (!NOT_HALVED.test(after)) return false;
  return isFirst ? namesEvent(text) || (isEnglish && LATER_CLOCK.test(text)) : namesEvent(before);
}

/**
 * Parses the day that follows another one. If that is a weekday, it can tell the order of the numbers: "Mo 04.01.2027" is
 * January 4, whatever the user's settings are.
 */
function readNextDay(
  days: Phrases['days'],
  text: string,
  start: number,
  context: DateContext,
  { kind, date }: Day,
) {
  const next = readPhrase(days, text, start, context);
  if (kind !== 'weekday' || next?.meaning.kind !== 'date') return next;
  if (getISODay(next.meaning.date) === getISODay(date)) return next;
  const other = readPhrase(days, text, start, { ...context, isMonthFirst: !context.isMonthFirst });
  const isRight = other?.end === next.end && getISODay(other.meaning.date) === getISODay(date);
  return isRight ? other : next;
}

const FOR = /^(?:for|fur|pour|para|per|voor) /i;
const BY = /^(?:(?:due )?by|before|bis|spatestens|avant|antes|entro|voor) /i;

const ORDINAL_AFTER = /^ +(?:the +)?\d\d?(?:st|nd|rd|th)(?!\p{L})/iu;

/** Parses a day, which can consist of two phrases, as in "Friday, 20/3" and "20/3 (Friday)". */
function readPhrases(
  text: string,
  start: number,
  context: DateContext,
  { days, ownDays, clocks }: AllPhrases,
) {
  const first = readPhrase(days, text, start, context);
  if (!first) return null;
  const [gap = '', bracket] = /^[,،]? *([(（])?/.exec(text.slice(first.end)) ?? [];
  const secondStart = first.end + gap.length;
  // As in "Buy tickets by Monday for 18 January" and "Rota for next week by Thursday".
  const isForOtherDay =
    (first.meaning.kind === 'weekday' && FOR.test(text.slice(secondStart))) ||
    (FOR.test(text.slice(start)) && BY.test(text.slice(secondStart)));
  const second = isForOtherDay ? null : readNextDay(days, text, secondStart, context, first.meaning);
  const hasClock = second && readPhrase(clocks, text, skipGap(text, second.end), context) !== null;
  const next = second && { ...second.meaning, needsTime: Boolean(second.meaning.needsTime && !hasClock) };
  // The "sun" in "next week sun cream" is no weekday, nor is the "Sam" in "Voir Sam 14 rue de Paris".
  // As in "quinta 14" and "Mon 1/4", unlike in "Sam 14", where Sam can be a person.
  const isSameDay =
    (first.end - start > 4 || /^\d\d?\/\d/.test(text.slice(secondStart))) &&
    next?.kind === 'date' &&
    getISODay(next.date) === getISODay(first.meaning.date);
  // As in "Sun 10th concert 3pm".
  const isOrdinal = ORDINAL_AFTER.test(text.slice(first.end));
  const isAmbiguous =
    next?.kind === 'weekday'
      ? next.needsTime
      : next?.needsWeekday && first.meaning.needsTime && !isSameDay && !isOrdinal;
  const isAbbreviation = text.charAt(first.end - 1) === '.';
  const isWord = isAmbiguous && !isAbbreviation && !hasClock && /^ +\p{L}/u.test(text.slice(second?.end));
  // As in "Camp mon 7/14 8:30a", where the date is certain although it is no Monday.
  const isClearDate = hasClock && /^\d\d?\/\d/.test(text.slice(secondStart));
  const weekday = isClearDate ? { ...first.meaning, needsTime: false } : first.meaning;
  const meaning = next && !isWord && joinDays(weekday, next);
  const isClosed = !bracket || /[)）]/.test(text.charAt(second?.end ?? 0));
  if (meaning && isClosed) return { meaning, end: second.end + (bracket ? 1 : 0) };
  if (!first.meaning.needsWeekday) return first;
  return isDateBeforeWord(text, start, ownDays.length === 0)
    ? { ...first, meaning: { ...first.meaning, needsWeekday: false } }
    : null;
}

/**
 * Returns the longest day. The language's own phrases come first, so that the Spanish "mar 21" is a Tuesday rather than
 * in March.
 */
export function readDay(text: string, start: number, context: DateContext, phrases: AllPhrases) {
  const own = readPhrases(text, start, context, { ...phrases, days: phrases.ownDays });
  const any = readPhrases(text, start, context, phrases);
  return own && own.end >= (any?.end ?? 0) ? own : any;
}

/** Applies a later part of the day to a time, as in "at 8 tomorrow evening". "At 2 tomorrow night" is before morning. */
function moveToPart(clock: TimeOfDay, [part = 0]: readonly number[]): TimeOfDay {
  const isBeforeNoon = (hour: number) => part < 12 || (part >= 20 && hour < 4);
  const hours = clock.hours.map((hour) => (hour % 12) + (isBeforeNoon(hour % 12) ? 0 : 12));
  return { ...clock, hours };
}

/** Prefers the possible hours in the same half of the day as the part, as in "Tonight dinner with Ann at 8". */
export function chooseInPart(clock: TimeOfDay, { hours: [part = 0] }: TimeOfDay): TimeOfDay {
  const hours = clock.hours.filter((hour) => hour < 12 === part < 12);
  return hours.length > 0 ? { ...clock, hours } : clock;
}

/** Parses a time, and drops the space or comma between it and the day before it. */
export function readClockAfterDay(text: string, end: number, context: DateContext, { clocks }: Phrases) {
  return readPhrase(clocks, text, skipGap(text, end), context);
}

const EVENT_TIME = phrasePattern(
  String.raw` (?:after|before) (?:the )?\d\S*(?: [ap]m)? (?:mass|service|show|game|match|class|practice|lesson|train|bus|flight|film|movie|meeting)(?!\p{L})`,
  'iuy',
);

/** As in "Friday at 9 sharp", but not in "Friday at 9 sharp knives". */
const PUNCTUAL = phrasePattern(
  String.raw` (?:sharp|prompt|onwards?|punktlich|precises?|en punto|in punto|em ponto|precies)(?![\p{L}\p{N}]| (?!${OTHER_DAY})\p{L})`,
  'iuy',
);

const ZONED_TIME = '\\d\\d?(?:[:.]\\d\\d)?(?: ?[ap]m?)? ?(?:[ecmp][sd]?t|gmt|bst|utc|cet|uk|ny)(?!\\p{L})';
/** The same time elsewhere, as in "4pm (11 EST)" and "10am PT/1pm ET", unlike in "Party 7pm (10 kids)". */
const SAME_TIME = phrasePattern(`(?: \\(${ZONED_TIME}\\)|(?: uk)? ?/ ?${ZONED_TIME})`, 'iuy');

/** Parses what can follow a time: a time zone, or "sharp". */
export function readTimeDetails(text: string, clock: TimeOfDay, end: number) {
  if (!hasExactTime(clock)) return { clock, end };
  const zone = readTimeZone(text, end);
  SAME_TIME.lastIndex = zone?.end ?? end;
  const clockEnd = SAME_TIME.test(text) ? SAME_TIME.lastIndex : (zone?.end ?? end);
  PUNCTUAL.lastIndex = clockEnd;
  return {
    clock: zone ? { ...clock, timeZone: zone.timeZone } : clock,
    end: PUNCTUAL.test(text) ? PUNCTUAL.lastIndex : clockEnd,
  };
}

/** Parses a day, a time, or both in either order, even if they could also mean something else. */
export function readDayAndClock(
  text: string,
  start: number,
  context: DateContext,
  phrases: AllPhrases,
): DayAndClock | null {
  let day = readDay(text, start, context, phrases);
  // A phrase such as "in 10 minutes" already includes a time.
  if (day?.meaning.grain === 'minute') return { day: day.meaning, end: day.end };
  let clock = day
    ? readClockAfterDay(text, day.end, context, phrases)
    : readPhrase(phrases.clocks, text, start, context);
  if (!day && clock?.meaning.followsDay) clock = null;
  // As in "Topic for Monday by 6pm Sunday".
  const isDeadline =
    day && clock && FOR.test(text.slice(start)) && BY.test(text.slice(skipGap(text, day.end)));
  if (isDeadline && readDay(text, skipGap(text, clock?.end ?? 0), context, phrases)) clock = null;
  // As in "Pack for tomorrow tonight", which are two days.
  if (day && clock?.meaning.isToday && !isSameDay(day.meaning.date, context.now)) clock = null;
  if (!day && clock) {
    const details = readTimeDetails(text, clock.meaning, clock.end);
    day = readDay(text, skipGap(text, details.end), context, phrases);
    if (day) clock = { meaning: details.clock, end: details.end };
    if (day?.meaning.grain === 'minute') day = null;
    if (day && clock.meaning.isToday && !isSameDay(day.meaning.date, context.now)) day = null;
    // As in "Finish worksheet 4 for tomorrow".
    const isNumber = /^\d\d?$/.test(text.slice(start, clock.end));
    if (day && isNumber && FOR.test(text.slice(skipGap(text, clock.end)))) return null;
  }
  if (day && clock && clock.end < day.end) {
    const next = readClockAfterDay(text, day.end, context, phrases);
    // As in "Jazz 2 Thurs 5:15", where the first number belongs to the title.
    if (next && hasExactTime(next.meaning) && /^\d\d?$/.test(text.slice(start, clock.end))) return null;
    // The number in "Clinic 3 Tuesday am" belongs to the title.
    const number = Number(text.slice(start, clock.end));
    if (next?.meaning.isPartOfDay && number < 6 && next.meaning.hours.every((hour) => hour < 12)) return null;
    if (next?.meaning.isPartOfDay)
      return { day: day.meaning, clock: moveToPart(clock.meaning, next.meaning.hours), end: next.end };
    // As in "in the evening on March 20 at 7".
    if (next && clock.meaning.isPartOfDay)
      return { day: day.meaning, clock: chooseInPart(next.meaning, clock.meaning), end: next.end };
  }
  // As in "Thursday morning 8-10" and "Saturday night 630".
  if (clock?.meaning.isPartOfDay && day && day.end <= clock.end) {
    const next = readClockAfterDay(text, clock.end, context, phrases);
    if (next && hasExactTime(next.meaning))
      return { day: day.meaning, clock: chooseInPart(next.meaning, clock.meaning), end: next.end };
  }
  // As in "Mon 3pm 11/1", but not in "Monday 3pm Friday 4pm".
  if (day && clock && day.end < clock.end) {
    const next = readDay(text, skipGap(text, clock.end), context, phrases);
    const joined = next && joinDays(day.meaning, next.meaning);
    if (joined && getISODay(joined.date) === getISODay(day.meaning.date))
      return { day: joined, clock: clock.meaning, end: next.end };
  }
  if (!day && !clock) return null;
  // The words of the time belong to the title, as in "Baptism Sunday after 10:30 mass".
  EVENT_TIME.lastIndex = day?.end ?? 0;
  if (day && clock && EVENT_TIME.test(text)) return { day: day.meaning, clock: clock.meaning, end: day.end };
  return { day: day?.meaning, clock: clock?.meaning, end: Math.max(day?.end ?? 0, clock?.end ?? 0) };
}
