import { createRequire } from 'node:module';
import { TZDate } from '@date-fns/tz';
import type * as chrono from 'chrono-node';
import { addWeeks } from 'date-fns';
import { createDateItem, type DateItem } from './DateItem';
import type { DateContext } from './dayPhrases';
import { findDates } from './findDates';

const LANGUAGES = 'ar de es fi fr id it ja nl pt ru sv uk vi zh'.split(' ');

/** Loads a language's parser on first use, so that it doesn't delay the service's start. */
function loadParser(language: string): chrono.Chrono | undefined {
  if (!LANGUAGES.includes(language)) return undefined;
  return createRequire(import.meta.url)(`chrono-node/${language}`).casual;
}

/** Words before a date that the parsers don't include, and that would be left over in a task's title. */
const LEADING_WORDS: Partial<Record<string, RegExp>> = {
  es: /(?<=^|\s)(?:(?:para )?el|a) $/i,
  fr: /(?<=^|\s)(?:pour )?le $/i,
  it: /(?<=^|\s)il $/i,
  pt: /(?<=^|\s)n[ao] $/i,
};

/** The hour that the parsers assume for a day without a time. */
const ASSUMED_HOUR = 12;
/** The seconds of the reference time, which tell a copy of it from a full hour such as that of "evening". */
const REFERENCE_SECOND = 1;

function isReliable({ text, index, start }: chrono.ParsedResult, wholeText: string): boolean {
  // "#lunes" is a label and "/lunes" a list.
  if (/[#/]/.test(wholeText.charAt(index - 1))) return false;
  // Bare numbers are left to the English rules, which tell dates from prices and version numbers.
  if (!/\p{L}/u.test(text)) return false;
  // In "llamar a 3 clientes" and "à 3 euros", the number is a quantity.
  if (/^\p{L} \d+$/u.test(text.trim()) && /^ \p{L}/u.test(wholeText.slice(index + text.length))) return false;
  if (start.isCertain('day') || start.isCertain('hour')) return true;
  // Abbreviated weekdays are also ordinary words and names, such as "so", "mar" and "Sam".
  return start.isCertain('weekday') && !/^[a-z]{2,3}\.?$/i.test(text.trim());
}

function toItem(result: chrono.ParsedResult, text: string, language: string, now: TZDate): DateItem {
  const get = (name: chrono.Component) => result.start.get(name) ?? 0;
  const hasExactTime = result.start.isCertain('hour');
  // Without a time in the text, the parsers fill in the current time, noon, or the hour of "evening".
  const isCurrentTime = get('hour') === now.getHours() && get('second') === REFERENCE_SECOND;
  const hasTime = hasExactTime || (!isCurrentTime && get('hour') !== ASSUMED_HOUR);
  const [hour, minute] = hasTime ? [get('hour'), get('minute')] : [0, 0];
  // Once the assumed hour has passed, the parsers move today's date to next year.
  const isToday = get('month') - 1 === now.getMonth() && get('day') === now.getDate();
  const year = isToday && !hasTime && !result.start.isCertain('year') ? now.getFullYear() : get('year');
  const date = new TZDate(year, get('month') - 1, get('day'), hour, minute, now.timeZone);
  const isPastWeekday = date <= now && result.start.isCertain('weekday') && !result.start.isCertain('day');
  const leadingWords = LEADING_WORDS[language]?.exec(text.slice(0, result.index));
  return createDateItem(
    text,
    {
      start: leadingWords?.index ?? result.index,
      end: result.index + result.text.length,
      date: isPastWeekday ? addWeeks(date, 1) : date,
      grain: hasTime ? (minute ? 'minute' : 'hour') : 'day',
      isInterval: Boolean(result.end),
      hasExactTime,
    },
    now,
  );
}

/**
 * Returns the dates and times in a text that is not in English, in order of appearance. Clients guess the
 * language, often wrongly for short titles, so the English rules apply too and the longer match wins.
 */
export function findForeignDates(text: string, language: string, context: DateContext): DateItem[] {
  const { now } = context;
  // The parsers know no time zone names, so they work on the user's wall-clock time.
  const wallClock = new Date(
    now.getFullYear(),
    now.getMonth(),
    now.getDate(),
    now.getHours(),
    now.getMinutes(),
    REFERENCE_SECOND,
  );
  const results = loadParser(language)?.parse(text, wallClock, { forwardDate: true }) ?? [];
  const candidates = [
    ...findDates(text, context),
    ...results
      .filter((result) => isReliable(result, text))
      .map((result) => toItem(result, text, language, now)),
  ];
  const items: DateItem[] = [];
  for (const item of candidates.toSorted((a, b) => b.body.length - a.body.length)) {
    if (items.every(({ start, end }) => end <= item.start || item.end <= start)) items.push(item);
  }
  return items.sort((a, b) => a.start - b.start);
}
