import type { TZDate } from '@date-fns/tz';
import { addDays, addWeeks, set } from 'date-fns';
import { CLOCK_PHRASES, type TimeOfDay } from './clockPhrases';
import { createDateItem, type DateItem } from './DateItem';
import { DAY_PHRASES } from './dayPhrases';
import type { DateContext, Day } from './days';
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

function getPhrases(language: string): Phrases {
  const foreign = getForeignPhrases(language);
  return {
    days: [...(foreign?.days ?? []), ...DAY_PHRASES],
    clocks: [...(foreign?.clocks ?? []), ...CLOCK_PHRASES],
    isUnspaced: foreign?.isUnspaced ?? false,
  };
}

/** Parses a day, a time, or both in either order. */
function readDayAndClock(text: string, start: number, context: DateContext, phrases: Phrases) {
  const readDay = (index: number) => readPhrase(phrases.days, text, index, context);
  const readClock = (index: number) => readPhrase(phrases.clocks, text, index, context);
  let day = readDay(start);
  // A phrase such as "in 10 minutes" already includes a time.
  const clock = day?.meaning.grain === 'minute' ? null : readClock(day ? skipGap(text, day.end) : start);
  if (!day && clock) {
    day = readDay(skipGap(text, clock.end));
    if (day?.meaning.grain === 'minute') day = null;
  }
  const isComplete = (day && clock) || (day && !day.meaning.needsTime) || (clock && !clock.meaning.needsDay);
  if (!isComplete) return null;
  return { day: day?.meaning, clock: clock?.meaning, end: Math.max(day?.end ?? 0, clock?.end ?? 0) };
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
    const found = start >= lastEnd && readDayAndClock(plain, start, context, phrases);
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
