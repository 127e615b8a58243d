import type { TZDate } from '@date-fns/tz';
import { addDays, addWeeks, set } from 'date-fns';
import { CLOCK_PHRASES, type TimeOfDay } from './clockPhrases';
import { createDateItem, type DateItem } from './DateItem';
import { DAY_PHRASES, type DateContext, type Day } from './dayPhrases';
import { readPhrase } from './PhraseRule';

/**
 * A phrase starts only after whitespace, an opening bracket, a comma or a semicolon, so the label "#monday"
 * is not a date.
 */
const WORD_START = /(?<=^|[\s([,;])\S/g;

function skipGap(text: string, index: number): number {
  return index + (/^,? +/.exec(text.slice(index))?.[0].length ?? 0);
}

/** Parses a day, a time, or both in either order. */
function readDayAndClock(text: string, start: number, context: DateContext) {
  const readDay = (index: number) => readPhrase(DAY_PHRASES, text, index, context);
  const readClock = (index: number) => readPhrase(CLOCK_PHRASES, text, index, context);
  let day = readDay(start);
  // A phrase such as "in 10 minutes" already includes a time.
  const clock = day?.meaning.grain === 'minute' ? null : readClock(day ? skipGap(text, day.end) : start);
  if (!day && clock && !clock.meaning.needsDay) {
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
 * Returns the dates and times in an English text in order of appearance, including past ones. "Every Monday at 6" is
 * not one of them: the task would get a single reminder, and lose the words that say more.
 */
export function findDates(text: string, context: DateContext): DateItem[] {
  const items: DateItem[] = [];
  let lastEnd = 0;
  for (const { index: start } of text.matchAll(WORD_START)) {
    const found = start >= lastEnd && readDayAndClock(text, start, context);
    if (!found) continue;
    const { day, clock, end } = found;
    lastEnd = end;
    if (day?.isRepeated) continue;
    const date = resolve(day, clock, context.now);
    const grain = clock ? (clock.minutes ? 'minute' : 'hour') : (day?.grain ?? 'day');
    const isInterval = clock?.isInterval ?? false;
    const hasExactTime = clock !== undefined && !clock.isPartOfDay;
    items.push(createDateItem(text, { start, end, date, grain, isInterval, hasExactTime }, context.now));
  }
  return items;
}
