import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import { usePickedUserFields } from './usePickedUserFields';

/**
 * Returns the named fields of the signed-in user, or null when signed out. The object keeps its identity
 * until one of those fields changes.
 */
export function useAuthUserDetailsSelector<Name extends keyof UserDetailsRecord>(
  names: readonly Name[],
): Pick<UserDetailsRecord, Name> | null {
  return usePickedUserFields((details) => details, names);
}
