import { detectAll } from 'tinyld';

/** How likely the user's own language must be, compared with the most likely one, to be preferred. */
const MIN_RATIO = 0.1;

/**
 * Returns a language code, or "" if the language can't be detected. Related languages are hard to tell apart in a short
 * title, so the language of the application wins if it is at all likely.
 */
export function guessLanguage(text: string, ownLocale: string): string {
  const [ownLanguage] = ownLocale.split('-');
  const guesses = detectAll(text);
  const [best] = guesses;
  if (!best) return '';
  const own = guesses.find(({ lang }) => lang === ownLanguage);
  return own && own.accuracy >= best.accuracy * MIN_RATIO ? own.lang : best.lang;
}
