import { useState } from 'react';
import { usePendingWrite } from '../hooks/usePendingWrite';

/** Milliseconds without a key after which what was typed is written. */
export const DEFER_COMMIT_DEBOUNCE = 1000;

interface Options {
  storedValue: string;
  onCommit: (value: string) => void;
  isValid: (value: string) => boolean;
  /** Shows the stored text whenever nobody is typing. Without it, the field keeps the text it started with. */
  followsStore?: boolean;
}

/** The text of a field that is written after a pause, on `flush`, and when the field goes. */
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
    /** For when the field is left. A text that can't be written gives way to the stored one. */
    flush(): void {
      pending.flush();
      if (followsStore) setOwnValue(null);
      else if (!isValid(value)) setOwnValue(storedValue);
    },
  };
}
