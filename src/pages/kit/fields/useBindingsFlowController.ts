import { useCallback, useState } from 'react';

export interface BindingsFlow<Value> {
  value: Value;
  /** Keeps what is being edited apart from the bound value. */
  lock: () => void;
  /** Follows the bound value again. */
  release: () => void;
  /** Replaces the kept value; does nothing while released. */
  update: (value: Value) => void;
}

/** Lets a field show what the user edits while the bound value changes underneath. */
export function useBindingsFlowController<Value>(boundValue: Value): BindingsFlow<Value> {
  const [kept, setKept] = useState<{ value: Value } | null>(null);
  return {
    value: kept ? kept.value : boundValue,
    lock: useCallback(() => setKept((current) => current ?? { value: boundValue }), [boundValue]),
    release: useCallback(() => setKept(null), []),
    update: useCallback((value: Value) => setKept((current) => current && { value }), []),
  };
}
