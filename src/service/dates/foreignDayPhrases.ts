import { addDays } from 'date-fns';
import {
  addSpan,
  type DateContext,
  type Day,
  findCalendarDay,
  findDayOfMonth,
  findDottedDay,
  findNext,
  findNumericDay,
  findWeekday,
  findWeekend,
  NUMERIC_YEAR,
  UNITS,
  wholeDay,
} from './days';
import { foldAccents } from './foldAccents';
import { NOT_NUMBERED } from './numberedWords';
import { PHRASE_END, type PhraseRule, phraseRule, UNSPACED_PHRASE_END } from './PhraseRule';
import { anyOf, indexOfItem, readNumber, toItems } from './phraseLists';
import type { Vocabulary } from './Vocabulary';

type Groups = Readonly<Record<string, string | undefined>>;

/** Follows the day of the month, as in "1. Mai" and "1er mai". */
const ORDINAL = String.raw`\.|[º°]|er|:[ae]|-?[ео]?го`;

/** Words that stand before a day rather than an amount, as in "am 22.1" and "le 22.1". */
const DAY_BEFORE = /(?<!\p{L})(?:am|zum|vom|le|il|el|den) +$/iu;

/** Creates the phrases for a day, or for a time relative to now. */
export function createDayPhrases(vocabulary: Vocabulary): PhraseRule<DateContext, Day>[] {
  const { weekdays, shortWeekdays, ambiguousWeekdays, months, units, next, weekend, isMonthFirst } =
    vocabulary;
  const space = vocabulary.isUnspaced ? '' : ' ';
  const end = vocabulary.isUnspaced ? UNSPACED_PHRASE_END : PHRASE_END;
  const part = anyOf(vocabulary.parts);
  const after = `(?:${anyOf(vocabulary.after)})?`;
  // Two, as in "am kommenden Freitag".
  const onWords = `${anyOf(vocabulary.on)}{0,2}`;
  const on = `(?<on>${onWords})`;
  const at = anyOf(vocabulary.at, vocabulary.maybeAt);
  // Where they are a single character, they stand in brackets, as in "3/20(金)".
  const shortWeekday = isMonthFirst
    ? `(?<=[(（])(?<weekday>${anyOf(shortWeekdays)})(?=[)）])`
    : `(?<weekday>${anyOf(shortWeekdays)})`;
  // What must follow some of them, as in "so(?= \\d)", isn't captured.
  const weekdayNames = shortWeekdays?.replaceAll('(?=', '(?:|');
  const number = String.raw`(?<count>\d{1,3}|${anyOf(vocabulary.numbers)})`;
  const nextBefore = `(?:(?<next>${anyOf(next)})${space})?`;
  const nextAfter = `(?:${space}(?<nextAfter>${anyOf(next)}))?`;
  // "Next" can also belong to the week that follows, as in "Donnerstag nächste Woche".
  const notWeek = `(?!${space}(?:${toItems(units)[UNITS.indexOf('week')]})${end})`;
  const isNext = ({ next, nextAfter }: Groups) => Boolean(next ?? nextAfter);
  const day = String.raw`(?<day>\d\d?)`;
  const month = `(?<month>${anyOf(months)})`;
  const year = String.raw`(?<year>20\d\d)`;
  const word = String.raw`(?:(?= \p{L})(?<word>)|)`;
  // As in "Freitagabend", a part of the day can be joined to the day.
  const dayRule = (source: string, read: PhraseRule<DateContext, Day>['read']) =>
    phraseRule(`${foldAccents(source)}${after}`, read, `(?:${end}|(?=${part}${end}))`);

  // A number after a weekday can also be an hour or an amount, as in "viernes 8 de la noche" and "vendredi 20 euros".
  const fractions = anyOf(Object.keys(vocabulary.fractionsAfter ?? {}).join(', '));
  const notAmount = `(?:(?= (?:${at})\\d)|(?!(?:${vocabulary.hour ?? '(?!)'}| ${anyOf(units)}|${fractions}| eur(?:os?)?| d(?:[aeiu]|el|ella)(?! \\d))${PHRASE_END}))`;

  const readMonth = ({ day, month, year }: Groups, { now }: DateContext) =>
    findCalendarDay(now, Number(day), indexOfItem(months, month), year);

  return [
    ...toItems(vocabulary.days).map((words, index) =>
      dayRule(`${on}(?:${words})`, (_, { now }) => wholeDay(addDays(now, index - 1))),
    ),
    ...(['week', 'month', 'year'] as const).map((grain) =>
      dayRule(
        `${on}${nextBefore}(?:${toItems(units)[UNITS.indexOf(grain)]})${nextAfter}`,
        (groups, { now }) => (isNext(groups) ? findNext(now, grain) : null),
      ),
    ),
    dayRule(
      `${on}${nextBefore}(?<weekday>${anyOf(weekdays, ambiguousWeekdays)})(?:${nextAfter}${notWeek}|)${word}(?:(?= *$)(?<last>)|)`,
      (groups, { now }) => {
        const index = indexOfItem(weekdays, groups.weekday);
        const ambiguousIndex = indexOfItem(ambiguousWeekdays, groups.weekday);
        const isLast = vocabulary.hasWeekdaysLast && groups.last !== undefined;
        const isClear = isLast || (groups.on && groups.word === undefined);
        return {
          ...findWeekday(now, index < 0 ? ambiguousIndex : index, isNext(groups)),
          needsTime: ambiguousIndex >= 0 && !isNext(groups) && !isClear,
        };
      },
    ),
    dayRule(
      `(?:${onWords}(?=\\S+(?: (?:${at})?\\d| *$)|(?<=(?:bis|tot) )))?${shortWeekday}`,
      ({ weekday }, { now }) => ({
        ...findWeekday(now, indexOfItem(weekdayNames, weekday), false),
        needsTime: true,
      }),
    ),
    dayRule(`${on}${nextBefore}${anyOf(weekend)}${nextAfter}`, (groups, { now }) =>
      groups.on || isNext(groups) || vocabulary.isUnspaced ? findWeekend(now, isNext(groups)) : null,
    ),
    ...toItems(vocabulary.spans).map((span) =>
      dayRule(
        `${span.replace('#', `${number} ?(?<unit>${anyOf(units)})`).replace('@', `(?<unit>${anyOf(units)})`)}(?!${fractions})`,
        ({ count, unit }, { now }) => {
          const grain = UNITS[indexOfItem(units, unit)];
          return grain ? addSpan(now, count ? readNumber(vocabulary.numbers, count) : 1, grain) : null;
        },
      ),
    ),
    ...toItems(vocabulary.pairs && vocabulary.spans).map((span) =>
      dayRule(span.replace(/[#@]/, `(?<unit>${anyOf(vocabulary.pairs)})`), ({ unit }, { now }) => {
        const grain = UNITS[indexOfItem(vocabulary.pairs, unit)];
        return grain ? addSpan(now, 2, grain) : null;
      }),
    ),
    dayRule(anyOf(vocabulary.halfHour), (_, { now }) => addSpan(now, 30, 'minute')),
    isMonthFirst
      ? dayRule(`${on}(?:${year}(?:年|년|\\.)? ?)?${month} ?${day}(?:${vocabulary.dayMark})?`, readMonth)
      : dayRule(`${on}${day}(?:${ORDINAL})? ?(?:de |d['’])?${month}(?:,? (?:de )?${year})?`, readMonth),
    // "Le 15 à 9h" is a day, but "le 15 tonnes" isn't. "Appeler le 06 12 34 56 78" has a phone number.
    ...toItems(vocabulary.dayOfMonth).map((words) => {
      const number = words.replace('#', `${day}(?!(?: \\d\\d){2})`);
      const next = words.includes('(?!') ? '' : `(?:(?= (?:${at}|${anyOf(vocabulary.from)})\\d)|${word})`;
      return dayRule(`${on}${number}${next}`, ({ day, word }, { now }) => {
        const found = findDayOfMonth(now, Number(day));
        return found && { ...found, needsTime: word !== undefined };
      });
    }),
    // "On the 1st", but not "on the 1st attempt". In "Miete bis zum 3. zahlen", the word is a verb.
    dayRule(
      `${on}${day}(?:${ORDINAL})(?:(?<=\\.)(?= \\p{L}+en *$)|${word})`,
      ({ on, day, word }, { now }) => {
        const found = on ? findDayOfMonth(now, Number(day)) : null;
        return found && { ...found, needsTime: word !== undefined };
      },
    ),
    dayRule(
      vocabulary.hasPlainDays ? `${on}${day}${notAmount}` : `${on}${day}(?:${ORDINAL})`,
      ({ day }, { now }) => {
        const found = findDayOfMonth(now, Number(day));
        // If the next 11th is no Thursday, "jueves 11" has an hour.
        const isOfAnyMonth = !vocabulary.hasPlainDays || Number(day) > 24;
        return found && { ...found, needsWeekday: true, isOfAnyMonth };
      },
    ),
    dayRule(
      String.raw`${on}(?<first>\d\d?)/(?<second>\d\d?)(?:/(?<year>${NUMERIC_YEAR}))?`,
      (groups, context) => (groups.on ? findNumericDay(groups, context) : null),
    ),
    dayRule(
      String.raw`${NOT_NUMBERED}${on}(?<first>\d\d?)\. ?(?<second>\d\d?)\.(?: ?(?<year>20\d\d)\.?)?`,
      findDottedDay,
    ),
    dayRule(
      String.raw`${on}(?<first>\d\d?)(?<mark>[.-])(?<second>\d\d?)\k<mark>(?<year>${NUMERIC_YEAR})`,
      findNumericDay,
    ),
    // Without a time after it, "20-3" could be a score or a range.
    dayRule(
      vocabulary.hasDashes
        ? String.raw`${on}(?:(?<first>\d\d?)-(?<second>\d\d?)(?= (?:${at}\d|\d\d?[:.]\d\d))|(?<day>1[3-9]|2\d|3[01])-(?<month>0?[1-9]|1[0-2]))`
        : '(?!)',
      ({ day, month, ...numbers }, context) => {
        const found = findNumericDay(day ? { first: day, second: month } : numbers, context);
        return found && { ...found, needsTime: day !== undefined };
      },
    ),
    // Without a last dot, "15.03" is a day only next to a time or after a word such as "am". It could be a version or an amount.
    dayRule(String.raw`${on}(?<first>\d\d?)\.(?<second>0?[1-9]|1[0-2])`, (groups, context) => {
      const day = findDottedDay(groups, context);
      const isClear = DAY_BEFORE.test(groups.on ?? '') || (groups.on && groups.second?.startsWith('0'));
      return day && { ...day, needsTime: !isClear };
    }),
  ];
}
