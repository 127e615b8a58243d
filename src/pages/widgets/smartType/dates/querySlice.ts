import { escapeRegExp, minBy } from 'es-toolkit';
import type { DateDetection } from './witQuery';

type Slice = Pick<DateDetection, 'querySlice' | 'startIndex'>;

/** Anywhere but between two letters or digits. Scripts without capitals may have no spaces either, so they don't count. */
const WORD_EDGE = String.raw`(?!(?<=[\p{LC}\p{N}])[\p{LC}\p{N}])`;

/** Where the detected words stand now, nearest to where they were found. The start of a longer word isn't them. */
export function findQuerySlice(text: string, { querySlice, startIndex }: Slice): number | null {
  if (!querySlice) return null;
  const matches = text.matchAll(new RegExp(WORD_EDGE + escapeRegExp(querySlice) + WORD_EDGE, 'gu'));
  return minBy([...matches], ({ index }) => Math.abs(index - startIndex))?.index ?? null;
}

/** The text without the detected words and the gap that they leave. */
export function removeQuerySlice(text: string, slice: Slice | null): string {
  const index = slice && findQuerySlice(text, slice);
  if (!slice || index === null) return text.trim();
  const before = text.slice(0, index);
  const after = text.slice(index + slice.querySlice.length);
  return ((/^[\s.,;!?]/.test(after) ? before.trimEnd() : before) + after).trim();
}
