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

/** Returns the text without the detected words and the extra white space that they would leave. */
export function removeQuerySlice(text: string, slice: Slice | null): string {
  const index = slice && findQuerySlice(text, slice);
  if (!slice || index === null) return text.trim();
  const before = text.slice(0, index);
  const after = text.slice(index + slice.querySlice.length);
  return ((/^[\s.,;!?]/.test(after) ? before.trimEnd() : before) + after).trim();
}
