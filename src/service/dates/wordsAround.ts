import { phrasePattern } from './PhraseRule';

export const WEEKDAY =
  /(?:(?:mon|tues|wednes|thurs|fri|satur|sun)day|(?:mon|diens|donners|frei|sams|sonn)tag|mittwoch|domingo)(?!\p{L})/iuy;
/** Any other word after "for" and a day or time is what they describe, as in "Prepare for 9am meeting". */
export const OTHER_WORD = phrasePattern(
  String.raw` (?!(?:at|on|in|to|with|without|w|for|and|or|about|from|by|re|near|if|when|before|after|until|till|via|then|so|please|pls|instead|again|the|this|next)(?!\p{L}))\p{L}`,
  'iuy',
);

export function matchesAt(pattern: RegExp, text: string, index: number): boolean {
  pattern.lastIndex = index;
  return pattern.test(text);
}
