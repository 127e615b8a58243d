/*
 * Edits four user settings about time: the clock format, the date format, the first day of the
 * week and the detection of times in typed text. The controls keep no state of their own. They
 * read their value from `userSettings`, and a change writes that one key straight away through
 * `updateUserSettings`, so there is no separate step to save.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../../model/enums/UserSettingsRecordTimeFormat';
import { useUserSettings } from '../../../data/settings/useUserSettings';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { Switch } from '../../../kit/toggles/Switch';
import { TogglePicker } from '../../../kit/toggles/TogglePicker';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';

/**
 * These labels are fixed text and don't go through `formatMessage`, unlike the titles beside them.
 * They stay the same in every language.
 */
const TIME_FORMAT_OPTIONS = [
  { value: UserSettingsRecordTimeFormat.CLOCK_12, label: '12 Hour' },
  { value: UserSettingsRecordTimeFormat.CLOCK_24, label: '24 Hour' },
];
/**
 * The labels show the order of day and month: the fifth of March 2024 reads 03/05/24 with the
 * first option and 05/03/24 with the second.
 */
const DATE_FORMAT_OPTIONS = [
  { value: UserSettingsRecordDateFormat.MM_DD_YY, label: 'MM/DD/YY' },
  { value: UserSettingsRecordDateFormat.DD_MM_YY, label: 'DD/MM/YY' },
];
/**
 * The picker shows the days in this order. `as const` keeps the exact members in the type, so the
 * message id built from each value can be checked against the known ids. A day added here needs
 * its own `_.iso-weekday` message.
 */
const WEEK_STARTS = [IsoWeekday.SATURDAY, IsoWeekday.SUNDAY, IsoWeekday.MONDAY] as const;

export function SettingsMenuTimeSettingsTab() {
  const { formatMessage } = useI18n();
  // The key passed to `updateUserSettings` has to match the field that the same control reads.
  // Otherwise, the control would change one setting and display another.
  const { userSettings, updateUserSettings } = useUserSettings();
  // Used twice, as the label of the switch and as the visible text of its row, so that the two
  // can't drift apart.
  const detectionTitle = formatMessage('SettingsMenuTimeSettingsTab.title.timeDetection');
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionItem
        accessory={
          <TogglePicker
            label={formatMessage('SettingsMenuTimeSettingsTab.title.timeFormat')}
            options={TIME_FORMAT_OPTIONS}
            value={userSettings.timeFormat}
            onChange={(value) => updateUserSettings('timeFormat', value)}
          />
        }
      >
        {formatMessage('SettingsMenuTimeSettingsTab.title.timeFormat')}
      </CardMenuSectionItem>
      <CardMenuSectionItem
        accessory={
          <TogglePicker
            label={formatMessage('SettingsMenuTimeSettingsTab.title.dateFormat')}
            options={DATE_FORMAT_OPTIONS}
            value={userSettings.dateFormat}
            onChange={(value) => updateUserSettings('dateFormat', value)}
          />
        }
      >
        {formatMessage('SettingsMenuTimeSettingsTab.title.dateFormat')}
      </CardMenuSectionItem>
      <CardMenuSectionItem
        accessory={
          <TogglePicker
            label={formatMessage('SettingsMenuTimeSettingsTab.title.weekStartsOn')}
            options={WEEK_STARTS.map((value) => ({
              value,
              label: formatMessage(`_.iso-weekday.${value}`),
            }))}
            value={userSettings.isoWeekStartDay}
            onChange={(value) => updateUserSettings('isoWeekStartDay', value)}
          />
        }
      >
        {formatMessage('SettingsMenuTimeSettingsTab.title.weekStartsOn')}
      </CardMenuSectionItem>
      <CardMenuSectionItem
        isLabel
        accessory={
          <Switch
            label={detectionTitle}
            checked={userSettings.smartTypeTimeDetection}
            onChange={(isOn) => updateUserSettings('smartTypeTimeDetection', isOn)}
          />
        }
      >
        <TooltipSmallInfo
          as="span"
          position="bottom"
          text={formatMessage('SettingsMenuTimeSettingsTab.timeDetection.tooltip')}
        >
          {detectionTitle}
        </TooltipSmallInfo>
      </CardMenuSectionItem>
    </CardMenuSectionItemGroup>
  );
}
