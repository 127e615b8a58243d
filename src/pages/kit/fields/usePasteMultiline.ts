import { useCallback, useMemo, useState } from 'react';

const NO_LINES: readonly string[] = [];

/**
 * Supports creating one task per pasted line. Call `start` on paste; the hook then returns the non-empty
 * lines of `text` until `stop` is called or no lines remain.
 */
export function usePasteMultiline(
  text: string,
): [lines: readonly string[], start: () => void, stop: () => void] {
  const [startText, setStartText] = useState<string | null>(null);
  const isActive = startText !== null;
  const lines = useMemo(() => {
    if (!isActive) return NO_LINES;
    return text
      .split(/[\r\n]+/)
      .map((line) => line.trim())
      .filter(Boolean);
  }, [isActive, text]);
  // The text changes only after `start` is called, so don't stop while it is still the initial text.
  if (isActive && lines.length === 0 && text !== startText) setStartText(null);

  return [lines, useCallback(() => setStartText(text), [text]), useCallback(() => setStartText(null), [])];
}
