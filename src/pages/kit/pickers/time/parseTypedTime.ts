// biome-ignore lint/style/noRestrictedImports: parses times
import moment from 'moment';

/** Formats accepted for typed input, in addition to the display format. */
const PATTERNS = ['h:mm A', 'h A', 'A h:mm', 'A h', 'H:mm', 'H'];
/** Three or four digits without a separator. Moment would read "215" as 21:5. */
const JOINED_TIME = /(?<!\p{Nd})(\p{Nd}{1,2})(\p{Nd}{2})(?!\p{Nd})/u;

/** Parses a typed time leniently, for example "9pm", "730pm" or "19:30". Returns null if it is invalid. */
export function parseTypedTime(text: string, displayPattern: string, locale: string): moment.Moment | null {
  const separated = text.trim().replace(JOINED_TIME, '$1:$2');
  let best: moment.Moment | null = null;
  let fewestLetters = Number.POSITIVE_INFINITY;
  // Many people type "pm" although their language has another word for it.
  for (const language of [locale, 'en']) {
    for (const pattern of [displayPattern, ...PATTERNS]) {
      const typed = moment(separated, pattern, language);
      const { unusedInput, unusedTokens } = typed.parsingFlags();
      const rest = unusedInput.join('');
      if (!typed.isValid() || unusedTokens.length > 0 || /\d/.test(rest)) continue;
      // A pattern that skips "pm" would read "7:30 pm" as a time in the morning.
      const letterCount = rest.match(/\p{L}/gu)?.length ?? 0;
      if (letterCount >= fewestLetters) continue;
      best = typed;
      fewestLetters = letterCount;
    }
  }
  return best;
}
