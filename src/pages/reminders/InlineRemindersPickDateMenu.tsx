import { useState } from 'react';
import { useI18n } from '../../i18n/useI18n';
import type { IsoWeekday } from '../../model/enums/IsoWeekday';
import type { TaskRecord } from '../../model/records/TaskRecord';
import type { OneTimeReminderPickerTimes } from '../data/reminders/OneTimeReminderPickerTimes';
import { getMinimumCustomTimestamp, setOneTimeReminder } from '../data/reminders/oneTimeReminder';
import { CardMenu } from '../kit/menus/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../kit/menus/CardMenuTab';
import { changeReminder } from './changeReminder';
import { ReminderTimePicker } from './ReminderTimePicker';
import { RemindMePanel } from './RemindMePanel';
import { useReminderFooter } from './useReminderFooter';

interface InlineRemindersPickDateMenuProps {
  times: OneTimeReminderPickerTimes;
  task: TaskRecord;
  isoWeekStartDay: IsoWeekday;
  now: number;
  onUpdate: (task: TaskRecord) => void;
  onDelete: () => void;
  onOpenRecurringReminder: () => void;
  isExistingReminder: boolean;
}

/** Sets a reminder that comes once. */
export function InlineRemindersPickDateMenu({
  times,
  task,
  isoWeekStartDay,
  now,
  onUpdate,
  onDelete,
  onOpenRecurringReminder,
  isExistingReminder,
}: InlineRemindersPickDateMenuProps) {
  const { formatMessage } = useI18n();
  const minimum = getMinimumCustomTimestamp(now);
  const [picked, setPicked] = useState(task.dueDate || minimum);
  const remindAt = (time: number | null) =>
    onUpdate(changeReminder(task, (reminder) => setOneTimeReminder(reminder, time)));
  const footer = useReminderFooter({
    onSet: () => remindAt(Math.max(picked, minimum)),
    onDelete: isExistingReminder ? onDelete : undefined,
  });

  return (
    <CardMenu active="PICK_DATE">
      <CardMenuTab label="PICK_DATE">
        <CardMenuHeaderTab title={formatMessage('_.tasks.reminder')} />
        <CardMenuBodyTab
          render={() => (
            <ReminderTimePicker
              minimum={minimum}
              timestamp={picked}
              isoWeekStartDay={isoWeekStartDay}
              onChange={setPicked}
              endPanelElement={
                <RemindMePanel
                  taskId={task.id}
                  times={times}
                  onReminderClick={remindAt}
                  onOpenRecurringReminder={onOpenRecurringReminder}
                />
              }
            />
          )}
        />
        <CardMenuButtonsBarFooterTab {...footer} />
      </CardMenuTab>
    </CardMenu>
  );
}
