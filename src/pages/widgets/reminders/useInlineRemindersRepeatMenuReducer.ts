/*
 * Keeps the edits to a repeat rule in a draft task, next to the state of the menu that switches
 * between the form and a calendar. Actions that edit the rule go through `change`, which works on
 * a copy and keeps the state object when nothing differs. Opening the calendar records which date
 * is being picked, and setting the date later relies on that record. Besides the draft, the state
 * holds the task from which a switch to another method starts over.
 */
import { useReducer } from 'react';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import type { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { ReminderUtils2 } from '../../data/reminders/ReminderUtils2';
import type { RepeatEnd } from '../../data/reminders/repeatReminder';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { changeReminder } from './changeReminder';

export enum InlineRemindersRepeatMenuTab {
  ADD_REMINDER = 'ADD_REMINDER',
  PICK_DATE = 'PICK_DATE',
}

/**
 * These names are also keys of the alert, which lets `showCalendar` read the current date by
 * field.
 */
type CalendarField = 'repeatStartsOn' | 'repeatEndsOn';

interface State {
  readonly task: TaskRecord;
  /** The task from which a newly chosen method takes its start: as it was, or with the start that the user has picked. */
  readonly source: TaskRecord;
  readonly activeTab: InlineRemindersRepeatMenuTab;
  /**
   * The calendar's date. It changes while the user browses and reaches the task only with
   * `PICK_DATE_SET`.
   */
  readonly pickDateTimestamp: number;
  /**
   * Tells `pickDateSet` which date to write; set each time the calendar opens.
   */
  readonly alertEditFieldByCalendar: CalendarField;
}

/**
 * Actions that edit the rule carry `now`, so the reducer never reads the clock and gives the same
 * result when React runs it twice.
 */
type Action =
  | { type: 'INITIALIZE_REPEATING_METHOD'; repeatingMethod: TaskRepeatingMethod; now: number }
  | { type: 'UPDATE_ALERT_REPEATING_DAYS'; alertRepeatingDays: string; now: number }
  | { type: 'UPDATE_ALERT_REPEAT_MONTH_TYPE'; alertRepeatMonthType: TaskAlertRepeatMonthType; now: number }
  | { type: 'UPDATE_ALERT_REPEAT_INTERVAL'; alertRepeatInterval: number; now: number }
  | { type: 'UPDATE_ALERT_REPEAT_ENDS_ON'; options: RepeatEnd; now: number }
  | { type: 'SET_CUSTOM_ALERT_REPEAT_STARTS_ON' | 'SET_CUSTOM_ALERT_REPEAT_ENDS_ON' | 'PICK_DATE_CANCEL' }
  | { type: 'PICK_DATE_TIMESTEMP_CHANGE'; timestamp: number }
  | { type: 'PICK_DATE_SET'; timestamp: number; now: number };

/**
 * Has no entry for `TASK_REPEAT_OFF`, so that method must be ruled out before a lookup.
 */
const INITIALIZERS = {
  [TaskRepeatingMethod.TASK_REPEAT_DAY]: ReminderUtils2.initializeRepeatReminderDaily,
  [TaskRepeatingMethod.TASK_REPEAT_WEEK]: ReminderUtils2.initializeRepeatReminderWeekly,
  [TaskRepeatingMethod.TASK_REPEAT_MONTH]: ReminderUtils2.initializeRepeatReminderMonthly,
  [TaskRepeatingMethod.TASK_REPEAT_YEAR]: ReminderUtils2.initializeRepeatReminderYearly,
};

/**
 * Relies on `changeReminder` returning the same task for an edit without effect. Returning the
 * same state then lets React skip the update.
 */
function change(state: State, changeRule: (reminder: TaskReminder) => void): State {
  const task = changeReminder(state.task, changeRule);
  return task === state.task ? state : { ...state, task };
}

/** Picking the same method again keeps the rule as it was edited. */
function initializeRepeatingMethod(state: State, method: TaskRepeatingMethod, now: number): State {
  if (method === state.task.repeatingMethod || method === TaskRepeatingMethod.TASK_REPEAT_OFF) return state;
  // Starts from `source`, not from the draft. After a switch from daily to weekly, an interval set
  // for the daily rule is gone, but a start date the user picked remains.
  return { ...state, task: changeReminder(state.source, (reminder) => INITIALIZERS[method](reminder, now)) };
}

/**
 * Opens the calendar at the date the field has now, or at the last calendar date if it has none.
 * With a start of 1000 and a due date of 2000, it opens at 2000.
 */
function showCalendar(state: State, field: CalendarField): State {
  const { alert, dueDate } = state.task;
  const current = alert?.[field] ?? state.pickDateTimestamp;
  return {
    ...state,
    activeTab: InlineRemindersRepeatMenuTab.PICK_DATE,
    // Choosing the first date of a series again would bring back occurrences that are completed.
    pickDateTimestamp: field === 'repeatStartsOn' ? Math.max(current, dueDate ?? 0) : current,
    alertEditFieldByCalendar: field,
  };
}

/**
 * Keeps the calendar's date, so cancelling changes nothing but the tab.
 */
function showForm(state: State): State {
  const activeTab = InlineRemindersRepeatMenuTab.ADD_REMINDER;
  return state.activeTab === activeTab ? state : { ...state, activeTab };
}

function pickDateSet(state: State, timestamp: number, now: number): State {
  if (state.alertEditFieldByCalendar === 'repeatStartsOn') {
    const started = change(showForm(state), (reminder) =>
      ReminderUtils2.moveAlertStart(reminder, timestamp, now),
    );
    // Makes the picked start the basis for later method switches. Without this, choosing another
    // method would bring back the earlier start.
    return { ...started, source: started.task };
  }
  // `source` stays as it is here, so a picked end date is lost when the user switches to another
  // method.
  return change(showForm(state), (reminder) =>
    ReminderUtils2.setAlertRepeatEndsOn(reminder, now, {
      repeatEndType: TaskAlertRepeatEndType.REPEAT_END_ON_DATE,
      repeatEndsOn: timestamp,
      repeatEndsAfterOccurrences: null,
    }),
  );
}

function reducer(state: State, action: Action): State {
  switch (action.type) {
    case 'INITIALIZE_REPEATING_METHOD':
      return initializeRepeatingMethod(state, action.repeatingMethod, action.now);
    case 'UPDATE_ALERT_REPEATING_DAYS':
      return change(state, (rule) =>
        ReminderUtils2.setAlertRepeatDays(rule, action.alertRepeatingDays, action.now),
      );
    case 'UPDATE_ALERT_REPEAT_MONTH_TYPE':
      return change(state, (rule) =>
        ReminderUtils2.setAlertRepeatMonthType(rule, action.alertRepeatMonthType, action.now),
      );
    case 'UPDATE_ALERT_REPEAT_INTERVAL':
      return change(state, (rule) =>
        ReminderUtils2.setAlertRepeatInterval(rule, action.alertRepeatInterval, action.now),
      );
    case 'UPDATE_ALERT_REPEAT_ENDS_ON':
      return change(state, (rule) => ReminderUtils2.setAlertRepeatEndsOn(rule, action.now, action.options));
    case 'SET_CUSTOM_ALERT_REPEAT_STARTS_ON':
      return showCalendar(state, 'repeatStartsOn');
    case 'SET_CUSTOM_ALERT_REPEAT_ENDS_ON':
      return showCalendar(state, 'repeatEndsOn');
    case 'PICK_DATE_TIMESTEMP_CHANGE':
      return action.timestamp === state.pickDateTimestamp
        ? state
        : { ...state, pickDateTimestamp: action.timestamp };
    case 'PICK_DATE_SET':
      return pickDateSet(state, action.timestamp, action.now);
    case 'PICK_DATE_CANCEL':
      return showForm(state);
  }
}

/**
 * Holds the draft of the task whose repeat rule is being edited, and the menu's active tab. A task that doesn't repeat
 * yet gets a daily rule.
 */
export function useInlineRemindersRepeatMenuReducer(
  source: TaskRecord,
  isExistingRepeatReminder: boolean,
  now: number,
) {
  // React runs this initializer only for the first render. Later changes to the arguments don't
  // reset the draft.
  return useReducer(reducer, null, (): State => {
    const state: State = {
      task: source,
      source,
      activeTab: InlineRemindersRepeatMenuTab.ADD_REMINDER,
      pickDateTimestamp: ReminderUtils2.getMinimumCustomTimestamp(now),
      alertEditFieldByCalendar: 'repeatStartsOn',
    };
    // The added daily rule goes into `task` only. `source` remains the task without it, so another
    // method doesn't build on that rule.
    return isExistingRepeatReminder
      ? state
      : change(state, (reminder) => ReminderUtils2.initializeRepeatReminderDaily(reminder, now));
  });
}
