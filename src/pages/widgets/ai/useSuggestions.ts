import { useEffect, useRef, useState } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { captureException } from '../../../model/utils/captureException';
import type { AiSuggestions } from '../../data/ai/aiRequests';
import { messageFromError } from '../../data/ai/messageFromError';
import { useStableCallback } from '../../kit/hooks/useStableCallback';

interface SuggestionsOptions {
  /** Requests suggestions. `rejected` holds those that the user has seen and didn't take. */
  load: (rejected: readonly string[], signal: AbortSignal) => Promise<AiSuggestions>;
  onAdd: (items: readonly string[]) => void;
  /** Called when the user has taken the last suggestion. */
  close: () => void;
}

export interface Suggestions {
  /** Those that the user has not taken yet. */
  readonly suggestions: readonly string[];
  readonly isSample: boolean;
  readonly loading: boolean;
  readonly error: MessageId | null;
  readonly addSuggestions: (items: readonly string[]) => void;
  readonly tryAgain: () => void;
}

const LOADING = { suggestions: [], isSample: false, loading: true, error: null };

/** Requests suggestions on mount. Unmounting aborts the request. */
export function useSuggestions({ load, onAdd, close }: SuggestionsOptions): Suggestions {
  const [state, setState] = useState<Omit<Suggestions, 'addSuggestions' | 'tryAgain'>>(LOADING);
  const request = useRef<AbortController>(null);
  const rejected = useRef<readonly string[]>([]);

  const loadNew = async (seen: readonly string[], signal: AbortSignal) => {
    const result = await load(seen, signal);
    if (result.suggestions.length > 0 || seen.length === 0) return { ...result, seen };
    // Everything has been suggested, so the next round starts over.
    return { ...(await load([], signal)), seen: [] };
  };
  const tryAgain = useStableCallback(async () => {
    request.current?.abort();
    const controller = new AbortController();
    request.current = controller;
    const { signal } = controller;
    // If there are no new suggestions, the user can still take the previous ones.
    const fail = (error: unknown) => setState({ ...state, loading: false, error: messageFromError(error) });
    setState(LOADING);
    try {
      const {
        suggestions,
        isSample = false,
        seen,
      } = await loadNew([...rejected.current, ...state.suggestions], signal);
      if (signal.aborted) return;
      if (suggestions.length === 0) return fail(null);
      rejected.current = seen;
      setState({ suggestions: [...new Set(suggestions)], isSample, loading: false, error: null });
    } catch (error) {
      if (signal.aborted) return;
      captureException(error);
      fail(error);
    }
  });
  useEffect(() => {
    void tryAgain();
    return () => request.current?.abort();
  }, [tryAgain]);

  const addSuggestions = (items: readonly string[]) => {
    const suggestions = state.suggestions.filter((item) => !items.includes(item));
    // The second half of a double click finds its suggestion already taken.
    if (suggestions.length === state.suggestions.length) return;
    setState({ ...state, suggestions });
    onAdd(items);
    if (suggestions.length === 0) close();
  };
  return { ...state, addSuggestions, tryAgain };
}
