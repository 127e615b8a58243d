import { useCallback, useMemo, useState } from 'react';
import { removeListMarkers } from '../../../base/removeListMarkers';

const NO_LINES: readonly string[] = [];

/** Returns whether a text has at least two lines that are not blank. */
export function hasSeveralLines(text: string): boolean {
  return /[\r\n]/.test(text.trim());
}

/** Returns the texts of the lines that aren't blank, without bullets or numbers. */
export function splitLines(text: string): string[] {
  return removeListMarkers(text.split(/[\r\n]+/)).filter(Boolean);
}

/**
 * Supports creating one task per pasted line. Call `start` on paste; the hook then returns
 * `splitLines` of `text` until `stop` is called or no lines remain.
 */
export function usePasteMultiline(
  text: string,
): [lines: readonly string[], start: () => void, stop: () => void] {
  const [startText, setStartText] = useState<string | null>(null);
  const isActive = startText !== null;
  const lines = useMemo(() => {
    if (!isActive) return NO_LINES;
    return splitLines(text);
  }, [isActive, text]);
  // The text changes only after `start` is called, so don't stop while it is still the initial text.
  if (isActive && lines.length === 0 && text !== startText) setStartText(null);

  return [lines, useCallback(() => setStartText(text), [text]), useCallback(() => setStartText(null), [])];
}
