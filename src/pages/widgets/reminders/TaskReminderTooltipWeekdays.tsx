/*
 * Draws the weekday digits as toggle buttons and reports a new string for each click. The
 * selection stays with the owner, so a button changes its pressed state only when the new string
 * comes back as a prop.
 */
import { setISODay } from 'date-fns';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../i18n/useI18n';
import {
  getDayIndexOfTaskAlertRepeatDaysByIsoWeekday,
  getIsoWeekdayListByTaskAlertRepeatDays,
} from '../../../model/tasks/repeatDays';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import './TaskReminderTooltipWeekdays.css';

/**
 * Selecting all seven days turns the list helper into a source of the whole week in display order.
 */
const EVERY_DAY = '1111111';

interface TaskReminderTooltipWeekdaysProps {
  /** One digit per weekday, starting with Sunday; "1" means selected. */
  alertRepeatDays: string;
  onAlertRepeatDaysChange: (alertRepeatDays: string) => void;
  disabled?: boolean | undefined;
}

/** A toggle for each weekday, starting with the user's first day of the week. */
export function TaskReminderTooltipWeekdays({
  alertRepeatDays,
  onAlertRepeatDaysChange,
  disabled = false,
}: TaskReminderTooltipWeekdaysProps) {
  const { formatDateAs } = useI18n();
  const week = getIsoWeekdayListByTaskAlertRepeatDays(EVERY_DAY, useUserSettingsIsoWeekStartDay());
  return (
    <div className="TaskReminderTooltipWeekdays">
      {week.map((isoWeekday) => {
        // Only the weekday of this date matters, as it is used just to format the day's names.
        const day = setISODay(Date.now(), isoWeekday);
        // The position in the string starts at Sunday and is independent of the display order.
        const index = getDayIndexOfTaskAlertRepeatDaysByIsoWeekday(isoWeekday);
        const isOn = alertRepeatDays[index] === '1';
        // Replaces one digit and keeps the rest. With "0101000" and index 3, the parts "010", "0"
        // and "000" give "0100000". Clearing the last selected day reports a string of zeros.
        const flipped = `${alertRepeatDays.slice(0, index)}${isOn ? 0 : 1}${alertRepeatDays.slice(index + 1)}`;
        return (
          <button
            key={isoWeekday}
            type="button"
            className={`${getButtonLook('soft')} TaskReminderTooltipWeekdays__day`}
            title={formatDateAs(day, 'dddd')}
            aria-pressed={isOn}
            disabled={disabled}
            onClick={() => onAlertRepeatDaysChange(flipped)}
          >
            {formatDateAs(day, 'dd')}
          </button>
        );
      })}
    </div>
  );
}
