/*
 * Edits a task's repeat rule in a card with two tabs: the form, and a calendar for the day on
 * which the rule starts or ends. Both tabs work on the state of one reducer, which holds the
 * edited task, the active tab, the time in the calendar and the field that the calendar is open
 * for. Form controls dispatch changes and the form is drawn again from `state.task`. Confirming
 * the calendar dispatches its time to the reducer, and only the form's footer passes a task to
 * `onUpdate`.
 */
import { startOfDay } from 'date-fns';
import { useI18n } from '../../../i18n/useI18n';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { setHourOf } from '../../../model/utils/localTime';
import { correctPickedTime, getMinimumCustomTimestamp } from '../../data/reminders/oneTimeReminder';
import { moveToChosenWeekday } from '../../data/reminders/repeatReminder';
import { CloseButton } from '../../kit/buttons/CloseButton';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { changeReminder } from './changeReminder';
import { EnterSubmits } from './EnterSubmits';
import { ReminderTimePicker } from './ReminderTimePicker';
import { TaskReminderTooltipRepeatReminderPicker } from './TaskReminderTooltipRepeatReminderPicker';
import {
  InlineRemindersRepeatMenuTab,
  useInlineRemindersRepeatMenuReducer,
} from './useInlineRemindersRepeatMenuReducer';
import { useReminderFooter } from './useReminderFooter';
import './InlineRemindersRepeatMenu.css';

interface InlineRemindersRepeatMenuProps {
  task: TaskRecord;
  now: number;
  isoWeekStartDay: IsoWeekday;
  onUpdate: (task: TaskRecord) => void;
  onDelete: () => void;
  /** Called by the close button in the header. */
  onCancel: () => void;
  /**
   * Decides whether the form's footer offers to delete, and is also passed to the reducer for its
   * initial state.
   */
  isExistingRepeatReminder: boolean;
}

/** Edits the repeat rule on a copy of the task; "Set" passes the copy to `onUpdate`. */
export function InlineRemindersRepeatMenu({
  task,
  now,
  isoWeekStartDay,
  onUpdate,
  onDelete,
  onCancel,
  isExistingRepeatReminder,
}: InlineRemindersRepeatMenuProps) {
  const { formatMessage } = useI18n();
  const minimum = getMinimumCustomTimestamp(now);
  const [state, dispatch] = useInlineRemindersRepeatMenuReducer(task, isExistingRepeatReminder, now);

  // All three ways of ending a series go through here. The options name every end field, so a
  // count or date from an earlier choice isn't sent along: "never" and "on date" send a null
  // count, and the date is null in each case.
  const setEnd = (repeatEndType: TaskAlertRepeatEndType, repeatEndsAfterOccurrences: number | null = null) =>
    dispatch({
      type: 'UPDATE_ALERT_REPEAT_ENDS_ON',
      options: { repeatEndType, repeatEndsAfterOccurrences, repeatEndsOn: null },
      now,
    });
  // The comparison uses the start of the day, so an hour that has already passed on the first
  // selectable day is left alone. If `minimum` is on 10 March and the stored time is 3 March at
  // 17:00, the calendar shows 10 March at 17:00.
  const { pickDateTimestamp, alertEditFieldByCalendar } = state;
  // An overdue series keeps its hour on the first day that can be chosen.
  const pickedTime =
    pickDateTimestamp < startOfDay(minimum).getTime()
      ? setHourOf(minimum, pickDateTimestamp)
      : pickDateTimestamp;
  // Shared by the calendar's close button and its footer. Neither calls `onCancel`, which would
  // leave the whole repeat menu.
  const leaveCalendar = () => dispatch({ type: 'PICK_DATE_CANCEL' });
  // The check compares identity, not content, so it relies on the reducer handing back the same
  // `task` object until something is edited. An equal copy would count as an edit and go through
  // `moveToChosenWeekday`.
  const save = () => {
    // An unedited rule keeps its due date, which the user may have moved for this occurrence only.
    if (state.task === task) onUpdate(task);
    else onUpdate(changeReminder(state.task, (reminder) => moveToChosenWeekday(reminder, now)));
  };
  const formFooter = useReminderFooter({
    onSet: save,
    onDelete: isExistingRepeatReminder ? onDelete : undefined,
  });
  // "Set" in this footer only updates the reducer. The task is saved later, by the footer of the
  // form.
  const calendarFooter = useReminderFooter({
    onSet: () => {
      // A start whose hour has passed today is moved to the next occurrence when the rule is saved.
      const isStart = alertEditFieldByCalendar === 'repeatStartsOn';
      // An end date takes the other branch and is corrected against `now` at once.
      const timestamp = isStart ? pickedTime : correctPickedTime(pickedTime, now);
      // Sends the adjusted `pickedTime` and not the raw state. Confirming an overdue series
      // without touching the calendar therefore stores the day that was shown.
      dispatch({ type: 'PICK_DATE_SET', timestamp, now });
    },
    onCancel: leaveCalendar,
  });

  // Changes to the rule carry `now` to the reducer, while the last two callbacks only ask for the
  // calendar and name the field it is for.
  const renderForm = () => (
    <TaskReminderTooltipRepeatReminderPicker
      model={state.task}
      onTaskRepeatingMethodClick={(repeatingMethod) =>
        dispatch({ type: 'INITIALIZE_REPEATING_METHOD', repeatingMethod, now })
      }
      onAlertRepeatDaysChange={(alertRepeatingDays) =>
        dispatch({ type: 'UPDATE_ALERT_REPEATING_DAYS', alertRepeatingDays, now })
      }
      onAlertRepeatMonthTypeChange={(alertRepeatMonthType) =>
        dispatch({ type: 'UPDATE_ALERT_REPEAT_MONTH_TYPE', alertRepeatMonthType, now })
      }
      onAlertRepeatIntervalChange={(alertRepeatInterval) =>
        dispatch({ type: 'UPDATE_ALERT_REPEAT_INTERVAL', alertRepeatInterval, now })
      }
      onAlertRepeatEndsNever={() => setEnd(TaskAlertRepeatEndType.REPEAT_END_NEVER)}
      onAlertRepeatEndsByDateInitialize={() => setEnd(TaskAlertRepeatEndType.REPEAT_END_ON_DATE)}
      onAlertRepeatEndsAfterOccurrences={(count) =>
        setEnd(TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES, count)
      }
      onGotoSetCustomRepeatStartsOn={() => dispatch({ type: 'SET_CUSTOM_ALERT_REPEAT_STARTS_ON' })}
      onGotoSetCustomRepeatEndsOn={() => dispatch({ type: 'SET_CUSTOM_ALERT_REPEAT_ENDS_ON' })}
    />
  );
  // Each change goes straight into the reducer as the calendar's own timestamp, separate from the
  // "Set" action that confirms it.
  const renderCalendar = () => (
    <ReminderTimePicker
      minimum={minimum}
      timestamp={pickedTime}
      isoWeekStartDay={isoWeekStartDay}
      onChange={(timestamp) => dispatch({ type: 'PICK_DATE_TIMESTEMP_CHANGE', timestamp })}
    />
  );

  return (
    <EnterSubmits>
      <CardMenu active={state.activeTab} theme="settings">
        <CardMenuTab label={InlineRemindersRepeatMenuTab.ADD_REMINDER}>
          <CardMenuHeaderTab
            title={formatMessage('_.reminders.recurring')}
            accessory={<CloseButton size="small" onClick={() => onCancel()} />}
          />
          <CardMenuBodyTab render={renderForm} />
          <CardMenuButtonsBarFooterTab {...formFooter} />
        </CardMenuTab>
        <CardMenuTab label={InlineRemindersRepeatMenuTab.PICK_DATE}>
          <CardMenuHeaderTab
            title={<span className="u-visually-hidden">{formatMessage('_.text.pickDate')}</span>}
            accessory={<CloseButton size="small" onClick={leaveCalendar} />}
          />
          <CardMenuBodyTab className="InlineRemindersRepeatMenu__calendar" render={renderCalendar} />
          <CardMenuButtonsBarFooterTab {...calendarFooter} submitId="set" />
        </CardMenuTab>
      </CardMenu>
    </EnterSubmits>
  );
}
