import { addMonths, addYears, subMonths, subYears } from 'date-fns';
import type { DateContext } from './days';
import { namesEarlyEvent, namesEvent } from './eventWords';
import type { PhraseInText } from './wordsAround';

/** As in "Paid 12 December" in the months after it, but not in "Get the lease signed 12 December". */
const DONE_BEFORE =
  /(?<!(?<!\p{L})(?:be|get|have|need|werden|lassen|muss) .*)(?<!\p{L})(?:paid|sent|ordered|lent|returned|bought|received|delivered|signed|bezahlt|gesendet|verschickt|bestellt|verliehen|erhalten|geliefert) $/iu;
const YEARLY =
  /(?<!\p{L})(?:birthdays?|b-?days?|anniversar(?:y|ies)|geburtstag|anniversaire|cumple(?:anos)?|compleanno|aniversario)(?!\p{L})/iu;
/** As in "Chase invoice 1043 (due 4 Jan)". */
const OVERDUE =
  /(?<!\p{L})(?:chase|overdue|unpaid|outstanding|reminder for|mahn\p{L}*|uberfallig\p{L}*|relancer|impaye\p{L}*|reclamar|sollecit\p{L}*)(?!\p{L})/iu;
const DEADLINE = /^(?:due|by|until|till?|before|no|bis|avant|antes|entro|ate) /i;

/** Whether a day of the next two months. */
function isSoon(day: number, month: number, now: Date): boolean {
  const date = new Date(now.getFullYear(), month - 1, day);
  return (date < now ? addYears(date, 1) : date) < addMonths(now, 2);
}

/**
 * Whether a day without a year is more likely a number, or a past day that the title mentions. Few people plan something
 * for next year's December 15 when that day has just passed, as in "Notes 12/15" and "Outage Dec 15 report". A far day such as
 * the one in "Dentist 11/1" can also be meant for January 11, if that is soon: outside America, many people never set the
 * order of their dates.
 */
export function isUnlikelyDay(
  { text, start, before, day, clock, end }: PhraseInText,
  { now, isMonthFirst }: DateContext,
): boolean {
  if (!day?.isYearly) return false;
  const phrase = text.slice(start, end);
  const lastYear = subYears(day.date, 1);
  const isDone = DONE_BEFORE.test(before);
  const hasJustPassed =
    lastYear < now && lastYear > subMonths(now, isDone ? 2 : 1) && lastYear.getDate() === day.date.getDate();
  const isDeadline = DEADLINE.test(phrase) && !OVERDUE.test(text);
  if (hasJustPassed && !isDeadline && !YEARLY.test(text)) return true;
  const [, first, second] = /^(?:for )?(\d\d?)\/(\d\d?)$/i.exec(phrase)?.map(Number) ?? [];
  if (!first || !second || clock) return false;
  // Where the day comes first, "12/14" would be written "14/12".
  if (second > 12) return !isMonthFirst && !namesEvent(text);
  const isFar = first <= 12 && day.date > addMonths(now, 6) && !namesEarlyEvent(text);
  const isInAmerica = /^(?:America|US)\//.test(now.timeZone ?? '');
  return isFar && isMonthFirst && !isInAmerica && isSoon(first, second, now);
}
