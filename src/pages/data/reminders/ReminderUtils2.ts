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
 * Functions that read and edit a task's reminder. The setters mutate their argument, so pass a copy or a
 * draft, never a record from the store.
 */
export const ReminderUtils2 = {
  ...repeatReminder,
  /** The ranges that the reminder editors allow. */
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
