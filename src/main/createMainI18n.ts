import { englishLocaleData } from '../i18n/locale/englishLocaleData';
import { VelmoI18n } from '../i18n/VelmoI18n';
import type { UserDetailsRecord } from '../model/records/UserDetailsRecord';

/** The main process writes its texts in English, whatever the language of the pages. */
export function createMainI18n(user: UserDetailsRecord | null): VelmoI18n {
  return new VelmoI18n({
    ...englishLocaleData,
    dateFormat: user?.webConfig?.dateFormat,
    timeFormat: user?.webConfig?.timeFormat,
    weekStartDay: user?.firstDayOfWeek,
  });
}
