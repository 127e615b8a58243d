/*
 * Lets the user pick a time in two ways that end in the same `remindAt`. A preset applies at once
 * when clicked, while a time from the picker is only kept in `picked` until the footer's button
 * sets it. Either way the caller gets one reminder and applies it to the selected tasks itself.
 */
import { useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/useUserSettingsIsoWeekStartDay';
import { OneTimeReminderPickerTimes } from '../../data/reminders/OneTimeReminderPickerTimes';
import { getMinimumCustomTimestamp } from '../../data/reminders/oneTimeReminder';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { CardMenu } from '../../kit/menus/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/CardMenuTab';
import { createOneTimeReminder } from '../../reminders/changeReminder';
import { ReminderTimePicker } from '../../reminders/ReminderTimePicker';
import { RemindMePanel } from '../../reminders/RemindMePanel';
import { useReminderFooter } from '../../reminders/useReminderFooter';

interface TaskBatchToolbarReminderModalContentProps {
  now: number;
  changeBatchSelectionsReminders: (reminder: TaskReminder) => void;
  onCancel: () => void;
}

/** Picks one time for all selected tasks. */
export function TaskBatchToolbarReminderModalContent({
  now,
  changeBatchSelectionsReminders,
  onCancel,
}: TaskBatchToolbarReminderModalContentProps) {
  const { formatMessage } = useI18n();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const minimum = getMinimumCustomTimestamp(now);
  // The minimum is only the first value here. `minimum` follows `now` on later renders, but
  // `picked` stays where it is.
  const [picked, setPicked] = useState(minimum);
  const remindAt = (time: number | null) => changeBatchSelectionsReminders(createOneTimeReminder(time));
  // The picked time may have fallen behind the minimum while the menu was open. With 10:05 picked
  // and a minimum that has moved on to 10:10, the reminder is set for 10:10.
  const footer = useReminderFooter({ onSet: () => remindAt(Math.max(picked, minimum)), onCancel });
  const presets = (
    <RemindMePanel
      taskId=""
      times={new OneTimeReminderPickerTimes({ now, isoWeekStartDay })}
      onReminderClick={remindAt}
    />
  );
  return (
    <CardMenu active="PICK_DATE">
      <CardMenuTab label="PICK_DATE">
        <CardMenuHeaderTab title={formatMessage('_.text.pickDate')} />
        <CardMenuBodyTab
          render={() => (
            <ReminderTimePicker
              minimum={minimum}
              timestamp={picked}
              isoWeekStartDay={isoWeekStartDay}
              onChange={setPicked}
              endPanelElement={presets}
            />
          )}
        />
        <CardMenuButtonsBarFooterTab {...footer} />
      </CardMenuTab>
    </CardMenu>
  );
}
