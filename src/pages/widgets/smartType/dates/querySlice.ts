import { escapeRegExp, minBy } from 'es-toolkit';
import type { DateDetection } from './witQuery';

type Slice = Pick<DateDetection, 'querySlice' | 'startIndex'>;

/**
 * Matches anywhere except between two cased letters or digits. Letters of caseless scripts are excluded,
 * because those scripts may not separate words with spaces.
 */
const WORD_EDGE = String.raw`(?!(?<=[\p{LC}\p{N}])[\p{LC}\p{N}])`;

/** Returns the index of the detected words' whole-word match that is nearest to their original index. */
export function findQuerySlice(text: string, { querySlice, startIndex }: Slice): number | null {
  if (!querySlice) return null;
  const matches = text.matchAll(new RegExp(WORD_EDGE + escapeRegExp(querySlice) + WORD_EDGE, 'gu'));
  return minBy([...matches], ({ index }) => Math.abs(index - startIndex))?.index ?? null;
}

/** Tells "18:00 - 20:00" and "Mon 7am thru Wed" from intervals without an end, such as "tonight" and "5/8 in the evening". */
const WITH_END =
  /\d\D*[\p{L}–—-]\D*\d|\d.*(?: (?:to|thru|through|until|till?|bis|tot|jusqu['’]\p{L}+|hasta|fino al?) | [-–—] )\p{L}/iu;

/**
 * Returns the text without the detected words, and without the space and punctuation that only connected them. The words
 * of an interval with an end stay, because the reminder only keeps its start.
 */
export function removeQuerySlice(
  text: string,
  date: (Slice & Pick<DateDetection, 'grain' | 'isDayRange'>) | null,
): string {
  const hasEnd = date && (date.isDayRange || (!date.grain && WITH_END.test(date.querySlice)));
  const index = date && !hasEnd ? findQuerySlice(text, date) : null;
  if (!date || index === null) return text.trim();
  let before = text.slice(0, index);
  let after = text.slice(index + date.querySlice.length);
  if (/[([]\s*$/.test(before) && /^\s*[)\]]/.test(after)) {
    before = before.replace(/[([]\s*$/, '');
    after = after.replace(/^\s*[)\]]/, '');
  }
  // As in "Tomorrow: call Ann".
  if (!before.trim()) return after.replace(/^\s*(?:[,;:]|[-–—](?=\s))/, '').trim();
  // As in "Call Ann, tomorrow." and "Call Ann - tomorrow".
  if (/^\s*(?:$|[.,;!?])/.test(after)) before = before.replace(/(?:[,;:]|\s[-–—])\s*$/, '');
  return ((/^[\s.,;:!?)\]]/.test(after) ? before.trimEnd() : before) + after).trim();
}
