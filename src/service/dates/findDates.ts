import type { TZDate } from '@date-fns/tz';
import { addDays, addWeeks, formatISO, set } from 'date-fns';
import { CLOCK_PHRASES, type Clock } from './clockPhrases';
import { DAY_PHRASES, type DateContext, type Day } from './dayPhrases';
import { readPhrase } from './PhraseRule';

type Moment = { value: string; grain: Day['grain'] };

/** A date in a text, as the date service writes it. Indexes count UTF-16 units; `end` is after the last. */
export type DateItem = { start: number; end: number; body: string } & (
  | (Moment & { type: 'value'; values: [Moment & { type: 'value' }] })
  | { type: 'interval'; from: Moment; values: [{ type: 'interval'; from: Moment }] }
);

/** Words begin after a space or a bracket: "#monday" is a label. */
const WORD_START = /(?<=^|[\s([,;])\S/g;

function skipGap(text: string, index: number): number {
  return index + (/^,? +/.exec(text.slice(index))?.[0].length ?? 0);
}

/** A day and a time, in either order, or one of the two. */
function readDayAndClock(text: string, start: number, context: DateContext) {
  const readDay = (index: number) => readPhrase(DAY_PHRASES, text, index, context);
  const readClock = (index: number) => readPhrase(CLOCK_PHRASES, text, index, context);
  let day = readDay(start);
  // "In 10 minutes" has its time already.
  const clock = day?.meaning.grain === 'minute' ? null : readClock(day ? skipGap(text, day.end) : start);
  if (!day && clock && !clock.meaning.needsDay) {
    day = readDay(skipGap(text, clock.end));
    if (day?.meaning.grain === 'minute') day = null;
  }
  const isEnough = (day && clock) || (day && !day.meaning.needsTime) || (clock && !clock.meaning.needsDay);
  if (!isEnough) return null;
  return { day: day?.meaning, clock: clock?.meaning, end: Math.max(day?.end ?? 0, clock?.end ?? 0) };
}

/** The first reading that lies ahead, or else the likeliest. */
function resolve(day: Day | undefined, clock: Clock | undefined, now: TZDate): TZDate {
  const first = day?.date ?? now;
  const days = [first];
  if (day?.isWeekly) days.push(addWeeks(first, 1));
  if (!day && !clock?.isToday) days.push(addDays(first, 1));
  const readings = days.flatMap(
    (date) =>
      clock?.hours.map((hours) =>
        set(date, { hours, minutes: clock.minutes, seconds: 0, milliseconds: 0 }),
      ) ?? date,
  );
  return readings.find((date) => date > now) ?? readings[0] ?? first;
}

/** The dates and times that an English text names, in its order; past ones too. */
export function findDates(text: string, context: DateContext): DateItem[] {
  const items: DateItem[] = [];
  for (const { index: start } of text.matchAll(WORD_START)) {
    const found = start >= (items.at(-1)?.end ?? 0) && readDayAndClock(text, start, context);
    if (!found) continue;
    const { day, clock, end } = found;
    const place = { start, end, body: text.slice(start, end) };
    const moment: Moment = {
      value: formatISO(resolve(day, clock, context.now)),
      grain: clock ? (clock.minutes ? 'minute' : 'hour') : (day?.grain ?? 'day'),
    };
    items.push(
      clock?.isInterval
        ? { ...place, type: 'interval', from: moment, values: [{ type: 'interval', from: moment }] }
        : { ...place, type: 'value', ...moment, values: [{ type: 'value', ...moment }] },
    );
  }
  return items;
}
