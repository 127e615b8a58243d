/*
 * Tests a text against one English pattern and one pattern per vocabulary, and a single match
 * anywhere is enough. The vocabularies' word lists become regular expression sources on the first
 * call, and later calls reuse the compiled patterns.
 */
import { memoize } from 'es-toolkit';
import { OTHER_DAY } from './dayPhrases';
import { PHRASE_END, phrasePattern } from './PhraseRule';
import { anyOf, toItems } from './phraseLists';
import type { Vocabulary } from './Vocabulary';
import { VOCABULARIES } from './vocabularies/VOCABULARIES';

const ENGLISH_DAYS = '(?:mon|tues|wednes|thurs|fri|satur|sun)day';
const ENGLISH_WEEKDAY = `(?:${ENGLISH_DAYS}|mon|tues?|weds?|thu(?:rs?)?|fri|sat|sun)`;
const ENGLISH_UNITS =
  '(?:minute|hour|day|(?:week|work)day|week|weekend|month|year|morning|afternoon|evening|night)';
const ENGLISH = [
  String.raw`(?:every|each) (?:(?:other|single|first|second|third|last|two|three|four|five|six|\d+(?:st|nd|rd|th)?) )?(?:${ENGLISH_UNITS}s?|${ENGLISH_WEEKDAY})`,
  String.raw`every \d+(?:st|nd|rd|th)`,
  // Unlike in "Mondays agenda due Friday".
  `(?<!${OTHER_DAY}.*|(?<!\\p{L})(?:re|about) )${ENGLISH_DAYS}s(?!.*${OTHER_DAY})|(?:on )?weekdays`,
  `${ENGLISH_WEEKDAY} (?:mornings|afternoons|evenings|nights)`,
  `alternate ${ENGLISH_WEEKDAY}s?`,
  `(?:once|twice|times) (?:a|per|every) ${ENGLISH_UNITS}`,
  // "Daily" can also describe the task, as in "Daily meeting tomorrow".
  '(?:daily|weekly|monthly|yearly)(?= (?:at|on|by) | *$)',
].join('|');

/**
 * Keeps "weekly" from matching inside "biweekly", while an opening bracket or a comma may precede
 * a phrase.
 */
const WORD_START = String.raw`(?<=^|[\s([,;])`;

function createSource(vocabulary: Vocabulary): string {
  const { every, other, everyUnits, repeated, numbers, weekdays, units, isUnspaced } = vocabulary;
  const space = isUnspaced ? ' ?' : ' ';
  const count = String.raw`(?:(?:\d+\.?|${anyOf(other)}|${anyOf(numbers)})${space})?`;
  const days = anyOf(weekdays, vocabulary.ambiguousWeekdays, vocabulary.shortWeekdays);
  // Joined with ", " again because anyOf splits its lists there. The first unit is left out, so it
  // counts only if everyUnits has it.
  const unit = anyOf(days, everyUnits, toItems(units).slice(1).join(', '));
  // A number without a unit needs a day mark, as in "1er" or "1日". An empty list becomes a pattern
  // that never matches, so it adds nothing.
  const phrase = String.raw`${anyOf(every)}${space}(?:${count}${unit}|\d+(?:\.|er|º|日|일|[号號]))|${anyOf(repeated)}`;
  // Without spaces between words, a phrase can start and end in the middle of the text.
  return isUnspaced
    ? `(?:${phrase})`
    : `${WORD_START}(?:${phrase})(?:${anyOf(vocabulary.after)})?${PHRASE_END}`;
}

const getPatterns = memoize(() => [
  phrasePattern(`${WORD_START}(?:${ENGLISH})${PHRASE_END}`, 'iu'),
  ...Object.values(VOCABULARIES).map((vocabulary) =>
    phrasePattern(createSource(vocabulary as Vocabulary), 'iu'),
  ),
]);

/**
 * Whether a text, without accents, says that something repeats. The guessed language doesn't matter, because
 * English phrases find times such as "18:30" in every language.
 */
export function isRepetition(text: string): boolean {
  // The flags lack "g" and "y", so the shared patterns keep no position between calls.
  return getPatterns().some((pattern) => pattern.test(text));
}
