import { useCallback, useMemo, useState } from 'react';

const NO_LINES: readonly string[] = [];

/**
 * Offers to turn pasted lines into one task each: after `start`, called on paste, the lines of the field's
 * text follow until `stop`, or until none is left.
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
  // What is pasted arrives after `start`: until then an empty field is no reason to stop.
  if (isActive && lines.length === 0 && text !== startText) setStartText(null);

  return [lines, useCallback(() => setStartText(text), [text]), useCallback(() => setStartText(null), [])];
}
