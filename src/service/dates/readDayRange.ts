import {
  addDays,
  addMonths,
  differenceInCalendarDays,
  format,
  getISODay,
  isSameDay,
  setDate,
  setYear,
  startOfDay,
  subMonths,
  subYears,
} from 'date-fns';
import { MONTH_NAME } from './dayPhrases';
import { type DateContext, type Day, findCalendarDay, findDayOfMonth } from './days';
import { namesEvent } from './eventWords';
import { NOT_NUMBERED_RANGE } from './numberedWords';
import { phrasePattern } from './PhraseRule';
import { type AllPhrases, type DayAndClock, readClockAfterDay, readDayAndClock } from './readDayAndClock';
import { matchesAt } from './wordsAround';

/** Longer words between two days are no range. */
const MAX_START_LENGTH = 40;
// "Do" is also an event, as in "Hen do 7-9 May".
const FROM = phrasePattern(
  '(?:from|vom|von|ab|du|de|des|del|desde|dal?|das?|(?<!(?:hen|stag|leaving|to) )do|van|fran|fra|od|с|з|від|din) (?:el )?',
  'iuy',
);
/** Between the first and the last day, in all languages, because the language is often guessed wrongly. */
const TO = phrasePattern(
  ' ?[-–—〜～] ?| (?:to|until|till?|thru|through|bis|auf|au?|al|hasta|fino al?|ate|t/m|tot(?: en met)?|do|до|по|la|pana(?: la)?|עד|الى|حتى) (?:(?:the|zum|el) )?|から|到|至|부터 ?|에서 ?',
  'giu',
);
const FIRST_NUMBER = /^(?:the )?(?<day>\d\d?)(?:st|nd|rd|th|er|[.º°])?$/iu;
const OWN_NUMBER = new RegExp(NOT_NUMBERED_RANGE, 'iuy');
/** The last day without its month, as in "April 3 to 5", but not in "April 3 - 5 people". */
const LAST_NUMBER = phrasePattern(
  String.raw`(?<day>\d\d?)(?:(?:st|nd|rd|th)?(?![\p{L}\p{N}]|[.:/'’-]\p{N}| ?[%\p{Sc}]| (?!(?:at|from|in|with|for|and|um|kl)(?!\p{L}))\p{L})|日(?:まで)?[にの]?|[号號]|일(?:까지)?)`,
  'iuy',
);

/** Without spaces around the dash, the number belongs to the date, as in "April 3-5 Berlin". */
const CLOSE_LAST_NUMBER =
  /(?<day>\d\d?)(?:st|nd|rd|th)?(?![\p{L}\p{N}]|[.:/'’-]\p{N}| ?[%\p{Sc}]| ?(?:[ap]m|people|kids|times|days|weeks|hours|hrs|h|min|uhr|uur)(?!\p{L}))/iuy;

const MONTH_AND_DAY = phrasePattern(`(?<!\\p{L})(?:${MONTH_NAME}) \\d\\d?(?:st|nd|rd|th)?$`, 'iu');

/** As in "Rechnung vom 12.12. bis 5.1. zahlen", where the German word for "until" means "by". */
const LETTER_BEFORE =
  /(?:rechnung|mahnung|bescheid|brief|schreiben|mail|angebot|antrag|anfrage|auftrag|bestellung|vertrag|protokoll|rezept) (?:\S*\d\S* )?$/iu;
/** As in "Kuchen für Sonntag bis Samstag backen". */
const FOR = /fur /iy;

/** As in "9-11am 13 January", where the first number is an hour, too. */
const HOUR = /\d\d?(?:[:.]\d\d)?(?: ?(?:[ap]m|uhr|uur|h)|[ap])(?!\p{L})/iuy;

/** The same for a plain number, as in "8-10 3/18", "8-10 on 18 March" and "8-10 Thurs 18th". */
const HOUR_BEFORE_DATE =
  /\d\d? +(?:on +)?(?:the +)?(?:\d|(?:mon|tue|wed|thu|fri|sat|sun)|(?:mo|di|mi|do|fr|sa|so)(?!\p{L})|\p{L}+tag(?!\p{L})|mittwoch)/iuy;
/** The same for "8-10 March 18". */
const HOUR_BEFORE_MONTH = phrasePattern(
  String.raw`\d\d? (?:${MONTH_NAME}) \d\d?(?:st|nd|rd|th)?(?![:.\d]| ?(?!(?:w|with|at|for|re|in)(?!\p{L}))\p{L})`,
  'iuy',
);

/** As in "Away 11th-15th", but not in "17th-19th century". */
const ORDINAL_AFTER =
  /[^\d]*\d\d?(?:st|nd|rd|th)(?!\p{L}| (?:century|centuries|graders?|grades?|floors?|places?|editions?)(?!\p{L}))/iuy;

/** Between two days in a row, as in "Jan 28 & 29". */
const AND = phrasePattern(
  ' ?[&+] ?| and | n (?=\\d|mon|tue|wed|thu|fri|sat|sun)|, |(?<=(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)\\p{L}* \\d\\d?)/(?=\\d\\d?(?![\\d/]))|/(?=\\d+(?:st|nd|rd|th)|\\d\\d? (?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec))|(?: |/)(?=(?:mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun)(?:day|nesday|urday)?(?!\\p{L}))',
  'giu',
);
/** Before another weekday. */
const NEXT = /(?:, ?(?:and )?| and | ?[&+/] ?| )/iuy;
/** The days after them, as in "Jan 11, 12, 13". */
const NEXT_NUMBER =
  /(?:, ?(?:and )?| and | ?[&+] ?)(?<day>\d\d?)(?:st|nd|rd|th)?(?![\p{L}\d]|[:./]\d| ?[ap]m| \p{L})/iuy;

/** Rejects lists of plain numbers early, because reading a day at each of them is slow. */
const WORD_OR_DATE = /\p{L}|\d[./]\d|\d\d-\d/u;

const SHORT_DAY = '(?:mon|tue|wed|thu|fri|sat|sun)';
const WEEKDAYS_BEFORE_DATE = phrasePattern(
  `(${SHORT_DAY})\\p{L}*(?: ?[-–/&] ?| (?:to|and) )${SHORT_DAY}\\p{L}*,? (?=\\d)`,
  'iuy',
);

/** The separator of a possible range and the day after it. */
interface RangeEnd extends Omit<DayAndClock, 'day'> {
  readonly index: number;
  /** Whether the separator is "and" or a comma, which only connects days in a row. */
  readonly isNextDay: boolean;
  /** A number if it has no month of its own. */
  readonly last: Day | number;
}

/** Next to another day, "Sun" is certainly a weekday and "5.8." a date, but "15.03" can still be a version. */
function isClear({ day, clock, end }: DayAndClock, text: string): boolean {
  if (/\d\.\d\d?\.$/.test(text.slice(0, end))) return true;
  return !day?.needsWeekday && (!day?.needsTime || day.kind === 'weekday' || clock !== undefined);
}

/** Returns the last days of all possible ranges. Most texts have none, and then need no further search. */
export function findRangeEnds(text: string, context: DateContext, phrases: AllPhrases): RangeEnd[] {
  // "Dinner Jan 6, 7 with Ann" has an hour.
  const hasHours = namesEvent(text);
  const nextDays = [...text.matchAll(AND)].filter(
    ({ 0: separator }) => separator.trim() !== ',' || !hasHours,
  );
  return [...text.matchAll(TO), ...nextDays].flatMap((match) => {
    const { index, 0: separator } = match;
    const isNextDay = nextDays.includes(match);
    const start = index + separator.length;
    const found = readDayAndClock(text, start, context, phrases);
    // As in "Return within 10 days - due 1/20".
    if (matchesAt(/(?:due|by) /iy, text, start)) return [];
    if (matchesAt(HOUR, text, start) || matchesAt(HOUR_BEFORE_MONTH, text, start)) return [];
    if (found?.day && found.clock && matchesAt(HOUR_BEFORE_DATE, text, start)) return [];
    if (found?.day?.kind && isClear(found, text)) return { ...found, index, isNextDay, last: found.day };
    // As in "Feb 3 - 7 onsite".
    const isAfterMonth = /^ [-–] $/.test(separator) && MONTH_AND_DAY.test(text.slice(0, index));
    const pattern = isAfterMonth || /^[-–]$/.test(separator) ? CLOSE_LAST_NUMBER : LAST_NUMBER;
    pattern.lastIndex = start;
    const number = pattern.exec(text)?.groups?.day;
    if (!number) return [];
    // The 6 in "Jan 4, 5, 6" is another day rather than an hour.
    const isFollowed =
      isNextDay &&
      skipNextDays(text, pattern.lastIndex, Number(number), context, phrases).end > pattern.lastIndex;
    const clock = isFollowed ? null : readClockAfterDay(text, pattern.lastIndex, context, phrases);
    return {
      index,
      isNextDay,
      last: Number(number),
      clock: clock?.meaning,
      end: clock?.end ?? pattern.lastIndex,
    };
  });
}

/** Returns the first day of a range, or null if the two days don't form one. */
function findFirstDay(first: Day | number, last: Day | number, { now }: DateContext): Day | null {
  if (typeof first === 'number') {
    const isRange =
      typeof last !== 'number' && last.kind === 'date' && first > 0 && first < last.date.getDate();
    return isRange ? { ...last, date: setDate(last.date, first) } : null;
  }
  if (typeof last === 'number') {
    const { date, kind, isYearly, hasPlainNumber } = first;
    if (kind !== 'date' || hasPlainNumber || last <= date.getDate()) return null;
    const year = isYearly ? undefined : `${date.getFullYear()}`;
    const end = findCalendarDay(now, last, date.getMonth(), year);
    return end && findFirstDay(first, end, { now, isMonthFirst: false });
  }
  if (first.kind === 'weekday' && last.kind === 'date')
    // "Friday - 19 March" can be a single day.
    return getISODay(first.date) === getISODay(last.date) ? last : first;
  // As in "Mon 8th to Fri 12th March".
  if (first.isOfAnyMonth && last.kind === 'date' && !last.isOfAnyMonth) {
    const day = first.date.getDate();
    const month = day < last.date.getDate() ? last.date : subMonths(last.date, 1);
    return { ...last, date: setDate(month, day) };
  }
  // As in "Tuesday to Thursday next week".
  if (first.kind === 'weekday' && last.kind === 'weekday') {
    const days = differenceInCalendarDays(last.date, first.date);
    return days < 7 ? first : { ...first, date: addDays(first.date, days - (days % 7)) };
  }
  if (!first.isYearly || !last.kind) return first;
  // "4 January to Sunday" ends on the Sunday after it, but on December 29, "20 December to Friday" has begun.
  if (last.kind === 'weekday' && first.date < addMonths(now, 6)) return first;
  // The range can have begun already, so the next March 5 may be too late.
  const date = setYear(first.date, last.date.getFullYear());
  if (date.getDate() !== first.date.getDate()) return first;
  return { ...first, date: date > last.date ? subYears(date, 1) : date };
}

/** Reads the number in "Mon 11 - Wed 13 January" as the day of the month if that is a Monday, rather than as an hour. */
function findNumberedWeekday(weekday: Day, head: string, last: Day | number): Day | null {
  const number = Number(/ (\d\d?)$/.exec(head)?.[1]);
  if (!number || weekday.kind !== 'weekday' || typeof last === 'number' || last.kind !== 'date') return null;
  const date = setDate(last.date, number);
  return date < last.date && getISODay(date) === getISODay(weekday.date) ? { ...last, date } : null;
}

function isWorkingWeek(first: Day, last: Day | number): boolean {
  const isWeekday = (day: Day | number, weekday: number) =>
    typeof day !== 'number' && day.kind === 'weekday' && getISODay(day.date) === weekday;
  return isWeekday(first, 1) && isWeekday(last, 5);
}

/** Whether the second day comes right after the first one, which begins the list. */
function isFirstOfDays(text: string, start: number, first: Day, last: Day | number): boolean {
  const next = addDays(first.date, 1);
  const isNext =
    typeof last === 'number'
      ? next.getDate() === last
      : last.kind === first.kind &&
        (first.kind === 'weekday' ? getISODay(last.date) === getISODay(next) : isSameDay(last.date, next));
  return isNext && first.kind !== undefined && !/\d, *$/.test(text.slice(0, start));
}

/** Returns the end, and the time, of a list such as "11, 12, 13" and "Friday, Saturday and Sunday". */
function skipNextDays(
  text: string,
  end: number,
  last: Day | number,
  context: DateContext,
  phrases: AllPhrases,
): Pick<DayAndClock, 'clock' | 'end'> {
  if (typeof last !== 'number' && last.kind === 'weekday') {
    NEXT.lastIndex = end;
    const next = NEXT.test(text) ? readDayAndClock(text, NEXT.lastIndex, context, phrases) : null;
    const isNext =
      next?.day?.kind === 'weekday' && getISODay(next.day.date) === (getISODay(last.date) % 7) + 1;
    if (!isNext) return { end };
    return { clock: next.clock, ...skipNextDays(text, next.end, next.day, context, phrases) };
  }
  NEXT_NUMBER.lastIndex = end;
  const number = Number(NEXT_NUMBER.exec(text)?.groups?.day);
  const next = (typeof last === 'number' ? last : last.date.getDate()) + 1;
  return number === next ? skipNextDays(text, NEXT_NUMBER.lastIndex, next, context, phrases) : { end };
}

/** Parses "Mon-Wed 15-17 March", if the first date is that weekday. */
function readDatesOfWeekdays(...[text, start, ...rest]: Parameters<typeof readDayRange>): DayAndClock | null {
  WEEKDAYS_BEFORE_DATE.lastIndex = start;
  const [, weekday = ''] = WEEKDAYS_BEFORE_DATE.exec(text) ?? [];
  const dates = weekday ? readDayRange(text, WEEKDAYS_BEFORE_DATE.lastIndex, ...rest) : null;
  const isSame =
    dates?.day?.kind === 'date' && format(dates.day.date, 'EEE').toLowerCase() === weekday.toLowerCase();
  return isSame ? dates : null;
}

/**
 * Parses a range of days, which counts as its first day. Only its end would be left in the title otherwise. The result
 * has no day if the range means every day in it, as in "Monday to Friday at 9".
 */
export function readDayRange(
  text: string,
  start: number,
  ends: readonly RangeEnd[],
  context: DateContext,
  phrases: AllPhrases,
): DayAndClock | null {
  const dates = readDatesOfWeekdays(text, start, ends, context, phrases);
  if (dates) return dates;
  for (const { index, isNextDay, last, clock, end } of ends) {
    if (index <= start || index > start + MAX_START_LENGTH) continue;
    // Without the separator, which could also be the start of a longer word or number.
    const head = text.slice(0, index);
    FROM.lastIndex = start;
    for (const begin of FROM.test(head) && !isNextDay ? [FROM.lastIndex, start] : [start]) {
      // As in "Class 2 of 4 - Wed 3/10".
      if (/^ +[-–] +(?:\p{L}+\.? +)?\d\d?\/\d/u.test(text.slice(index)) && /^\d+$/.test(head.slice(begin)))
        continue;
      const number = matchesAt(OWN_NUMBER, text, begin) && FIRST_NUMBER.exec(head.slice(begin))?.groups?.day;
      const canBeDay = !number && WORD_OR_DATE.test(head.slice(begin));
      const found = canBeDay ? readDayAndClock(head, begin, context, phrases) : null;
      // "2 February 10-12" is a morning.
      const isHour = typeof last === 'number' && found?.clock;
      const isDay = found?.end === index && found.day?.grain === 'day' && !isHour && isClear(found, text);
      const dated = isDay && findNumberedWeekday(found.day, head, last);
      const first = number ? Number(number) : isDay && found.day;
      const isOrdinal = number && typeof last === 'number' && matchesAt(ORDINAL_AFTER, text, index);
      const lastDay = isOrdinal ? (findDayOfMonth(context.now, last) ?? last) : last;
      const day = dated || (first && findFirstDay(first, lastDay, context));
      if (!day || (isNextDay && !(isFirstOfDays(text, start, day, last) && !found?.clock))) continue;
      if (LETTER_BEFORE.test(text.slice(0, start)) && day.date < startOfDay(context.now)) continue;
      const isReversed = typeof last !== 'number' && last.date < day.date;
      if (isReversed && matchesAt(FOR, text, start)) continue;
      const time = dated ? clock : (found?.clock ?? clock);
      if (time && isWorkingWeek(day, last)) return { end };
      const rest = isNextDay ? skipNextDays(text, end, last, context, phrases) : { end };
      return { day: { ...day, needsTime: false }, clock: time ?? rest.clock, end: rest.end };
    }
  }
  return null;
}
