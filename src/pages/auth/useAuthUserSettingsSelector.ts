import type { UserSettingsRecord } from '../../model/records/UserSettingsRecord';
import { usePickedUserFields } from './usePickedUserFields';

/** Some of the user's settings as they are stored: what was never set is absent. */
export function useAuthUserSettingsSelector<Name extends keyof UserSettingsRecord>(
  names: readonly Name[],
): Partial<Pick<UserSettingsRecord, Name>> | null {
  return usePickedUserFields((details) => details.webConfig as Partial<UserSettingsRecord> | null, names);
}
