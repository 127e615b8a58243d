/*
 * Lets the user pick the time and stores it in the user details as a four-digit string. The picker
 * works with timestamps, so the stored value is turned into a timestamp on today's date first and
 * formatted back on each change.
 */
import { format } from 'date-fns';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAuthUpdateUserDetails } from '../../../auth/useAuthUpdateUserDetails';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { getResetTimeOn, MY_DAY_CONFIG_SELECTOR } from '../../../data/myDay/myDayReset';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { TextFieldTimePicker } from '../../../kit/pickers/time/TextFieldTimePicker';

/** Sets the time of day at which My Day starts anew. */
export function SettingsMenuMyDayResetTime() {
  const { formatMessage } = useI18n();
  const { updateUserDetails } = useAuthUpdateUserDetails();
  const config = useAuthUserDetailsSelector(MY_DAY_CONFIG_SELECTOR)?.myDayConfig;
  // The initializer runs on the first render only. A config that changes later doesn't move the
  // picker.
  const [time, setTime] = useState(() => getResetTimeOn(Date.now(), config?.myDayResetHourOfDay));
  const change = ({ timestamp }: { timestamp: number }) => {
    setTime(timestamp);
    // Keeps the local hour and minute and drops the date: half past seven in the morning becomes
    // `0730`.
    const myDayResetHourOfDay = format(timestamp, 'HHmm');
    // The spread keeps the other fields of the config. With no config yet, it adds nothing and the
    // hour is stored alone.
    updateUserDetails({ myDayConfig: { ...config, myDayResetHourOfDay } });
  };
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionItem areInteractiveChildrenAllowed="no-role">
        <TextFieldTimePicker
          timestamp={time}
          aria-label={formatMessage('SettingsMenuMyDayTab.resetTime')}
          onChange={change}
        />
      </CardMenuSectionItem>
    </CardMenuSectionItemGroup>
  );
}
