import { useCallback, useState } from 'react';

export interface BindingsFlow<Value> {
  value: Value;
  /** Switches to a local copy of the value and ignores changes to the bound value. */
  lock: () => void;
  /** Discards the local copy and follows the bound value again. */
  release: () => void;
  /** Replaces the local copy. Does nothing unless `lock` was called. */
  update: (value: Value) => void;
}

/**
 * Keeps changes to the bound value from overwriting a field while the user edits it. This hook saves nothing;
 * for a field that saves to the store, use `useDeferUpdate`.
 */
export function useBindingsFlowController<Value>(boundValue: Value): BindingsFlow<Value> {
  const [draft, setDraft] = useState<{ value: Value } | null>(null);
  return {
    value: draft ? draft.value : boundValue,
    lock: useCallback(() => setDraft((current) => current ?? { value: boundValue }), [boundValue]),
    release: useCallback(() => setDraft(null), []),
    update: useCallback((value: Value) => setDraft((current) => current && { value }), []),
  };
}
