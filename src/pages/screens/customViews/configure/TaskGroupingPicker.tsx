/*
 * Offers the periods of COMPLETED_TASKS_PERIODS in a DropDown, in the order of that list. The
 * parent owns the chosen period, and a click reports the new one and then closes the popover.
 */
import { useI18n } from '../../../../i18n/useI18n';
import {
  COMPLETED_TASKS_PERIODS,
  type CompletedTasksPeriod,
} from '../../../data/customViews/CustomViewMetadata';
import { NO_PERIOD_TEXT, PERIOD_TEXTS } from './customViewLabels';
import { DropDown } from './DropDown';
import { OptionList } from './OptionList';

interface TaskGroupingPickerProps {
  label: string;
  /**
   * While undefined, the field shows NO_PERIOD_TEXT and no option is marked. That text is not an
   * option, so a period can be replaced here but not cleared.
   */
  period: CompletedTasksPeriod | undefined;
  onChange: (period: CompletedTasksPeriod) => void;
}

/** The field for the period of a view of completed tasks. */
export function TaskGroupingPicker({ label, period, onChange }: TaskGroupingPickerProps) {
  const { formatMessage } = useI18n();
  return (
    <DropDown label={label} text={formatMessage(period ? PERIOD_TEXTS[period] : NO_PERIOD_TEXT)}>
      {(close) => (
        <OptionList
          options={COMPLETED_TASKS_PERIODS.map((value) => ({
            value,
            text: formatMessage(PERIOD_TEXTS[value]),
          }))}
          selected={period}
          onChange={(value) => {
            onChange(value);
            close();
          }}
        />
      )}
    </DropDown>
  );
}
