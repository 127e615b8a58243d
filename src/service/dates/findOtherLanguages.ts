import { memoize } from 'es-toolkit';
import { phrasePattern } from './PhraseRule';
import { anyOf } from './phraseLists';
import { VOCABULARIES } from './vocabularies/VOCABULARIES';

/** Short titles in these languages are often taken for one another, or for English. */
const LANGUAGES = 'de fr es it pt nl sv da no pl cs sk ro fi tr ru uk'.split(' ');

/** Abbreviations of weekdays that are also ordinary words. */
const ORDINARY_WORD = '(?:man|on|so|to|do|sex|set|st|ne|la|su|pe|ke|ti|mi|sa)';

/**
 * Months that are read in every language because they are also English ones, and abbreviations that are also ordinary
 * words or names, as in "3 set 18:00" about tennis.
 */
const SHARED_MONTH =
  '(?:jan|feb|mar|apr|april|jun|jul|aug|august|sept?|september|nov|november|ago|mai|out|set|mei)';

/** What follows an abbreviated weekday, as in "mar 8:30", "ven 17h" and "wt 12.01". */
const TIME_AFTER = String.raw`(?:\.|,)? (?=\d\d?(?:[:.h/]\d|h| ?(?:uhr|uur)|-\d))`;

const getPatterns = memoize(() =>
  LANGUAGES.map((language) => {
    const { days, weekdays, shortWeekdays, todayParts, months } = VOCABULARIES[language] ?? {};
    return {
      language,
      day: phrasePattern(
        String.raw`(?<!\p{L})(?:${anyOf(days, weekdays, todayParts)}|\d\d?(?:\. ?|(?:er)? (?:de )?(?!${SHARED_MONTH}(?!\p{L})))${anyOf(months)})(?!\p{L})`,
        'iu',
      ),
      // With a capital, it can also be a name, as in "Call Sam 14:30".
      shortDay: phrasePattern(
        String.raw`(?<=\p{L}.* )(?!${ORDINARY_WORD}(?!\p{L}))${anyOf(shortWeekdays)}${TIME_AFTER}`,
        'u',
      ),
    };
  }),
);

/** As in "Physiotherapie Do 14:30" and "Notar Mo 11.1.". At the start of a title, these can be English words. */
const GERMAN_DAY =
  /(?<=[\p{L}\d).,:] |\p{L}[/+])(?:Mo|Di|Mi|Do|Fr|Sa|So)(?:\.|,)? (?:\d\d?(?:[:.-]\d|h| Uhr)|(?:um|ab|bis|von) \d)|(?:\d:\d\d|Uhr|bis|ab) (?:(?:Mo|Di|Mi|Do|Fr|Sa|So)$|(?:Mo|Di|Mi|Fr|Sa) )/u;
/** As in "Medikamente um 8", "Friseur halb 6" and "Miete am 3.". */
const GERMAN_TIME =
  /(?<!\p{L})(?:um (?:halb |(?:drei)?viertel )?\d\d?(?![\p{L}\d%/])|(?:am|bis|ab|zum) \d\d?\.(?!\d\d\d)|(?:1[3-9]|2\d|3[01])\.(?:0?[1-9]|1[0-2])\.(?!\d)|(?:bis|ab|von) \d\d?:\d\d|am wochenende|(?:halb|viertel(?: vor| nach)?) (?:\d|eins|zwei|drei|vier|funf|sechs|sieben|acht|neun|zehn|elf|zwolf)(?!\p{L})|\d ?uhr)/iu;

export interface OtherLanguage {
  readonly language: string;
  /** Whether the text seems to name a day, rather than only a time. */
  readonly namesDay: boolean;
}

/** Returns the other languages in which a text, without accents, seems to name a day or time. */
export function findOtherLanguages(text: string, language: string): OtherLanguage[] {
  return getPatterns()
    .filter((other) => other.language !== language)
    .map(({ language, day, shortDay }) => ({
      language,
      namesDay: day.test(text) || shortDay.test(text) || (language === 'de' && GERMAN_DAY.test(text)),
    }))
    .filter(({ language, namesDay }) => namesDay || (language === 'de' && GERMAN_TIME.test(text)));
}
