import { useContext, useEffect, useRef } from 'react';
import { UserFormatSettingsContext } from '../../../i18n/formatSettings/UserFormatSettingsContext';
import { getCountryCode } from '../../../i18n/timeZones/getCountryCode';
import { UserSettingsRecordDateFormat } from '../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../model/enums/UserSettingsRecordTimeFormat';

/** Countries where people write the month before the day, if only after the year, or where both orders are common. */
const MONTH_FIRST = 'US PR VI GU AS MP PH CA CN TW JP KR KP MN HU LT'.split(' ');

function has24Hours(country: string): boolean {
  const { language } = new Intl.Locale(`und-${country}`).maximize();
  const format = new Intl.DateTimeFormat(`${language}-${country}`, { hour: 'numeric' });
  return format.resolvedOptions().hourCycle === 'h23';
}

/**
 * Starts a new account with the day first and with 24 hours where people write dates and times that way. Otherwise "5/1"
 * would be read as May 1 before the user has found the setting.
 */
export function useInitialFormats(): void {
  const { dateFormat, timeFormat, updateUserSettings } = useContext(UserFormatSettingsContext);
  const isDone = useRef(false);
  useEffect(() => {
    const country = getCountryCode()?.toUpperCase();
    if (isDone.current || !country) return;
    const changes = {
      ...((dateFormat ?? null) === null &&
        !MONTH_FIRST.includes(country) && { dateFormat: UserSettingsRecordDateFormat.DD_MM_YY }),
      ...((timeFormat ?? null) === null &&
        has24Hours(country) && { timeFormat: UserSettingsRecordTimeFormat.CLOCK_24 }),
    };
    if (Object.keys(changes).length === 0) return;
    isDone.current = true;
    updateUserSettings(changes);
  }, [dateFormat, timeFormat, updateUserSettings]);
}
