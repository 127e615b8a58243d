import { useState } from 'react';
import { usePendingWrite } from '../hooks/usePendingWrite';

/** Milliseconds between the last edit and the commit. */
export const DEFER_COMMIT_DEBOUNCE = 1000;

interface Options {
  storedValue: string;
  onCommit: (value: string) => void;
  isValid: (value: string) => boolean;
  /** Shows `storedValue` whenever the user is not editing. Otherwise later changes to it are ignored. */
  followsStore?: boolean;
}

/**
 * Holds a field's text and commits it after a pause in typing, on `flush`, on unmount and on page unload.
 * This is the default for fields that edit a record.
 */
export function useDeferUpdate({ storedValue, onCommit, isValid, followsStore = false }: Options) {
  const [ownValue, setOwnValue] = useState(followsStore ? null : storedValue);
  const pending = usePendingWrite();
  const value = ownValue ?? storedValue;
  return {
    value,
    setValue(next: string): void {
      setOwnValue(next);
      if (isValid(next)) pending.schedule(() => onCommit(next), DEFER_COMMIT_DEBOUNCE);
      else pending.cancel();
    },
    /** Call on blur. Commits the pending text; invalid text is replaced with the stored value. */
    flush(): void {
      pending.flush();
      if (followsStore) setOwnValue(null);
      else if (!isValid(value)) setOwnValue(storedValue);
    },
  };
}
