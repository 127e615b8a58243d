import { memoize } from 'es-toolkit';
import type { TimeOfDay } from './clockPhrases';
import type { DateContext, Day } from './days';
import { createClockPhrases } from './foreignClockPhrases';
import { createDayPhrases } from './foreignDayPhrases';
import type { PhraseRule } from './PhraseRule';
import { VOCABULARIES } from './vocabularies/VOCABULARIES';

export interface Phrases {
  readonly days: readonly PhraseRule<DateContext, Day>[];
  readonly clocks: readonly PhraseRule<unknown, TimeOfDay>[];
  /** Whether a phrase can start and end within a run of letters. */
  readonly isUnspaced: boolean;
}

/**
 * Returns the phrases of a language other than English, or null if it has no vocabulary. They are created on first use,
 * so that they don't delay the service's start.
 */
export const getForeignPhrases = memoize((language: string): Phrases | null => {
  const vocabulary = Object.hasOwn(VOCABULARIES, language) && VOCABULARIES[language];
  return vocabulary
    ? {
        days: createDayPhrases(vocabulary),
        clocks: createClockPhrases(vocabulary),
        isUnspaced: vocabulary.isUnspaced ?? false,
      }
    : null;
});
