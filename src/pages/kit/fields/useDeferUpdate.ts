import { useState } from 'react';
import { usePendingWrite } from '../hooks/usePendingWrite';

/** Milliseconds between the last edit and the commit. */
export const DEFER_COMMIT_DEBOUNCE = 1000;

interface Options {
  storedValue: string;
  onCommit: (value: string) => void;
  isValid: (value: string) => boolean;
}

/**
 * Holds a field's text and commits it after a pause in typing, on `flush`, on unmount and on page unload.
 * Unless there is uncommitted text, the field follows `storedValue`, even while it is focused: a stale text
 * would overwrite another device's with the next key. This is the default for fields that edit a record.
 */
export function useDeferUpdate({ storedValue, onCommit, isValid }: Options) {
  const [draft, setDraft] = useState<{ text: string; isCommitted: boolean } | null>(null);
  const [lastStoredValue, setLastStoredValue] = useState(storedValue);
  const pending = usePendingWrite();
  if (storedValue !== lastStoredValue) {
    setLastStoredValue(storedValue);
    // If the commit has only trimmed the text, the space that the user has just typed must stay.
    if (draft?.isCommitted && storedValue !== draft.text.trim()) setDraft(null);
  }
  return {
    value: draft?.text ?? storedValue,
    setValue(text: string): void {
      setDraft({ text, isCommitted: false });
      pending.cancel();
      if (!isValid(text)) return;
      pending.schedule(() => {
        setDraft({ text, isCommitted: true });
        onCommit(text);
      }, DEFER_COMMIT_DEBOUNCE);
    },
    /** Call on blur. Commits the pending text; invalid text is replaced with the stored value. */
    flush(): void {
      pending.flush();
      setDraft(null);
    },
  };
}
