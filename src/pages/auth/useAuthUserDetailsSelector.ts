import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import { usePickedUserFields } from './usePickedUserFields';

/** Some fields of the signed-in user; the same object until one of them changes, null while nobody is signed in. */
export function useAuthUserDetailsSelector<Name extends keyof UserDetailsRecord>(
  names: readonly Name[],
): Pick<UserDetailsRecord, Name> | null {
  return usePickedUserFields((details) => details, names);
}
