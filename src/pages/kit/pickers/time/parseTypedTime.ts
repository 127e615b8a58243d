// biome-ignore lint/style/noRestrictedImports: parses times
import moment from 'moment';
import { toLatinDigits } from '../../../../base/toLatinDigits';

/** Formats accepted for typed input, in addition to the display format. */
const PATTERNS = ['h:mm A', 'h A', 'A h:mm', 'A h', 'H:mm', 'H'];
/** Three or four digits without a separator. Moment would read "215" as 21:5. */
const JOINED_TIME = /(?<!\d)(\d{1,2})(\d{2})(?!\d)/;

/** "1.5" may be meant as an hour and a half, and "-3" is no time of day. */
const AMBIGUOUS_TIME = /^[-+\u2212]|\d\D+\d(?!\d)/;
/** What may stand beside a time. Other words can change it, as in "in 5 minutes", "half 8" or "7 in the evening". */
const HOUR_WORDS = /^(?:h|hrs?|uhr|u|uur|kl|klo|oclock|ч|[時时点點시]?[分분]?)$/iu;

const NAMED_TIMES: Readonly<Record<string, string>> = {
  noon: '12:00 PM',
  midday: '12:00 PM',
  midnight: '12:00 AM',
};

/** Parses a typed time leniently, for example "9pm", "730pm" or "19:30". Returns null if it is invalid. */
export function parseTypedTime(text: string, displayPattern: string, locale: string): moment.Moment | null {
  const typedText = text.trim();
  const separated = toLatinDigits(NAMED_TIMES[typedText.toLowerCase()] ?? typedText).replace(
    JOINED_TIME,
    '$1:$2',
  );
  if (AMBIGUOUS_TIME.test(separated)) return null;
  let best: moment.Moment | null = null;
  let fewestLetters = Number.POSITIVE_INFINITY;
  // Many people type "pm" although their language has another word for it.
  for (const language of [locale, 'en']) {
    for (const pattern of [displayPattern, ...PATTERNS]) {
      // In local time, an hour that the clocks skip today would be read as the next one, also for another day.
      const typed = moment.utc(separated, pattern, language);
      const { unusedInput, unusedTokens } = typed.parsingFlags();
      const rest = unusedInput.join('');
      if (!typed.isValid() || unusedTokens.length > 0 || /\d/.test(rest)) continue;
      // A pattern that skips "pm" would read "7:30 pm" as a time in the morning.
      const letters = rest.replace(/\P{L}/gu, '');
      if (letters.length >= fewestLetters || !HOUR_WORDS.test(letters)) continue;
      best = typed;
      fewestLetters = letters.length;
    }
  }
  return best;
}

/**
 * Returns the hours that a typed time can mean, the most likely first. On a 12-hour clock, "5" without "am" or "pm" is
 * probably during waking hours, as it is in the titles of tasks, while "8" may be in the morning or in the evening.
 */
export function getPossibleHours(typed: moment.Moment, displayPattern: string): readonly number[] {
  const hour = typed.hour();
  const isClock12 = displayPattern.replace(/\[.*?\]/g, '').includes('h');
  const { format, input } = typed.creationData();
  const isExact = !String(format).includes('H') || /^\D*0/.test(String(input)) || hour > 12;
  if (!isClock12 || isExact) return [hour];
  return hour < 7 ? [hour + 12, hour] : [hour, hour + 12];
}
