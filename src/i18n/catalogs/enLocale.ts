import { aiMessages } from './en/ai';
import { automationsMessages } from './en/automations';
import { boardsMessages } from './en/boards';
import { buttonsMessages } from './en/buttons';
import { calendarMessages } from './en/calendar';
import { customFieldsMessages } from './en/customFields';
import { customViewsMessages } from './en/customViews';
import { datesMessages } from './en/dates';
import { detailMessages } from './en/detail';
import { errorsMessages } from './en/errors';
import { exportMessages } from './en/export';
import { filtersMessages } from './en/filters';
import { formsMessages } from './en/forms';
import { groceryMessages } from './en/grocery';
import { notificationsMessages } from './en/notifications';
import { onboardingMessages } from './en/onboarding';
import { quickAddMessages } from './en/quickAdd';
import { remindersMessages } from './en/reminders';
import { searchMessages } from './en/search';
import { settingsMessages } from './en/settings';
import { sharingMessages } from './en/sharing';
import { tasksMessages } from './en/tasks';
import { timeTrackerMessages } from './en/timeTracker';
import { wordsMessages } from './en/words';
import { workspacesMessages } from './en/workspaces';
import { firstScreensLocale } from './firstScreensLocale';
import { mergeMessages } from './mergeMessages';

/** All English messages. They are also the fallback for missing translations. */
export const enLocale = mergeMessages(
  firstScreensLocale,
  aiMessages,
  automationsMessages,
  boardsMessages,
  buttonsMessages,
  calendarMessages,
  customFieldsMessages,
  customViewsMessages,
  datesMessages,
  detailMessages,
  errorsMessages,
  exportMessages,
  filtersMessages,
  formsMessages,
  groceryMessages,
  notificationsMessages,
  onboardingMessages,
  quickAddMessages,
  remindersMessages,
  searchMessages,
  settingsMessages,
  sharingMessages,
  tasksMessages,
  timeTrackerMessages,
  wordsMessages,
  workspacesMessages,
);
