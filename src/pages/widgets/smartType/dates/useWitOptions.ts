import { useContext, useMemo } from 'react';
import { useUserSettingsTimeFormat } from '../../../../i18n/formatSettings/useUserSettingsTimeFormat';
import { useI18n } from '../../../../i18n/useI18n';
import { UserSettingsRecordDateFormat } from '../../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../../model/enums/UserSettingsRecordTimeFormat';
import { useSmartTypeTimeDetection } from '../../../data/settings/userSettingsKeys';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { ColumnDayContext } from './columnDay';
import type { WitOptions } from './parseWitQuery';

/** Returns the user's options for date detection, or null if the user has turned detection off. */
export function useWitOptions(): WitOptions | null {
  const [isOn] = useSmartTypeTimeDetection();
  const { locale } = useI18n();
  const { dateFormat, timeFormat } = useUserSettingsTimeFormat();
  // Not the user's real region: it only tells the date service whether the day or the month comes first.
  const region = dateFormat === UserSettingsRecordDateFormat.DD_MM_YY ? 'GB' : 'US';
  const has24Hours = timeFormat === UserSettingsRecordTimeFormat.CLOCK_24;
  // A new function must not start the detection again.
  const getColumnDay = useStableCallback(useContext(ColumnDayContext));
  return useMemo(
    () => (isOn ? { defaultLanguage: locale, region, has24Hours, getColumnDay } : null),
    [isOn, locale, region, has24Hours, getColumnDay],
  );
}
