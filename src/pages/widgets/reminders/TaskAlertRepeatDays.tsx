import moment from 'moment';
import { useI18n } from '../../../i18n/useI18n';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { getIsoWeekdayListByTaskAlertRepeatDays } from '../../data/reminders/repeatDays';

interface TaskAlertRepeatDaysProps {
  /** One digit per weekday, starting with Sunday; "1" means selected. */
  value: string;
  isoWeekStartDay: IsoWeekday;
}

/** Lists the selected weekdays, for example "Monday, Wednesday, and Friday". */
export function TaskAlertRepeatDays({ value, isoWeekStartDay }: TaskAlertRepeatDaysProps) {
  const { formatList, locale, momentParams } = useI18n();
  const names = getIsoWeekdayListByTaskAlertRepeatDays(value, isoWeekStartDay).map((day) =>
    moment().locale(locale).isoWeekday(day).format(momentParams.weekday),
  );
  return formatList(names, { type: 'conjunction', style: 'long' });
}
