import { memoize } from 'es-toolkit';
import { phrasePattern } from './PhraseRule';
import { anyOf } from './phraseLists';
import { VOCABULARIES } from './vocabularies/VOCABULARIES';

/** The languages in which surnames such as Sonntag are looked for. */
const LANGUAGES = ['de', 'fr', 'es', 'it', 'pt', 'nl', 'pl', 'cs'] as const;
/** What stands before a surname. "Meine Frau" is the user's wife. */
const TITLE = [
  '(?<!(?:mein|dein|sein|ihr|unser|eur)er? )frau|fr\\.|herrn?|hr\\.|fam\\.|ehepaar|firma|fa\\.',
  'm\\.|mme|mlle|madame|monsieur|sr\\.?|sra\\.?|srta\\.?|don|dona|senora?|senhora?|sig\\.?(?:ra|na)?|signora?',
  'mevr\\.?|mevrouw|mw\\.?|dhr\\.?|meneer|pani?|pana|pania|panstwo',
].join('|');
/** The same, but a date can follow, too, as in "Termin beim Dr. Montag 9 Uhr" and "Familie Freitag besuchen". */
const UNCLEAR_TITLE = 'dr\\.?|doctora?|dott\\.?|prof\\.?|famil(?:ie|le|ia)|famiglia';
const COMPANY = 'gmbh|kg|ohg|sarl|sas|srl|spa|bv';

const getPatterns = memoize(() => {
  const vocabularies = LANGUAGES.map((language) => VOCABULARIES[language]);
  const weekdays = anyOf(...vocabularies.map((vocabulary) => vocabulary?.weekdays));
  const days = vocabularies.map(
    (vocabulary) =>
      `${anyOf(vocabulary?.days)}(?!\\p{L})|${anyOf(vocabulary?.shortWeekdays)} \\d|\\d\\.? ?${anyOf(vocabulary?.months)}(?!\\p{L})`,
  );
  return {
    name: phrasePattern(
      `(?<!\\p{L})(?<title>(?:(?<unclear>${UNCLEAR_TITLE})|${TITLE}) )?(?<name>${weekdays})(?!\\p{L})(?<company> (?:${COMPANY})(?!\\p{L}))?`,
      'giu',
    ),
    day: phrasePattern(`(?<!\\p{L})(?:${weekdays}(?!\\p{L})|${days.join('|')})|\\d\\d?[./]\\d`, 'iu'),
  };
});

/** "Fr." can also be a Friday, as in "Fr. Abend". */
const MRS = /(?<!\p{L})Fr\.(?= (?!(?:Vor|Nach)?[Mm]ittag|Abend|Fruh|Morgen|Nacht)\p{Lu}\p{Ll})/gu;

/** The "eve" in "Fri eve" is an evening, and the one in "Christmas Eve" belongs to the day. */
const EVE = /(?<!\p{L}|[Cc]hristmas |[Xx]mas |[Yy]ear['’]?s )Eve(?!\p{L})/gu;

/** A product manager, as in "Coffee with the new PM Monday". */
const MANAGER =
  /(?<=(?<!\p{L})(?:new|the|our|my|with|w\/?|and|for|to|[Aa]sk|[Tt]ell|[Ee]-?mail|[Ii]nterview) )PM(?!\p{L})/gu;

/** An obstetrician or an outside broadcast, and not the German "ob". */
const BROADCAST = /(?<!\p{L})OB(?!\p{L})/gu;

/** As in "Retake SAT sat 8am" and "Emma's SAT March 13". */
const EXAM = /(?<!\p{L})SAT(?= (?:mon|tue|wed|thu|fri|sat|sun))|(?<=['’]s )SAT(?!\p{L})/gu;

/** As in "Black Friday 26 Nov", where only the rest is a date. */
const NAMED_DAY = /(?<=(?:black|blue|cyber|super|giving) )(?:mon|tues|fri|satur|sun)day(?!\p{L})/giu;

/** As in "Buy 1/4-20 bolts". */
const THREAD =
  /(?<![\d/])(?:1\/4-(?:20|28)|5\/16-(?:18|24)|3\/8-(?:16|24)|1\/2-13)(?= (?:x|bolts?|screws?|inserts?|nuts?|threads?|taps?|studs?|t-nuts?|machine|cap)(?!\p{L}))/gu;

/** As in "Paint 2A tomorrow". Hours are written with small letters, as in "gym 6a". */
const FLAT = /(?<![\p{L}\d:.-])\d{1,2}[AP](?![\p{L}\d-])/gu;

/**
 * Replaces the names of people and companies that are also weekdays, such as "Frau Sonntag" and "Domingo Pérez", in a text
 * without accents. A real date can follow them. The text keeps its length.
 */
export function hideNames(text: string): string {
  const { name: pattern, day } = getPatterns();
  const hidden = text.replace(pattern, (match, ...rest) => {
    const { title = '', unclear, name, company } = rest.at(-1);
    const after = text.slice(rest.at(-3) + match.length);
    // Other languages write weekdays without a capital.
    const isClear = /^\p{Lu}|tag$|mittwoch$/u.test(name);
    const isName = isClear && (unclear ? day.test(after) : title || company);
    const isGivenName = /^(?:Domingo|Domenica)$/.test(name) && /^ \p{Lu}\p{Ll}/u.test(after);
    return isName || isGivenName ? title + '*'.repeat(match.length - title.length) : match;
  });
  return hidden
    .replace(MRS, '***')
    .replace(EVE, '***')
    .replace(EXAM, '***')
    .replace(NAMED_DAY, (match) => '*'.repeat(match.length))
    .replace(BROADCAST, '**')
    .replace(MANAGER, '**')
    .replace(FLAT, (match) => '*'.repeat(match.length))
    .replace(THREAD, (match) => '*'.repeat(match.length));
}
