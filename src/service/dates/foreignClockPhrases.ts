import type { TimeOfDay } from './clockPhrases';
import { foldAccents } from './foldAccents';
import { NOT_NUMBERED_RANGE } from './numberedWords';
import { PHRASE_END, type PhraseRule, phraseRule, UNSPACED_PHRASE_END } from './PhraseRule';
import { anyOf, indexOfItem, readNumber, toItems } from './phraseLists';
import type { Vocabulary } from './Vocabulary';

type Groups = Readonly<Record<string, string | undefined>>;

/** The hour of the morning, noon, afternoon, evening and night. */
const PART_HOURS = [9, 12, 14, 18, 20];
const [MORNING, NOON, , , NIGHT] = PART_HOURS.keys();

/** Returns the possible hours, most likely first. */
function getHours(hour: number, part: number, isExact: boolean): number[] {
  if (hour > 24) return [];
  if (hour > 12 || hour === 0) return [hour];
  if (part === MORNING) return [hour % 12];
  if (part === NOON) return [hour < 10 ? hour + 12 : hour];
  // "2 at night" is early in the morning.
  if (part === NIGHT && (hour < 6 || hour === 12)) return [hour === 12 ? 24 : hour];
  if (part >= 0) return [hour === 12 ? 12 : hour + 12];
  if (isExact || hour === 12) return [hour];
  return hour < 7 ? [hour + 12, hour] : [hour, hour + 12];
}

/** Follows an hour rather than a quantity, as in "um 12 mit Kai" and "um 4 abholen". */
const NO_QUANTITY =
  'mit|beim?|im|in|met|bij|z|ze|s|se|с|со|у|з|із|cu|עם|treffen|essen|vom|von|zum|zur|zuruck|raus|rein|los|(?:ab|an|auf|aus|ein|los|vor|weg|op|af|aan|uit)\\p{L}{3,}en(?= *$)';

const OF = '(?:d(?:[aeu]|el|ella) )';

/** What follows an amount rather than an hour, as in "Um 10 Prozent kürzen". */
const MEASURES = [
  'prozent|procent|procento?|procentow|процент(?:а|ов)?|por ?ciento|pour ?cent|per cento|punkte?n?|points?|puntos|punti|pontos',
  'euros?|eur|dollars?|franken|chf|kronen?|kronor|kr|zl|zlot(?:y|e|ych)|kc|korun|руб(?:л(?:я|ей))?|reais',
  'mg|g|gr|gramm|kg|kilos?|kilogramm|ml|cl|dl|l|liter|litres?|litros?|litri|mm|cm|km|meter|metres?|metros?|metri|zoll|kw|kwh',
  'grad|degres|grados|gradi|graus|graden|stopni|stk|stuck|pers|personen|personnes|personas|persone|pessoas|os(?:oby|ob)|leute',
].join('|');

/** Creates the phrases for a time of day. */
export function createClockPhrases(vocabulary: Vocabulary): PhraseRule<unknown, TimeOfDay>[] {
  const {
    parts,
    todayParts,
    fractionsBefore = {},
    fractionsAfter = {},
    isHourDuration,
    isTwelveHour,
  } = vocabulary;
  const space = vocabulary.isUnspaced ? '' : ' ';
  const end = vocabulary.isUnspaced ? UNSPACED_PHRASE_END : PHRASE_END;
  // "This evening" can begin with the word for "evening".
  const part = anyOf(todayParts, parts);
  // In "Poste du matin 5h-13h", it belongs to the word before it, but not in "amanhã de manhã 7h".
  const earlierPart = `(?:(?:(?=${OF})(?<of>)|(?<!(?<!\\p{L})${OF}))(?<partBefore>${part}),?${space ? ' ' : ' ?'})?`;
  // Without a space where the application writes a time with the 12-hour clock, as in the Russian "6:00вечера".
  const laterPart = `(?:(?: ${space ? '' : '?'}|(?<=\\d))(?<partAfter>${part}))?`;
  const at = `(?:(?<at>${anyOf(vocabulary.at)})|(?<maybeAt>${anyOf(vocabulary.maybeAt)}))`;
  const hour = String.raw`(?<hour>\d\d?|${anyOf(vocabulary.numbers)})`;
  const minute = String.raw`(?<minute>[0-5]\d)`;
  const unit = vocabulary.hour ?? '(?!)';
  // As in "18", "18:30", "18 Uhr", "18h" and "18h30".
  const startWith = (separator: string) =>
    `${hour}(?<startUnit>${unit})?(?:(?:${separator}|(?<=\\p{L}))${minute})?`;
  const endOfRange = String.raw`(?<endHour>\d\d?)(?<endMinute>(?:[:.]|${unit})[0-5]\d)?(?<unit>${unit})?`;
  // The German "um 8 am Montag" has another "am".
  const amPm = toItems(vocabulary.on?.replaceAll('|', ', ')).includes('am ')
    ? 'pm'
    : String.raw`[ap]\.? ?m\.?`;
  const [minutes, , ...longerUnits] = toItems(vocabulary.units);
  // "Mittwoch 2. Stunde" has a numbered lesson.
  const notMeasured = `(?! (?:de |d['’])?${anyOf(vocabulary.months)}(?!\\p{L}))(?! ?(?:${MEASURES}|${anyOf(minutes, longerUnits.join(', '))})(?!\\p{L})|(?<=(?<![\\d:.])\\d\\d?)\\.(?:/| \\p{L}))`;
  const fraction = `(?<fraction>${anyOf(Object.keys(fractionsAfter).join(', '))})`;
  // "Zwischen 8 und 10 am Dienstag" is a time, too.
  const day = `${anyOf(vocabulary.on)}?${anyOf(vocabulary.days, vocabulary.weekdays)}`;
  const quantity = String.raw`(?:(?= (?!(?:${NO_QUANTITY}|${day})(?!\p{L}))\p{L})(?<quantity>)|)`;
  const getFraction = (fractions: Readonly<Record<string, number>>, words: string | undefined) =>
    Object.values(fractions)[indexOfItem(Object.keys(fractions).join(', '), words)] ?? 0;
  const getPart = (words: string | undefined) =>
    Math.max(indexOfItem(parts, words), indexOfItem(todayParts, words));
  const isToday = (words: string | undefined) => indexOfItem(todayParts, words) >= 0;

  const clockRule = (
    source: string,
    read: (groups: Groups, hours: readonly number[]) => Partial<TimeOfDay> | null,
  ) =>
    phraseRule<unknown, TimeOfDay>(
      `${earlierPart}${foldAccents(source)}${laterPart}(?:${anyOf(vocabulary.after)})?${vocabulary.isUnspaced ? '' : notMeasured}${quantity}`,
      (groups) => {
        const words = groups.partBefore ?? groups.partAfter;
        const isExact =
          Number(groups.endHour) > 11 || (!isTwelveHour && Boolean(groups.unit ?? groups.minute));
        const hour = readNumber(vocabulary.numbers, groups.hour);
        const isSpoken = isExact && !words && !groups.minute && !groups.endHour && hour > 0 && hour < 12;
        const isWritten = /^ ?h$/i.test(groups.unit ?? '') || /ore $/i.test(groups.at ?? '');
        // In writing, "8h" and "8 Uhr" are rarely 20:00, even where people say "at 8" for it, but "3 Uhr" is rarely at night.
        const isFirstLikely = !words && hour > 4 && hour < 12 && (isSpoken || (isWritten && !isExact));
        const hours = isFirstLikely
          ? [hour, hour + 12]
          : getHours(hour, getPart(words), isExact && !isSpoken);
        const found = hours.length > 0 ? read(groups, hours) : null;
        if (!found) return null;
        const clock = {
          hours,
          isFirstLikely,
          minutes: Number(groups.minute ?? 0),
          hasMinutes: groups.minute !== undefined,
          isToday: isToday(words),
          ...found,
        };
        return groups.of === undefined ? clock : { ...clock, followsDay: true };
      },
      end,
    );

  return [
    clockRule(`${at}?${hour}(?:[:.]${minute})?(?<unit>${unit})`, (groups) => {
      const { at, maybeAt, minute, hour, unit, partBefore, partAfter } = groups;
      const isShort = Number(hour) < 6;
      const isClock = /uhr/i.test(unit ?? '');
      // "Réviser 2h ce soir" takes two hours.
      const hasPart = partBefore ?? (isShort && isToday(partAfter) ? undefined : partAfter);
      // "2 h" can be a duration, but "18 h" hardly is. "Rando 3h samedi" takes three hours.
      const isDuration =
        Boolean(isHourDuration) && !isClock && !(at || maybeAt || minute || hasPart || Number(hour) > 12);
      // As in "Pharmacie 24h".
      const isWholeDay = hour === '24' && !at && !maybeAt && !isClock;
      return { needsDay: isDuration || isWholeDay, followsDay: isWholeDay || (isDuration && isShort) };
    }),
    // "1h30" can be a duration, but "8h30" hardly is.
    clockRule(
      `${at}?${hour}(?<unit>${unit})(?<gap> ?)${minute}(?!${unit}| ${anyOf(vocabulary.months)})(?:${vocabulary.minuteUnit ?? '(?!)'})?`,
      ({ at, maybeAt, hour, minute, unit = '', gap, quantity }) =>
        // As in "Kurs 18 Uhr 12 Kinder" and "Visite 15h 12 rue de Lille".
        gap && quantity !== undefined && (/uhr/.test(unit) || (/^h/.test(unit) && Number(minute) % 15 > 0))
          ? null
          : { needsDay: !at && !maybeAt && Number(hour) < 6 && /^ ?h/.test(unit) },
    ),
    clockRule(`${at}?${hour}(?:${unit})?${fraction}`, ({ fraction, at, maybeAt, partBefore, partAfter }) => ({
      minutes: getFraction(fractionsAfter, fraction),
      needsDay: !at && !maybeAt && !partBefore && !partAfter && !vocabulary.isUnspaced,
    })),
    clockRule(
      `${at}?(?<fraction>${anyOf(Object.keys(fractionsBefore).join(', '))})${hour}(?:${unit})?`,
      ({ fraction }) => ({ minutes: getFraction(fractionsBefore, fraction) }),
    ),
    // After another number, as in "chapitre 3 à 5", it is the end of a range.
    clockRule(
      `(?:(?<=\\d )(?<range>)|)${at}${hour}(?:(?:\\.|(?<colon>:))${minute})?`,
      ({ at, range, colon, quantity, partBefore, partAfter }) => ({
        needsDay: !at && !colon && (quantity ?? range) !== undefined && !partBefore && !partAfter,
        followsDay: !at && !colon && range !== undefined && !partBefore && !partAfter,
      }),
    ),
    clockRule(`${at}?${hour}:${minute}`, ({ at, maybeAt, hour, minute, partBefore, partAfter }) => {
      // "1:20" is more likely a ratio, and "2:59" a duration. Few things begin at such times.
      const isUnlikely = isTwelveHour ? hour === '1' && Number(minute) % 15 > 0 : /^[0-4]$/.test(hour ?? '');
      return { needsDay: isUnlikely && !at && !maybeAt && !partBefore && !partAfter };
    }),
    // With a dot, it could also be an amount, and "04.01." is a date.
    clockRule(String.raw`${hour}\.${minute}(?!(?<=\.(?:0[1-9]|1[0-2]))\.)`, ({ quantity }) =>
      quantity === undefined ? { needsDay: true } : null,
    ),
    clockRule(`${at}${hour}(?::${minute})? ?(?<half>${amPm})`, ({ half, hour }) => ({
      hours: [(Number(hour) % 12) + (half?.startsWith('p') ? 12 : 0)],
    })),
    // "8 in the evening"
    clockRule(hour, ({ partBefore, partAfter }) => (partBefore || partAfter ? {} : null)),
    clockRule(
      `${NOT_NUMBERED_RANGE}(?<from>${anyOf(vocabulary.from, vocabulary.at)})?${startWith('(?<colon>:)|\\.')}(?: ?[-–] ?|(?<to>${anyOf(vocabulary.to)}))${endOfRange}`,
      (groups) => {
        const { from, to, hour, startUnit, colon, minute, endHour, endMinute, unit, quantity } = groups;
        const isUntil = indexOfItem(vocabulary.at, to && `${to.trim()} `) >= 0;
        if (Number(endHour) > 24) return null;
        // In "Mesa para 4 a las 21:30", the first number is no hour.
        if (isUntil && !from && !startUnit && !minute) return null;
        // In "18 a las 10:30", the first number is a day.
        if (to && !from && !unit && !startUnit && Number(hour) > Math.max(12, Number(endHour))) return null;
        // With a dot, it could also be an amount.
        const hasDot = (endMinute?.startsWith('.') || (minute && !startUnit)) && quantity === undefined;
        const isClear =
          colon ||
          (endMinute && !endMinute.startsWith('.')) ||
          groups.partBefore ||
          groups.partAfter ||
          indexOfItem(vocabulary.at, from) >= 0 ||
          isUntil;
        const hasUnit =
          unit &&
          (from ||
            startUnit ||
            !isHourDuration ||
            /uhr/i.test(unit) ||
            (!to && (Number(endHour) > 12 || Number(hour) > 5)));
        const isPlain = from && to;
        if (!isClear && !hasUnit && !isPlain && !hasDot) return null;
        // "2h à 3h" can be a duration, but "18h à 20h" hardly is.
        const isDuration = isHourDuration && !from && Number(endHour) <= 12 && !/uhr/i.test(unit ?? '');
        // "De 9 a 11" is in the morning.
        const isMorning = Number(hour) > 7 && Number(hour) < Number(endHour) && Number(endHour) <= 12;
        return {
          isInterval: true,
          ...(isMorning && { isFirstLikely: true }),
          needsDay: Boolean(!isClear && (isDuration || !hasUnit)),
        };
      },
    ),
    ...toItems(vocabulary.between).map((words) => {
      const [before = '', after = ''] = words.split('#');
      return clockRule(`${before}${startWith(':')}${after}${endOfRange}`, (groups) => {
        const { startUnit, minute, endMinute, unit, partBefore, partAfter } = groups;
        const isTime = startUnit ?? minute ?? endMinute ?? unit ?? partBefore ?? partAfter;
        return { isInterval: true, needsDay: !isTime };
      });
    }),
    phraseRule(
      `(?<part>${part})(?:${anyOf(vocabulary.after)})?`,
      ({ part }) => ({
        hours: [PART_HOURS[getPart(part)] ?? 0],
        minutes: 0,
        isInterval: true,
        isPartOfDay: true,
        isToday: isToday(part),
        needsDay: !isToday(part),
        followsDay: !isToday(part) && !vocabulary.hasPartsFirst,
      }),
      end,
    ),
  ];
}
