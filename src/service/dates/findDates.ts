import type { TZDate } from '@date-fns/tz';
import { addDays, addWeeks, getISODay, set, setDate } from 'date-fns';
import { CLOCK_PHRASES, type TimeOfDay } from './clockPhrases';
import { createDateItem, type DateItem } from './DateItem';
import { DAY_PHRASES } from './dayPhrases';
import { type DateContext, type Day, joinDays } from './days';
import { foldAccents } from './foldAccents';
import { getForeignPhrases, type Phrases } from './foreignPhrases';
import { isRepetition } from './isRepetition';
import { readPhrase } from './PhraseRule';

/**
 * A phrase starts only after whitespace, an opening bracket, a comma or a semicolon, so the label "#monday"
 * is not a date.
 */
const WORD_START = /(?<=^|[\s([,;])\S/g;
/** For languages without spaces between words. Labels and lists start with "#" and "/". */
const CHARACTER_START = /(?<![\w.:/]|(?:^|\s)[#/]\S*)\S/g;

function skipGap(text: string, index: number): number {
  return index + (/^[,،]? +/.exec(text.slice(index))?.[0].length ?? 0);
}

interface AllPhrases extends Phrases {
  /** Without the English ones. */
  readonly ownDays: Phrases['days'];
}

function getPhrases(language: string): AllPhrases {
  const foreign = getForeignPhrases(language);
  return {
    days: [...(foreign?.days ?? []), ...DAY_PHRASES],
    ownDays: foreign?.days ?? [],
    clocks: [...(foreign?.clocks ?? []), ...CLOCK_PHRASES],
    isUnspaced: foreign?.isUnspaced ?? false,
  };
}

/** Parses a day, which can consist of two phrases, as in "Friday, 20/3" and "20/3 (Friday)". */
function readPhrases(text: string, start: number, context: DateContext, { days, clocks }: Phrases) {
  const first = readPhrase(days, text, start, context);
  if (!first) return null;
  const [gap = '', bracket] = /^[,،]? *([(（])?/.exec(text.slice(first.end)) ?? [];
  const second = readPhrase(days, text, first.end + gap.length, context);
  const hasClock = second && readPhrase(clocks, text, skipGap(text, second.end), context) !== null;
  const next = second && { ...second.meaning, needsTime: Boolean(second.meaning.needsTime && !hasClock) };
  // The "sun" in "next week sun cream" is no weekday, nor is the "Sam" in "Voir Sam 14 rue de Paris".
  const isAmbiguous =
    next?.kind === 'weekday' ? next.needsTime : next?.needsWeekday && first.meaning.needsTime;
  const isWord = isAmbiguous && !hasClock && /^ +\p{L}/u.test(text.slice(second?.end));
  const meaning = next && !isWord && joinDays(first.meaning, next);
  const isClosed = !bracket || /[)）]/.test(text.charAt(second?.end ?? 0));
  if (meaning && isClosed) return { meaning, end: second.end + (bracket ? 1 : 0) };
  return first.meaning.needsWeekday ? null : first;
}

/**
 * Returns the longest day. The language's own phrases come first, so that the Spanish "mar 21" is a Tuesday rather than
 * in March.
 */
function readDay(text: string, start: number, context: DateContext, phrases: AllPhrases) {
  const own = readPhrases(text, start, context, { ...phrases, days: phrases.ownDays });
  const any = readPhrases(text, start, context, phrases);
  return own && own.end >= (any?.end ?? 0) ? own : any;
}

/** Applies a later part of the day to a time, as in "at 8 tomorrow evening". "At 2 tomorrow night" is before morning. */
function moveToPart(clock: TimeOfDay, [part = 0]: readonly number[]): TimeOfDay {
  const isBeforeNoon = (hour: number) => part < 12 || (part >= 20 && hour < 6);
  const hours = clock.hours.map((hour) => (hour % 12) + (isBeforeNoon(hour % 12) ? 0 : 12));
  return { ...clock, hours };
}

/** Parses a day, a time, or both in either order. */
function readDayAndClock(text: string, start: number, context: DateContext, phrases: AllPhrases) {
  const readClock = (index: number) => readPhrase(phrases.clocks, text, index, context);
  let day = readDay(text, start, context, phrases);
  // A phrase such as "in 10 minutes" already includes a time.
  const clock = day?.meaning.grain === 'minute' ? null : readClock(day ? skipGap(text, day.end) : start);
  if (!day && clock) {
    day = readDay(text, skipGap(text, clock.end), context, phrases);
    if (day?.meaning.grain === 'minute') day = null;
  }
  if (day && clock && clock.end < day.end) {
    const part = readClock(skipGap(text, day.end));
    if (part?.meaning.isPartOfDay)
      return { day: day.meaning, clock: moveToPart(clock.meaning, part.meaning.hours), end: part.end };
  }
  const isComplete = (day && clock) || (day && !day.meaning.needsTime) || (clock && !clock.meaning.needsDay);
  if (!isComplete) return null;
  return { day: day?.meaning, clock: clock?.meaning, end: Math.max(day?.end ?? 0, clock?.end ?? 0) };
}

const TO = `(?: ?[-–] ?| (?:to|until|till|bis|au|al?|tot|til|do|до) (?:zum )?)`;
const TO_DAY = new RegExp(`${TO}(?=\\S)`, 'iuy');
/** The first day of a range whose month follows, as in "vom 5. bis 7. Januar". */
const FROM_DAY = new RegExp(
  String.raw`(?:(?:from|vom|von|du|del|dal|van) )?(?:the )?(?<day>\d\d?)\.?${TO}(?=\d)`,
  'iuy',
);

function matchAt(pattern: RegExp, text: string, index: number): RegExpExecArray | null {
  pattern.lastIndex = index;
  return pattern.exec(text);
}

/** Parses a range of days, which counts as its first day. Only its end would be left in the title otherwise. */
function readDayRange(text: string, start: number, context: DateContext, phrases: AllPhrases) {
  const from = matchAt(FROM_DAY, text, start);
  const first = from ? null : readDay(text, start, context, phrases);
  const to = from ?? (first?.meaning.kind ? matchAt(TO_DAY, text, first.end) : null);
  const last = to && readDay(text, to.index + to[0].length, context, phrases);
  if (!last?.meaning.kind || last.meaning.needsTime || last.meaning.needsWeekday) return null;
  if (first) {
    // "Friday - 19 March" can be a single day.
    const isSingleDay =
      first.meaning.kind === 'weekday' &&
      last.meaning.kind === 'date' &&
      getISODay(first.meaning.date) === getISODay(last.meaning.date);
    return { date: resolve((isSingleDay ? last : first).meaning, undefined, context.now), end: last.end };
  }
  const day = Number(from?.groups?.day);
  const { date, kind } = last.meaning;
  return kind === 'date' && day > 0 && day < date.getDate()
    ? { date: setDate(date, day), end: last.end }
    : null;
}

/** Returns the first interpretation that is in the future, or the most likely one if all are in the past. */
function resolve(day: Day | undefined, clock: TimeOfDay | undefined, now: TZDate): TZDate {
  const first = day?.date ?? now;
  const days = [first];
  if (day?.isWeekly) days.push(addWeeks(first, 1));
  if (!day && !clock?.isToday) days.push(addDays(first, 1));
  const candidates = days.flatMap(
    (date) =>
      clock?.hours.map((hours) =>
        set(date, { hours, minutes: clock.minutes, seconds: 0, milliseconds: 0 }),
      ) ?? date,
  );
  return candidates.find((date) => date > now) ?? candidates[0] ?? first;
}

/**
 * Returns the dates and times in a text in order of appearance, including past ones. Clients guess the language, often
 * wrongly for short titles, so the English phrases apply to every language.
 *
 * A text that asks for a repetition, such as "every Monday at 6", has none: the task would get a single reminder, and
 * lose the words that say more.
 */
export function findDates(text: string, language: string, context: DateContext): DateItem[] {
  const plain = foldAccents(text);
  if (isRepetition(plain)) return [];
  const phrases = getPhrases(language);
  const items: DateItem[] = [];
  let lastEnd = 0;
  for (const { index: start } of plain.matchAll(phrases.isUnspaced ? CHARACTER_START : WORD_START)) {
    if (start < lastEnd) continue;
    const range = readDayRange(plain, start, context, phrases);
    if (range) {
      lastEnd = range.end;
      const item = { start, ...range, grain: 'day', isInterval: false, hasExactTime: false } as const;
      items.push(createDateItem(text, item, context.now));
      continue;
    }
    const found = readDayAndClock(plain, start, context, phrases);
    if (!found) continue;
    const { day, clock, end } = found;
    lastEnd = end;
    const date = resolve(day, clock, context.now);
    const grain = clock ? (clock.minutes ? 'minute' : 'hour') : (day?.grain ?? 'day');
    const isInterval = clock?.isInterval ?? false;
    const hasExactTime = clock !== undefined && !clock.isPartOfDay;
    items.push(createDateItem(text, { start, end, date, grain, isInterval, hasExactTime }, context.now));
  }
  return items;
}
