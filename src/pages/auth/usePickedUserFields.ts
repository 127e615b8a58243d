import { pick } from 'es-toolkit';
import { useRef } from 'react';
import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import { useAuthSnapshot } from './useAuthSnapshot';

const EVENTS = ['loggedIn', 'loggedOut', 'userDetailsUpdate'] as const;

/**
 * Picks fields from the signed-in user's details or from an object nested in them. The result keeps its
 * identity until one of those fields changes.
 */
export function usePickedUserFields<Source extends object, Name extends keyof Source>(
  getSource: (details: UserDetailsRecord) => Source | null | undefined,
  names: readonly Name[],
): Pick<Source, Name> | null {
  const last = useRef<Pick<Source, Name> | null>(null);
  return useAuthSnapshot(EVENTS, (auth) => {
    const details = auth.getUserDetails();
    const source = details && getSource(details);
    const { current } = last;
    if (!source) last.current = null;
    else if (!current || names.some((name) => source[name] !== current[name])) {
      last.current = pick(source, [...names]);
    }
    return last.current;
  });
}
