import { setISODay } from 'date-fns';
import { useI18n } from '../../../i18n/useI18n';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { getIsoWeekdayListByTaskAlertRepeatDays } from '../../../model/tasks/repeatDays';

interface TaskAlertRepeatDaysProps {
  /** One digit per weekday, starting with Sunday; "1" means selected. */
  value: string;
  isoWeekStartDay: IsoWeekday;
}

/** Lists the selected weekdays, for example "Monday, Wednesday, and Friday". */
export function TaskAlertRepeatDays({ value, isoWeekStartDay }: TaskAlertRepeatDaysProps) {
  const { formatDateAs, formatList, momentParams } = useI18n();
  const names = getIsoWeekdayListByTaskAlertRepeatDays(value, isoWeekStartDay).map((day) =>
    formatDateAs(setISODay(Date.now(), day), momentParams.weekday),
  );
  return formatList(names, { type: 'conjunction', style: 'long' });
}
