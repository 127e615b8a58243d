import { range } from 'es-toolkit';
import { Calendar1, CalendarDays, CalendarHeart, CalendarRange } from 'lucide-react';
import moment from 'moment';
import { useId } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TaskRepeatingMethod } from '../../../../model/enums/TaskRepeatingMethod';
import { fromAlertWeekdays, toAlertWeekdays } from '../../../data/reminders/cardRecurrence';
import { ReminderUtils2 } from '../../../data/reminders/ReminderUtils2';
import type { useRecurrenceState } from '../../../data/reminders/useRecurrenceState';
import { UnsafeHeightTransition } from '../../../kit/animation/UnsafeHeightTransition';
import { BareTimePicker } from '../../../kit/pickers/time/BareTimePicker';
import { Select } from '../../../kit/selects/Select';
import { SelectButton } from '../../../kit/selects/SelectButton';
import { ToggleRectButton } from '../../../kit/toggles/ToggleRectButton';
import { TaskReminderTooltipWeekdays } from '../../reminders/TaskReminderTooltipWeekdays';
import { EditNextCard } from './EditNextCard';
import { EditRepeatMonth } from './EditRepeatMonth';
import { EditTermination } from './EditTermination';
import { RecurrenceRow } from './RecurrenceRow';
import { REPEAT_TEXTS } from './recurrenceTexts';
import './CardRecurrenceForm.css';

const TYPES = [
  { type: 'daily', method: TaskRepeatingMethod.TASK_REPEAT_DAY, Icon: Calendar1 },
  { type: 'weekly', method: TaskRepeatingMethod.TASK_REPEAT_WEEK, Icon: CalendarRange },
  { type: 'monthly', method: TaskRepeatingMethod.TASK_REPEAT_MONTH, Icon: CalendarDays },
  { type: 'yearly', method: TaskRepeatingMethod.TASK_REPEAT_YEAR, Icon: CalendarHeart },
] as const;

interface CardRecurrenceFormProps {
  state: ReturnType<typeof useRecurrenceState>;
  boardId: string;
  disabled: boolean;
  /** Opens the calendar. Only a yearly rule needs it; the other rules determine the day themselves. */
  onPickDate: () => void;
}

export function CardRecurrenceForm({ state, boardId, disabled, onPickDate }: CardRecurrenceFormProps) {
  const { formatMessage, locale, momentParams } = useI18n();
  const id = useId();
  const { recurrenceType, dueDate } = state;
  const current = TYPES.find(({ type }) => type === recurrenceType) ?? TYPES[0];
  const due = moment(dueDate.date).locale(locale);
  const time = due.format(momentParams.time);
  const intervals = range(ReminderUtils2.MIN_INTERVAL, ReminderUtils2.MAX_INTERVAL + 1).map((interval) => ({
    value: interval,
    label: formatMessage(
      `${REPEAT_TEXTS}.alertRepeatInterval.${current.method}${interval === 1 ? '' : '.plural'}`,
      { interval },
    ),
  }));

  return (
    <UnsafeHeightTransition>
      <fieldset className="CardRecurrenceForm" disabled={disabled}>
        <div className="CardRecurrenceForm__types">
          {TYPES.map(({ type, method, Icon }) => (
            <ToggleRectButton
              key={type}
              checked={type === recurrenceType}
              icon={<Icon aria-hidden />}
              title={formatMessage(`${REPEAT_TEXTS}.repeatingMethod.${method}`)}
              onChange={() => state.setRecurrenceType(type)}
            />
          ))}
        </div>
        <RecurrenceRow label={formatMessage('CardRecurrenceModal.due-time')} htmlFor={`${id}-time`}>
          {recurrenceType === 'yearly' ? (
            <SelectButton
              id={`${id}-time`}
              value={`${due.format(momentParams.date)} ${time}`}
              onClick={onPickDate}
            />
          ) : (
            <BareTimePicker
              align="right"
              timestamp={dueDate.date}
              disabled={disabled}
              onChange={({ timestamp }) => state.setDueDate({ date: timestamp, hasTime: true })}
              renderPicker={(_text, ref, _onTextChange, _onFocus, onBlur) => (
                <SelectButton ref={ref} id={`${id}-time`} value={time} onBlur={onBlur} />
              )}
            />
          )}
        </RecurrenceRow>
        <RecurrenceRow
          label={formatMessage(`${REPEAT_TEXTS}.title.alertRepeatInterval`)}
          htmlFor={`${id}-interval`}
        >
          <Select
            id={`${id}-interval`}
            options={intervals}
            value={state.repeatInterval}
            onChange={(interval) => state.setRepeatInterval(Number(interval))}
          />
        </RecurrenceRow>
        {recurrenceType === 'weekly' && (
          <fieldset>
            <legend className="CardRecurrenceForm__legend">
              {formatMessage(`${REPEAT_TEXTS}.title.alertRepeatDays`)}
            </legend>
            <TaskReminderTooltipWeekdays
              alertRepeatDays={toAlertWeekdays(state.daysOfWeek)}
              onAlertRepeatDaysChange={(days) => state.setDaysOfWeek(fromAlertWeekdays(days))}
            />
          </fieldset>
        )}
        {recurrenceType === 'monthly' && (
          <EditRepeatMonth repeat={state.repeatBy} onChange={state.setRepeatBy} />
        )}
        <div className="CardRecurrenceForm__group">
          <EditTermination end={state} onChange={state.setTermination} />
        </div>
        <div className="CardRecurrenceForm__group">
          <EditNextCard state={state} boardId={boardId} />
        </div>
      </fieldset>
    </UnsafeHeightTransition>
  );
}
