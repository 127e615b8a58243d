import { atom, useAtomValue } from 'jotai';
import { useState } from 'react';

const unsavedAtom = atom(() => new Map<string, unknown>());

/**
 * Returns what was typed into a field but can't be saved, such as half an address, and a function that keeps it. It is
 * still there when the user opens the card again. Null stands for nothing. `key` must not change.
 */
export function useUnsaved<Value>(
  key: string | undefined,
): readonly [Value | null, (value: Value | null) => void] {
  const kept = useAtomValue(unsavedAtom);
  const [unsaved, setUnsaved] = useState(() => ((key && kept.get(key)) || null) as Value | null);
  const keep = (value: Value | null) => {
    setUnsaved(value);
    if (!key) return;
    if (value === null) kept.delete(key);
    else kept.set(key, value);
  };
  return [unsaved, keep];
}
