/*
 * Offers two radio rows for a monthly rule, one for a day of the month and one for a numbered
 * weekday. The repeat value from the parent is the single source: the row matching its type shows
 * it, and the other shows a disabled default. Choosing a radio sends that row's whole value to the
 * parent, and each select sends a copy with one field replaced.
 */
import { range } from 'es-toolkit';
import { useId } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../../i18n/useI18n';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { CardRecurrenceRepeatBy } from '../../../../model/records/CardRecurrence';
import { toWeekdayShort } from '../../../data/reminders/cardRecurrence';
import { Select } from '../../../kit/selects/Select';
import { RadioButton } from '../../../kit/toggles/RadioButton';
import { RecurrenceRow } from './RecurrenceRow';
import { formatWeekday, LAST_DAY_OF_THE_MONTH, REPEAT_TEXTS, WEEK_NUMBER_TEXTS } from './recurrenceTexts';

/**
 * The end of range is exclusive, so this gives 1 to 31.
 */
const DAYS_OF_MONTH = range(1, 32);

interface EditRepeatMonthProps {
  repeat: CardRecurrenceRepeatBy;
  onChange: (repeat: CardRecurrenceRepeatBy) => void;
}

/** Chooses the day of a monthly rule: a day of the month, or a weekday such as the last Friday. */
export function EditRepeatMonth({ repeat, onChange }: EditRepeatMonthProps) {
  const { formatMessage, locale } = useI18n();
  const id = useId();
  const weekStart = toWeekdayShort(useUserSettingsIsoWeekStartDay());
  const startIndex = WeekdayShort.indexOf(weekStart);
  // Rotates the weekdays to begin with the user's first day of the week. With a start index of 2,
  // the entries from 2 on come first, followed by entries 0 and 1.
  const week = [...WeekdayShort.slice(startIndex), ...WeekdayShort.slice(0, startIndex)];
  // Either the current value itself or a default, never a copy of the current value. The selects
  // below rely on this when they compare by identity to find the inactive row. Since the inactive
  // row holds a default, switching from the 22nd to a weekday and back gives day 1.
  const byDay = repeat.type === 'dayOfMonth' ? repeat : ({ type: 'dayOfMonth', dayOfMonth: 1 } as const);
  const byWeekday =
    repeat.type === 'dayOfWeek'
      ? repeat
      : ({ type: 'dayOfWeek', dayOfWeek: weekStart, dayOfWeekIndex: 1 } as const);
  const each = formatMessage('CardRecurrenceModal.repeatBy.each');
  const onThe = formatMessage('CardRecurrenceModal.repeatBy.onThe');
  const days = [
    ...DAYS_OF_MONTH.map((value) => ({
      value,
      label: formatMessage('CardRecurrenceModal.repeatBy.dayOfMonth', {
        day: formatMessage('_.ordinal', { value }).trim(),
      }),
    })),
    { value: LAST_DAY_OF_THE_MONTH, label: formatMessage('CardRecurrenceModal.repeatBy.lastDayOfMonth') },
  ];
  // Ties a row's label to its radio through the shared id. Both radios use the same name, which
  // groups them, and the id keeps that group apart from other instances on the page.
  const getRowProps = (choice: CardRecurrenceRepeatBy) => ({
    htmlFor: id + choice.type,
    radio: (
      <RadioButton
        id={id + choice.type}
        name={id}
        value={choice.type}
        selectedValue={repeat.type}
        onChange={() => onChange(choice)}
      />
    ),
  });

  return (
    <>
      <RecurrenceRow label={each} {...getRowProps(byDay)}>
        <Select
          aria-label={each}
          options={days}
          value={byDay.dayOfMonth}
          disabled={repeat !== byDay}
          onChange={(day) => onChange({ ...byDay, dayOfMonth: Number(day) })}
        />
      </RecurrenceRow>
      <RecurrenceRow label={onThe} {...getRowProps(byWeekday)}>
        <Select
          aria-label={onThe}
          options={Array.from(WEEK_NUMBER_TEXTS, ([value, text]) => ({ value, label: formatMessage(text) }))}
          value={byWeekday.dayOfWeekIndex}
          disabled={repeat !== byWeekday}
          onChange={(index) => onChange({ ...byWeekday, dayOfWeekIndex: Number(index) })}
        />
        <Select
          aria-label={formatMessage(`${REPEAT_TEXTS}.title.alertRepeatDays`)}
          options={week.map((value) => ({ value, label: formatWeekday(value, locale) }))}
          value={byWeekday.dayOfWeek}
          disabled={repeat !== byWeekday}
          onChange={(day) => onChange({ ...byWeekday, dayOfWeek: day as WeekdayShort })}
        />
      </RecurrenceRow>
    </>
  );
}
