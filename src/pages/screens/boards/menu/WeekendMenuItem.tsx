import { CalendarRange } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useShowWeekend } from '../../../data/settings/userSettingsKeys';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { TogglePicker } from '../../../kit/toggles/TogglePicker';

/** Shows or hides the weekends in the calendars of all boards. */
export function WeekendMenuItem() {
  const { formatMessage } = useI18n();
  const [isShown, setIsShown] = useShowWeekend();
  // The button says what a click does.
  const options = [
    { value: false, label: formatMessage('_.show') },
    { value: true, label: formatMessage('_.hide') },
  ];
  return (
    <DropdownMenuItem
      icon={<CalendarRange aria-hidden />}
      accessory={
        <TogglePicker
          label={formatMessage('_.weekend')}
          options={options}
          value={isShown}
          onChange={setIsShown}
        />
      }
    >
      {formatMessage('_.weekend')}
    </DropdownMenuItem>
  );
}
