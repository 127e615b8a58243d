/*
 * Shows a repeat rule as a form and reports each edit through a callback. The form holds no draft
 * of its own: what it displays is read from `model` during render, so an edit becomes visible only
 * when the owner passes in a changed model. The chosen method decides which extra section appears,
 * weekdays for a weekly rule or the month type for a monthly one. The end of the rule is handled
 * by `RepeatEnd`, which receives the same model and the remaining callbacks. Dates are not picked
 * here; the date buttons only ask the owner to open something for that.
 */
import { range } from 'es-toolkit';
import { Calendar1, CalendarDays, CalendarHeart, CalendarRange } from 'lucide-react';
import { useId } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { ReminderUtils2 } from '../../data/reminders/ReminderUtils2';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { UnsafeHeightTransition } from '../../kit/animation/UnsafeHeightTransition';
import { Select } from '../../kit/selects/Select';
import { SelectButton } from '../../kit/selects/SelectButton';
import { SelectButtonWithUnderline } from '../../kit/selects/SelectButtonWithUnderline';
import { SelectWithUnderline } from '../../kit/selects/SelectWithUnderline';
import { RadioButton } from '../../kit/toggles/RadioButton';
import { Switch } from '../../kit/toggles/Switch';
import { ToggleRectButton } from '../../kit/toggles/ToggleRectButton';
import { TaskReminderTooltipWeekdays } from './TaskReminderTooltipWeekdays';
import './TaskReminderTooltipRepeatReminderPicker.css';

const NAME = 'TaskReminderTooltipRepeatReminderPicker';
const ROW = `${NAME}__row`;
/**
 * Shown in place of a start or end date that the rule doesn't have.
 */
const NO_DATE = '---';
/**
 * Both maximums are inclusive. `range` leaves out its end, so the option lists below add 1 to
 * them; without that, the largest value couldn't be chosen.
 */
const { MIN_INTERVAL, MAX_INTERVAL, MIN_OCCURRENCE, MAX_OCCURRENCE } = ReminderUtils2;

/**
 * The order here is the order of the buttons. The first entry also serves as the fallback when the
 * model's method is not in this list.
 */
const METHODS = [
  { method: TaskRepeatingMethod.TASK_REPEAT_DAY, Icon: Calendar1 },
  { method: TaskRepeatingMethod.TASK_REPEAT_WEEK, Icon: CalendarRange },
  { method: TaskRepeatingMethod.TASK_REPEAT_MONTH, Icon: CalendarDays },
  { method: TaskRepeatingMethod.TASK_REPEAT_YEAR, Icon: CalendarHeart },
] as const;

/**
 * These props are collected by the rest parameter of the picker and spread onto `RepeatEnd`, so a
 * prop added here reaches it without further wiring.
 */
interface RepeatEndProps {
  model: TaskReminder;
  onAlertRepeatEndsNever: () => void;
  /**
   * Called without a date, both when "never" is switched off and when the date radio button is
   * selected. The owner has to supply the initial end date.
   */
  onAlertRepeatEndsByDateInitialize: () => void;
  /**
   * Receives the chosen count, or 1 when the radio button for occurrences is selected.
   */
  onAlertRepeatEndsAfterOccurrences: (count: number) => void;
  /**
   * Passes no date; it only requests that the end date be edited.
   */
  onGotoSetCustomRepeatEndsOn: () => void;
}

interface TaskReminderTooltipRepeatReminderPickerProps extends RepeatEndProps {
  onTaskRepeatingMethodClick: (method: TaskRepeatingMethod) => void;
  /**
   * Receives the complete string of weekday digits, not only the day that was toggled.
   */
  onAlertRepeatDaysChange: (repeatDays: string) => void;
  onAlertRepeatMonthTypeChange: (monthType: TaskAlertRepeatMonthType) => void;
  onAlertRepeatIntervalChange: (interval: number) => void;
  /**
   * Passes no date; it only requests that the start date be edited.
   */
  onGotoSetCustomRepeatStartsOn: () => void;
}

/** The form for editing a repeat rule. */
export function TaskReminderTooltipRepeatReminderPicker({
  onTaskRepeatingMethodClick,
  onAlertRepeatDaysChange,
  onAlertRepeatMonthTypeChange,
  onAlertRepeatIntervalChange,
  onGotoSetCustomRepeatStartsOn,
  ...endProps
}: TaskReminderTooltipRepeatReminderPickerProps) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // Prefix for the element ids that tie each label to its control, so that two forms on one page
  // don't share ids.
  const id = useId();
  const { model } = endProps;
  const chosen = ReminderUtils2.getTaskRepeatingMethod(model);
  // `chosen` decides which button is checked, while `current` decides the interval labels and the
  // extra section. They differ only when the model's method has no button: then no button is
  // checked, and the labels use the daily wording.
  const { method: current } = METHODS.find(({ method }) => method === chosen) ?? METHODS[0];
  const startsOn = model.alert?.repeatStartsOn;
  const startText = startsOn
    ? formatMessage(`${NAME}.alertRepeatStartsOn`, {
        dateFormatted: formatDateAs(startsOn, momentParams.date),
        timeFormatted: formatDateAs(startsOn, momentParams.time),
      })
    : NO_DATE;
  // The message key depends on the method and on whether the interval is 1. An interval of 1 uses
  // the plain key of the method, and 2 uses the same key with ".plural" added, so every method
  // needs both messages.
  const intervals = range(MIN_INTERVAL, MAX_INTERVAL + 1).map((interval) => ({
    value: interval,
    label: formatMessage(`${NAME}.alertRepeatInterval.${current}${interval === 1 ? '' : '.plural'}`, {
      interval,
    }),
  }));

  return (
    <UnsafeHeightTransition>
      <div className={NAME}>
        <div className={`${NAME}__methods`}>
          {METHODS.map(({ method, Icon }) => (
            <ToggleRectButton
              key={method}
              checked={method === chosen}
              icon={<Icon aria-hidden />}
              title={formatMessage(`${NAME}.repeatingMethod.${method}`)}
              onChange={() => onTaskRepeatingMethodClick(method)}
            />
          ))}
        </div>
        <div className={ROW}>
          <label htmlFor={`${id}-start`}>{formatMessage(`${NAME}.title.alertRepeatStartsOn`)}</label>
          <SelectButton
            id={`${id}-start`}
            value={startText}
            onClick={() => onGotoSetCustomRepeatStartsOn()}
          />
        </div>
        <div className={ROW}>
          <label htmlFor={`${id}-interval`}>{formatMessage(`${NAME}.title.alertRepeatInterval`)}</label>
          <Select
            id={`${id}-interval`}
            options={intervals}
            value={ReminderUtils2.getAlertRepeatInterval(model)}
            onChange={(interval) => onAlertRepeatIntervalChange(Number(interval))}
          />
        </div>
        {current === TaskRepeatingMethod.TASK_REPEAT_WEEK && (
          <fieldset>
            <legend className={ROW}>{formatMessage(`${NAME}.title.alertRepeatDays`)}</legend>
            <TaskReminderTooltipWeekdays
              alertRepeatDays={ReminderUtils2.getAlertRepeatDays(model)}
              onAlertRepeatDaysChange={onAlertRepeatDaysChange}
            />
          </fieldset>
        )}
        {current === TaskRepeatingMethod.TASK_REPEAT_MONTH && (
          <div className={ROW}>
            <label htmlFor={`${id}-month`}>{formatMessage(`${NAME}.title.alertRepeatMonthType`)}</label>
            <Select
              id={`${id}-month`}
              options={Object.values(TaskAlertRepeatMonthType).map((value) => ({
                value,
                label: formatMessage(`${NAME}.alertRepeatMonthType.${value}`),
              }))}
              value={ReminderUtils2.getAlertRepeatMonthType(model)}
              onChange={(value) => onAlertRepeatMonthTypeChange(value as TaskAlertRepeatMonthType)}
            />
          </div>
        )}
        <RepeatEnd {...endProps} />
      </div>
    </UnsafeHeightTransition>
  );
}

/**
 * Edits how the rule ends: never, on a date, or after a number of occurrences. The three exclude
 * each other because they are all derived from the one end type of the model.
 */
function RepeatEnd({
  model,
  onAlertRepeatEndsNever,
  onAlertRepeatEndsByDateInitialize,
  onAlertRepeatEndsAfterOccurrences,
  onGotoSetCustomRepeatEndsOn,
}: RepeatEndProps) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  // Also the shared `name` of the two radio buttons, which makes them one group that is separate
  // from the group of any other form.
  const id = useId();
  const { REPEAT_END_NEVER, REPEAT_END_ON_DATE, REPEAT_END_OCCURRENCES } = TaskAlertRepeatEndType;
  const endType = ReminderUtils2.getAlertRepeatEndType(model);
  // Can be missing even while the end type is a date; the button then shows the placeholder.
  const endsOn = model.alert?.repeatEndsOn;
  const getTitle = (type: TaskAlertRepeatEndType) =>
    formatMessage(`${NAME}.title.alertRepeatEndType.${type}`);
  // Follows the same key scheme as the intervals: 1 uses the plain message, 2 and above the one
  // ending in ".plural".
  const getCountText = (occurrencesCount: number) =>
    formatMessage(`${NAME}.alertRepeatEndsAfterOccurrences${occurrencesCount === 1 ? '' : '.plural'}`, {
      occurrencesCount,
    });

  // Switching "never" off selects an end date first, which reveals both choices below. Each choice
  // keeps its value control visible but disabled until its radio button is selected, so changing a
  // value can't silently change the end type.
  return (
    <div className={`${NAME}__end`}>
      <label className={ROW}>
        {getTitle(REPEAT_END_NEVER)}
        <Switch
          size="small"
          label={getTitle(REPEAT_END_NEVER)}
          checked={endType === REPEAT_END_NEVER}
          onChange={(isOn) => (isOn ? onAlertRepeatEndsNever() : onAlertRepeatEndsByDateInitialize())}
        />
      </label>
      {endType !== REPEAT_END_NEVER && (
        <>
          <div className={`${ROW} ${NAME}__choice`}>
            <label htmlFor={`${id}-date`}>{getTitle(REPEAT_END_ON_DATE)}</label>
            <SelectButtonWithUnderline
              value={endsOn ? formatDateAs(endsOn, momentParams.date) : NO_DATE}
              disabled={endType !== REPEAT_END_ON_DATE}
              onClick={() => onGotoSetCustomRepeatEndsOn()}
            />
            <RadioButton
              id={`${id}-date`}
              name={id}
              aria-label={formatMessage(`${NAME}.alertRepeatEndsOn.radioTitle`)}
              value={REPEAT_END_ON_DATE}
              selectedValue={endType}
              onChange={() => onAlertRepeatEndsByDateInitialize()}
            />
          </div>
          <div className={`${ROW} ${NAME}__choice`}>
            <label htmlFor={`${id}-count`}>{getTitle(REPEAT_END_OCCURRENCES)}</label>
            <SelectWithUnderline
              aria-label={getTitle(REPEAT_END_OCCURRENCES)}
              options={range(MIN_OCCURRENCE, MAX_OCCURRENCE + 1).map((value) => ({
                value,
                label: getCountText(value),
              }))}
              value={ReminderUtils2.getAlertRepeatEndsAfterOccurrences(model)}
              disabled={endType !== REPEAT_END_OCCURRENCES}
              onChange={(count) => onAlertRepeatEndsAfterOccurrences(Number(count))}
            />
            <RadioButton
              id={`${id}-count`}
              name={id}
              aria-label={formatMessage(`${NAME}.alertRepeatEndsAfterOccurrences.radioTitle`)}
              value={REPEAT_END_OCCURRENCES}
              selectedValue={endType}
              onChange={() => onAlertRepeatEndsAfterOccurrences(1)}
            />
          </div>
        </>
      )}
    </div>
  );
}
