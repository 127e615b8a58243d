import { useContext, useEffect, useRef } from 'react';
import { UserFormatSettingsContext } from '../../../i18n/formatSettings/UserFormatSettingsContext';
import { getCountryCode } from '../../../i18n/timeZones/getCountryCode';
import { UserSettingsRecordDateFormat } from '../../../model/enums/UserSettingsRecordDateFormat';

/** Countries where people write the month before the day, if only after the year, or where both orders are common. */
const MONTH_FIRST = 'US PR VI GU AS MP PH CA CN TW JP KR KP MN HU LT'.split(' ');

/**
 * Starts a new account with the day first where people write dates that way. Otherwise "5/1" would be read as May 1
 * before the user has found the setting.
 */
export function useInitialDateFormat(): void {
  const { dateFormat, updateUserSettings } = useContext(UserFormatSettingsContext);
  const isDone = useRef(false);
  useEffect(() => {
    const country = getCountryCode()?.toUpperCase();
    const isUnset = dateFormat === null || dateFormat === undefined;
    if (isDone.current || !isUnset || !country || MONTH_FIRST.includes(country)) return;
    isDone.current = true;
    updateUserSettings({ dateFormat: UserSettingsRecordDateFormat.DD_MM_YY });
  }, [dateFormat, updateUserSettings]);
}
