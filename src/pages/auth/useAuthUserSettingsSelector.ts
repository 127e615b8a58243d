import type { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { usePickedUserFields } from './usePickedUserFields';

/**
 * Returns the named settings as stored, without defaults. Prefer the hooks in `userSettingsKeys.ts`; use this
 * one to tell an unset setting from its default, or from within `auth`.
 */
export function useAuthUserSettingsSelector<Name extends keyof UserSettingsRecord>(
  names: readonly Name[],
): Partial<Pick<UserSettingsRecord, Name>> | null {
  return usePickedUserFields((details) => details.webConfig as Partial<UserSettingsRecord> | null, names);
}
