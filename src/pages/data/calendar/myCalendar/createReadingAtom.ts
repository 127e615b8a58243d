import { type Atom, atom, type Getter } from 'jotai';
import { unwrap } from 'jotai/utils';

/** The state of a request whose result stays in use while it is read again. */
export interface Reading<Value> {
  /** The last result, or null before the first. */
  readonly value: Value | null;
  /** When `value` was requested, in epoch milliseconds, or 0 before the first result. */
  readonly requestedAt: number;
  readonly isLoading: boolean;
  /** The error of the last request, or null if it succeeded. */
  readonly error: unknown;
}

/** Creates an atom that never suspends or throws. `read` runs again when an atom that it reads changes. */
export function createReadingAtom<Value>(
  read: (get: Getter, signal: AbortSignal) => Promise<Value>,
): Atom<Reading<Value>> {
  let last: Pick<Reading<Value>, 'value' | 'requestedAt'> = { value: null, requestedAt: 0 };
  const requestAtom = atom(async (get, { signal }): Promise<Reading<Value>> => {
    const requestedAt = Date.now();
    try {
      const result = { value: await read(get, signal), requestedAt };
      if (!signal.aborted) last = result;
      return { ...result, isLoading: false, error: null };
    } catch (error) {
      return { ...last, isLoading: false, error };
    }
  });
  return unwrap(requestAtom, (previous) => ({
    value: previous?.value ?? null,
    requestedAt: previous?.requestedAt ?? 0,
    isLoading: true,
    error: previous?.error ?? null,
  }));
}
