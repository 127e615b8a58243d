import { areRemindersEqual } from './areRemindersEqual';
import {
  isDueDateLaterToday,
  isDueDateNextWeek,
  isDueDateThisEvening,
  isDueDateTomorrow,
} from './OneTimeReminderPickerTimes';
import {
  getMinimumCustomTimestamp,
  removeReminder,
  setAlarmOff,
  setAlarmOn,
  setOneTimeReminder,
} from './oneTimeReminder';
import * as repeatReminder from './repeatReminder';
import { isAlarmOn, isOneTimeReminder, isOneTimeSomedayReminder, isRepeatReminder } from './TaskReminder';

/**
 * Everything about the reminder of a task.
 * What sets something changes the given object itself: hand it a copy, or the draft of one.
 */
export const ReminderUtils2 = {
  ...repeatReminder,
  /** What editors offer. */
  MIN_INTERVAL: 1,
  MAX_INTERVAL: 99,
  MIN_OCCURRENCE: 1,
  MAX_OCCURRENCE: 99,
  areRemindersEqual,
  getMinimumCustomTimestamp,
  isAlarmOn,
  isDueDateLaterToday,
  isDueDateNextWeek,
  isDueDateThisEvening,
  isDueDateTomorrow,
  isOneTimeReminder,
  isOneTimeSomedayReminder,
  isRepeatReminder,
  removeReminder,
  setAlarmOff,
  setAlarmOn,
  setOneTimeReminder,
};
