import { memoize, range } from 'es-toolkit';
import { detectAll } from 'tinyld';
import { SUPPORTED_LANGUAGE_CODES } from '../../../../model/enums/SUPPORTED_LANGUAGE_CODES';

/** How likely the user's own language must be, compared with the most likely one, to be preferred. */
const MIN_RATIO = 0.1;
/** A guess below this is hardly better than chance. */
const MIN_ACCURACY = 0.1;
/** As in "8 pm". It says nothing about the language, but the library takes it for English. */
const TWELVE_HOUR_TIME = /\d\s*[ap]\.?\s?m\b\.?/gi;

const LANGUAGES = SUPPORTED_LANGUAGE_CODES.map((code) => code.slice(0, 2));

/** The words for today, tomorrow and the weekdays, by language code. */
const getDayWords = memoize((language: string) => {
  const relative = new Intl.RelativeTimeFormat(language, { numeric: 'auto' });
  const weekday = new Intl.DateTimeFormat(language, { weekday: 'long', timeZone: 'UTC' });
  const words = [
    ...[0, 1].map((days) => relative.format(days, 'day')),
    ...range(7).map((day) => weekday.format(Date.UTC(2024, 0, 1 + day))),
  ];
  // Shorter ones, such as the Hungarian "ma", are also ordinary words of other languages.
  const pattern = words.filter((word) => word.length > 2).join('|');
  return new RegExp(String.raw`(?<!\p{L})(?:${pattern})(?!\p{L})`, 'iu');
});

/** Common abbreviations that `Intl` doesn't know. */
const LONGER_DAYS: Readonly<Record<string, string>> = { en: '|tues|weds|thurs?' };

/** An abbreviated weekday at the start or end or before a number, as in "Mon dentist" and the Dutch "Overleg wo 15u". */
const getShortDay = memoize((language: string) => {
  const weekday = new Intl.DateTimeFormat(language, { weekday: 'short', timeZone: 'UTC' });
  const words = range(7).map((day) => weekday.format(Date.UTC(2024, 0, 1 + day)).replace('.', ''));
  const days = `(?:${words.join('|')}${LONGER_DAYS[language] ?? ''})`;
  // At the start, two letters can also be the English "do" or "so".
  return new RegExp(
    String.raw`^(?=\p{L}{3})${days} |(?<!\p{L})${days}\.?(?: *$| (?:\p{L}{1,3} )?\p{Sc}?\d)`,
    'iu',
  );
});

/** As in "Jan 15 costume order" and "Level 3 Jan 20". Other languages write the day first. */
const ENGLISH_DATE =
  /(?<!\p{L})(?:jan|feb|mar|apr|may|june?|july?|aug|sept?|oct|nov|dec)\p{L}* \d\d?(?![\d:.]| ?(?:uhr|uur|h))/iu;

/**
 * A few words without accents before an hour, as in "Bella discharge 4:30". They say too little to tell another language
 * from English.
 */
const SHORT_TITLE = /^(?:[a-z'&/-]+ +){1,5}\d\d?[:.]\d\d *$/i;

/** Whether the text has a day in another language than English, or an abbreviation of one in the guessed language. */
const namesForeignDay = (text: string, guess = '') =>
  LANGUAGES.some((language) => language !== 'en' && getDayWords(language).test(text)) ||
  (LANGUAGES.includes(guess) && getShortDay(guess).test(text));

/**
 * Returns a language code. Related languages are hard to tell apart in a short title, so the language of the application
 * wins if it is at all likely. If no guess is good, the words for days decide, because the result is only used to find
 * dates.
 */
export function guessLanguage(text: string, ownLocale: string): string {
  const [ownLanguage = ''] = ownLocale.split('-');
  const guesses = detectAll(text.replace(TWELVE_HOUR_TIME, ''));
  const [best] = guesses;
  const own = guesses.find(({ lang }) => lang === ownLanguage);
  if (best && own && own.accuracy >= best.accuracy * MIN_RATIO) return ownLanguage;
  // The English "do" is a Thursday in German and Dutch.
  const isEnglish = best?.lang === 'en' && best.accuracy === 1;
  const hasOwnDay = getShortDay(ownLanguage).test(text) || (ownLanguage === 'en' && ENGLISH_DATE.test(text));
  if (!isEnglish && hasOwnDay) return ownLanguage;
  if (ownLanguage === 'en' && SHORT_TITLE.test(text) && !namesForeignDay(text, best?.lang)) return 'en';
  const known = guesses.filter(({ lang }) => LANGUAGES.includes(lang));
  if (best && best === known[0] && best.accuracy >= MIN_ACCURACY) return best.lang;
  const found = [ownLanguage, ...known.map(({ lang }) => lang), ...LANGUAGES].find((language) =>
    getDayWords(language).test(text),
  );
  // The date service finds English dates in every language, so a weak guess is better than English.
  return found ?? (ownLanguage === 'en' && best ? best.lang : ownLanguage);
}
