import { type Atom, atom, type Getter } from 'jotai';
import { unwrap } from 'jotai/utils';

/** The state of a request whose result stays in use while it is read again. */
export interface Reading<Value> {
  /** The last result, or null before the first. */
  readonly value: Value | null;
  readonly isLoading: boolean;
  /** The error of the last request, or null if it succeeded. */
  readonly error: unknown;
}

/** Creates an atom that never suspends or throws. `read` runs again when an atom that it reads changes. */
export function createReadingAtom<Value>(
  read: (get: Getter, signal: AbortSignal) => Promise<Value>,
): Atom<Reading<Value>> {
  let last: Value | null = null;
  const requestAtom = atom(async (get, { signal }): Promise<Reading<Value>> => {
    try {
      const value = await read(get, signal);
      if (!signal.aborted) last = value;
      return { value, isLoading: false, error: null };
    } catch (error) {
      return { value: last, isLoading: false, error };
    }
  });
  return unwrap(requestAtom, (previous) => ({
    value: previous?.value ?? null,
    isLoading: true,
    error: previous?.error ?? null,
  }));
}
