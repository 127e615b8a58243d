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

/**
 * Returns the text without the detected words, and without the space and punctuation that only connected them. The words
 * of an interval stay, because the reminder only keeps its start: "Rehearsal 18:00 - 20:00" would lose its end.
 */
export function removeQuerySlice(text: string, slice: (Slice & Pick<DateDetection, 'grain'>) | null): string {
  const index = slice?.grain ? findQuerySlice(text, slice) : null;
  if (!slice || index === null) return text.trim();
  let before = text.slice(0, index);
  let after = text.slice(index + slice.querySlice.length);
  if (/[([]\s*$/.test(before) && /^\s*[)\]]/.test(after)) {
    before = before.replace(/[([]\s*$/, '');
    after = after.replace(/^\s*[)\]]/, '');
  }
  // As in "Tomorrow: call Ann".
  if (!before.trim()) return after.replace(/^\s*(?:[,;:]|[-–—](?=\s))/, '').trim();
  // As in "Call Ann, tomorrow." and "Call Ann - tomorrow".
  if (/^\s*(?:$|[.,;!?])/.test(after)) before = before.replace(/(?:[,;:]|\s[-–—])\s*$/, '');
  return ((/^[\s.,;:!?]/.test(after) ? before.trimEnd() : before) + after).trim();
}
