import { NON_ASCII, normalizeText } from '../../kit/utils/normalizeText';

export const MAX_COMBINED_DIGITS = 15;
export const MIN_DIGIT_GRAM = 3;
/** In code points. */
export const MIN_FULL_TOKEN_LENGTH = 2;

const CJK = '\\p{Script=Han}\\p{Script=Hiragana}\\p{Script=Katakana}\\p{Script=Hangul}ー';
const CJK_CHARACTER = new RegExp(`[${CJK}]`, 'u');
const CJK_BOUNDARY = new RegExp(`(?<=[${CJK}])(?=[^${CJK}\\s])|(?<=[^${CJK}\\s])(?=[${CJK}])`, 'gu');
/** Most words are plain, and skipping the other rules for them speeds up indexing. */
const PLAIN_WORD = /^[a-z]+$/;
const DIGITS_ONLY = /^\d+$/;
/** For example a phone number or a date. */
const HYPHENATED_DIGITS = /^\d+(?:-\d+)+$/;
/** The numbers after a hyphen that are too short to be the ending of a longer one. */
const SHORT_LATER_NUMBER = /(?<=\d-)\d{1,2}(?!\d)/g;
/** Hyphens and underscores separate words too, so that each half can be found. */
const WORD_PARTS = /[\d\p{L}]+/gu;
/** Often left out, as in "oconnor". */
export const APOSTROPHES = "['’]";
// Without the first condition, a long text without spaces would be searched again from each of its letters.
const WITH_APOSTROPHE = new RegExp(`(?<!\\p{L})\\p{L}+(?:${APOSTROPHES}\\p{L}+)+`, 'gu');
const APOSTROPHE = new RegExp(APOSTROPHES, 'g');

export const hasCJK = (word: string): boolean => CJK_CHARACTER.test(word);
export const codePointLength = (word: string): number => [...word].length;

/** Normalises the text and separates Chinese, Japanese and Korean words from the characters beside them. */
export function prepareQuery(query: string): string {
  const text = normalizeText(query);
  return NON_ASCII.test(text) ? text.replace(CJK_BOUNDARY, ' ') : text;
}

/** Returns the endings of a number. Terms match by prefix, so any part of the number can be found. */
export function numericGrams(digits: string, minLength: number): string[] {
  const count = Math.max(1, digits.length - minLength + 1);
  return Array.from({ length: count }, (_, start) => digits.slice(start, start + MAX_COMBINED_DIGITS));
}

/** Returns each character together with the next one. The last stands alone, so that it can be found too. */
export function bigrams(word: string): string[] {
  return [...word].map((character, index, characters) => character + (characters[index + 1] ?? ''));
}

/** Splits a document into terms, which may repeat. A query needs fewer of them, or it would miss other spellings. */
export function tokenizeDocument(text: string): string[] {
  const joined = (text.match(WITH_APOSTROPHE) ?? []).map((word) =>
    normalizeText(word.replace(APOSTROPHE, '')),
  );
  return [...tokenizer(text), ...joined, ...(text.match(SHORT_LATER_NUMBER) ?? [])];
}

/** Splits a document or a query into terms, which may repeat. */
export function tokenizer(text: string | null | undefined): string[] {
  const terms: string[] = [];
  const add = (found: readonly string[]) => {
    for (const term of found) terms.push(term);
  };
  for (const word of splitWords(prepareQuery(text ?? ''), MAX_COMBINED_DIGITS)) {
    if (PLAIN_WORD.test(word)) {
      terms.push(word);
      continue;
    }
    for (const digits of word.match(/\d+/g) ?? []) add(numericGrams(digits, MIN_DIGIT_GRAM));
    if (DIGITS_ONLY.test(word)) continue;
    if (hasCJK(word)) {
      add(bigrams(word));
      if (codePointLength(word) >= MIN_FULL_TOKEN_LENGTH) terms.push(word);
    } else {
      add(word.match(WORD_PARTS) ?? [word]);
    }
  }
  return terms;
}

/** Returns the query's distinct whole words. */
export function extractFullTokensFromPreparedQuery(query: string): string[] {
  const tokens = splitWords(query, Number.POSITIVE_INFINITY).flatMap((word) => {
    if (hasCJK(word)) return codePointLength(word) >= MIN_FULL_TOKEN_LENGTH ? [word] : [];
    return word.match(WORD_PARTS) ?? [];
  });
  return [...new Set(tokens)];
}

/** Strips the punctuation around words, and joins groups of digits as in "555 0142" and "555-0142". */
function splitWords(text: string, maxDigits: number): string[] {
  const words: string[] = [];
  for (const piece of text.match(/\S+/g) ?? []) {
    const word = PLAIN_WORD.test(piece) ? piece : stripWord(piece);
    const previous = words.at(-1) ?? '';
    if (DIGITS_ONLY.test(word) && DIGITS_ONLY.test(previous) && previous.length + word.length <= maxDigits) {
      words[words.length - 1] = previous + word;
    } else {
      words.push(word);
    }
  }
  return words;
}

function stripWord(piece: string): string {
  const word = piece.match(/[^\p{P}\p{S}](?:.*[^\p{P}\p{S}])?/u)?.[0] ?? piece;
  return HYPHENATED_DIGITS.test(word) ? word.replaceAll('-', '') : word;
}
