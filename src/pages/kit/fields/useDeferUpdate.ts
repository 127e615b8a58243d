import { useRef, useState } from 'react';
import { usePendingWrite } from '../hooks/usePendingWrite';
import { useStableCallback } from '../hooks/useStableCallback';

/** Milliseconds between the last edit and the commit. */
export const DEFER_COMMIT_DEBOUNCE = 1000;

export interface DeferredText {
  storedValue: string;
  /** When the service stored `storedValue`. */
  updateTime: number | null | undefined;
  isValid: (value: string) => boolean;
  /**
   * If another text was stored while the user typed, `outdatedTime` is the update time of the text that the user
   * started from.
   */
  onCommit: (value: string, outdatedTime?: number) => void;
}

/**
 * Holds a field's text and commits it after a pause in typing, on `flush`, on unmount and on page unload.
 * Unless there is uncommitted text, the field follows `storedValue`, even while it is focused: a stale text
 * would overwrite another device's with the next key. This is the default for fields that edit a record.
 */
export function useDeferUpdate({ storedValue, updateTime, onCommit, isValid }: DeferredText) {
  const [draft, setDraft] = useState<{ text: string; isCommitted: boolean } | null>(null);
  const [lastStoredValue, setLastStoredValue] = useState(storedValue);
  /** What was stored at the first key since the last commit. */
  const original = useRef<{ text: string; updateTime: number }>(null);
  const pending = usePendingWrite();
  const commit = useStableCallback((text: string) => {
    const isOutdated = original.current !== null && original.current.text !== storedValue;
    onCommit(text, isOutdated ? original.current?.updateTime : undefined);
    original.current = null;
  });
  if (storedValue !== lastStoredValue) {
    setLastStoredValue(storedValue);
    // If the commit has only trimmed the text, the space that the user has just typed must stay.
    if (draft?.isCommitted && storedValue !== draft.text.trim()) setDraft(null);
  }
  return {
    value: draft?.text ?? storedValue,
    setValue(text: string): void {
      original.current ??= { text: storedValue, updateTime: updateTime ?? 0 };
      setDraft({ text, isCommitted: false });
      pending.cancel();
      if (!isValid(text)) return;
      pending.schedule(() => {
        setDraft({ text, isCommitted: true });
        commit(text);
      }, DEFER_COMMIT_DEBOUNCE);
    },
    /** Call on blur. Commits the pending text; invalid text is replaced with the stored value. */
    flush(): void {
      pending.flush();
      original.current = null;
      setDraft(null);
    },
  };
}
