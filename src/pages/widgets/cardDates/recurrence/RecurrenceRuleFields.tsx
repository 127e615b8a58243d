/*
 * Renders the controls of a repeat rule: its type, its interval, the weekdays or the day of the
 * month, and its end. The component keeps no copy of the rule: it reads `state` and hands each
 * change back to the setters of the same object. The chosen type decides both the wording of the
 * intervals and which of the type-specific controls appear.
 */
import { range } from 'es-toolkit';
import { Calendar1, CalendarDays, CalendarHeart, CalendarRange } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TaskRepeatingMethod } from '../../../../model/enums/TaskRepeatingMethod';
import { fromAlertWeekdays, toAlertWeekdays } from '../../../data/reminders/cardRecurrence';
import { ReminderUtils2 } from '../../../data/reminders/ReminderUtils2';
import type { useRecurrenceState } from '../../../data/reminders/useRecurrenceState';
import { UnsafeHeightTransition } from '../../../kit/animation/UnsafeHeightTransition';
import { Select } from '../../../kit/selects/Select';
import { ToggleRectButton } from '../../../kit/toggles/ToggleRectButton';
import { TaskReminderTooltipWeekdays } from '../../reminders/TaskReminderTooltipWeekdays';
import { EditRepeatMonth } from './EditRepeatMonth';
import { EditTermination } from './EditTermination';
import { RecurrenceRow } from './RecurrenceRow';
import { REPEAT_TEXTS, type RecurrenceSubject } from './recurrenceTexts';
import './RecurrenceRuleFields.css';

/**
 * The order here is the order of the buttons, and the first entry is also the fallback for
 * `current`. `type` is the value kept in the state, while `method` only helps to build the keys of
 * the texts.
 */
const TYPES = [
  { type: 'daily', method: TaskRepeatingMethod.TASK_REPEAT_DAY, Icon: Calendar1 },
  { type: 'weekly', method: TaskRepeatingMethod.TASK_REPEAT_WEEK, Icon: CalendarRange },
  { type: 'monthly', method: TaskRepeatingMethod.TASK_REPEAT_MONTH, Icon: CalendarDays },
  { type: 'yearly', method: TaskRepeatingMethod.TASK_REPEAT_YEAR, Icon: CalendarHeart },
] as const;

interface RecurrenceRuleFieldsProps {
  subject: RecurrenceSubject;
  state: ReturnType<typeof useRecurrenceState>;
  /**
   * Goes to the outer fieldset, which disables the native form controls inside it, including those
   * within `startElement` and `endElement`.
   */
  disabled?: boolean | undefined;
  /** Rendered below the types. */
  startElement?: ReactNode;
  /**
   * Rendered last, in a group of its own. Without it the group is left out too, so that no empty
   * box remains.
   */
  endElement?: ReactNode;
}

/** Edits how a card or an event repeats, and until when. */
export function RecurrenceRuleFields({
  subject,
  state,
  disabled = false,
  startElement,
  endElement,
}: RecurrenceRuleFieldsProps) {
  const { formatMessage } = useI18n();
  const intervalId = useId();
  const { recurrenceType } = state;
  // Falls back to the daily entry, so that the interval texts have a method even if the state's
  // type matches no entry. No button is checked in that case, because the buttons compare with
  // `recurrenceType` itself.
  const current = TYPES.find(({ type }) => type === recurrenceType) ?? TYPES[0];
  // `range` leaves out its end, hence the `+ 1` that lets the user choose MAX_INTERVAL as well.
  // The interval 1 takes the text without a suffix, and 2 or more take the one that ends in
  // `.plural`.
  const intervals = range(ReminderUtils2.MIN_INTERVAL, ReminderUtils2.MAX_INTERVAL + 1).map((interval) => ({
    value: interval,
    label: formatMessage(
      `${REPEAT_TEXTS}.alertRepeatInterval.${current.method}${interval === 1 ? '' : '.plural'}`,
      { interval },
    ),
  }));

  return (
    <UnsafeHeightTransition>
      <fieldset className="RecurrenceRuleFields" disabled={disabled}>
        <div className="RecurrenceRuleFields__types">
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
        {startElement}
        <RecurrenceRow
          label={formatMessage(`${REPEAT_TEXTS}.title.alertRepeatInterval`)}
          htmlFor={intervalId}
        >
          <Select
            id={intervalId}
            options={intervals}
            value={state.repeatInterval}
            onChange={(interval) => state.setRepeatInterval(Number(interval))}
          />
        </RecurrenceRow>
        {recurrenceType === 'weekly' && (
          <fieldset>
            <legend className="RecurrenceRuleFields__legend">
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
        <div className="RecurrenceRuleFields__group">
          <EditTermination subject={subject} end={state} onChange={state.setTermination} />
        </div>
        {endElement && <div className="RecurrenceRuleFields__group">{endElement}</div>}
      </fieldset>
    </UnsafeHeightTransition>
  );
}
