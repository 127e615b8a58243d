/*
 * Offers the preset periods plus a custom entry in one DropDown. A preset is reported at once,
 * while the custom entry opens CustomRangePicker and is reported when that returns a range. The
 * config itself stays with the parent.
 */
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import {
  TIME_TRACKER_PERIODS,
  type TimeTrackerConfig,
  type TimeTrackerPeriod,
} from '../../../data/customViews/CustomViewMetadata';
import { CustomRangePicker } from './CustomRangePicker';
import { getCustomViewTimeTrackerIntl } from './customViewLabels';
import { DropDown } from './DropDown';
import { OptionList } from './OptionList';

interface TimeTrackerPickerProps {
  label: string;
  config: TimeTrackerConfig | undefined;
  onChange: (period: TimeTrackerPeriod) => void;
}

/** The field for the period of a time report: a preset, or any range of days. */
export function TimeTrackerPicker({ label, config, onChange }: TimeTrackerPickerProps) {
  const texts = useI18n();
  const [isPickingRange, setIsPickingRange] = useState(false);
  // The presets are widened to the full period type so that 'custom' can share the list with them.
  const options = [
    ...TIME_TRACKER_PERIODS.map((period) => ({
      value: period as TimeTrackerPeriod['period'],
      text: getCustomViewTimeTrackerIntl({ period }, texts),
    })),
    { value: 'custom' as const, text: texts.formatMessage('_.calendar.recurrence.custom') },
  ];
  return (
    <>
      <DropDown label={label} text={getCustomViewTimeTrackerIntl(config, texts)}>
        {(close) => (
          <OptionList
            options={options}
            selected={config?.period}
            onChange={(period) => {
              // Closes the popover first in both cases, so it is not left open behind the range
              // dialog.
              close();
              // Nothing is reported yet for 'custom', so the earlier period stays in force until a
              // range is complete.
              if (period === 'custom') setIsPickingRange(true);
              else onChange({ period });
            }}
          />
        )}
      </DropDown>
      <CustomRangePicker
        isVisible={isPickingRange}
        defaultValue={config?.after && config.before ? [config.after, config.before] : undefined}
        onClose={(range) => {
          setIsPickingRange(false);
          // Without a range the dialog was dismissed, and the config stays as it was.
          if (range) onChange({ period: 'custom', after: range[0], before: range[1] });
        }}
      />
    </>
  );
}
