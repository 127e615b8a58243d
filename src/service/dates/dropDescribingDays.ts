import type { DayAndClock } from './readDayAndClock';
import { matchesAt, OTHER_WORD } from './wordsAround';

interface Phrase extends DayAndClock {
  readonly start: number;
}

const WEEKDAY = /^(?:mon|tues|wednes|thurs|fri|satur|sun)day$/i;
/** Months that are also people, here with an hour, as in "Ring May 2 tomorrow". */
const PERSON_WITH_HOUR = /^(?:jan|april|may|june) (?:\d|1[0-2])(?:-\d+)?$/i;
/** Between the things of a list, each with a day of its own, as in "Milk Monday, eggs Tuesday" and "Leeds Friday, back Sunday". */
const NEXT_THING = /[,;&+]|(?<!\p{L})(?:and|or|then|back|return\p{L}*|home)(?!\p{L})/iu;

/**
 * In a title with several days, drops those that belong to the words beside them: a weekday before a name or noun, as in
 * "Call Sunday Adeyemi tomorrow" and "Monday meeting slides tomorrow", and a day that something is needed for, as in "Print
 * the tickets tonight for Friday". Returns nothing for a list of weekdays such as "Gym Monday Wednesday".
 */
export function dropDescribingDays<T extends Phrase>(text: string, phrases: readonly T[]): T[] {
  const days = phrases.filter(({ day, clock }) => (day ? !day.isHoliday : clock?.isToday));
  if (days.length < 2) return [...phrases];
  const isBareWeekday = ({ start, end, clock }: T) => !clock && WEEKDAY.test(text.slice(start, end));
  const isList = days.some((day, index) => {
    const next = days[index + 1];
    return next && isBareWeekday(day) && isBareWeekday(next) && /^ +$/.test(text.slice(day.end, next.start));
  });
  if (isList) return [];
  const isDescribing = (phrase: T) =>
    !phrase.clock &&
    (/^(?:for|fur) /i.test(text.slice(phrase.start)) ||
      PERSON_WITH_HOUR.test(text.slice(phrase.start, phrase.end)) ||
      (isBareWeekday(phrase) && matchesAt(OTHER_WORD, text, phrase.end)));
  const others = days.filter((phrase) => !isDescribing(phrase));
  const [other] = others;
  if (!other) {
    // As in "Thursday interview Sunday Oliseh".
    const isBeforeName = ({ end }: T) => /^ +\p{Lu}/u.test(text.slice(end));
    return days.some((phrase) => !isBeforeName(phrase))
      ? phrases.filter((phrase) => !isBeforeName(phrase))
      : [...phrases];
  }
  return phrases.filter(
    (phrase) =>
      !isDescribing(phrase) ||
      NEXT_THING.test(text.slice(Math.min(phrase.end, other.end), Math.max(phrase.start, other.start))),
  );
}
