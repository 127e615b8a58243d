/*
 * Lets the user choose a one-time reminder, either from the time picker or from the ready-made
 * times beside it. The picker only changes local state, which the OK button sends; a ready-made
 * time is sent at once. Both ways meet in remindAt, which builds the reminder and passes it to
 * onUpdate. The moment of opening is the base for the minimum, the ready-made times and the
 * tracked minutes.
 */
import { differenceInMinutes } from 'date-fns';
import { useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/useUserSettingsIsoWeekStartDay';
import { type AnalyticsExtras, useAnalytics } from '../../auth/AnalyticsProvider';
import { OneTimeReminderPickerTimes } from '../../data/reminders/OneTimeReminderPickerTimes';
import { getMinimumCustomTimestamp } from '../../data/reminders/oneTimeReminder';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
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

const REMINDER_EXTRAS = { extra_str2: 'reminder_time', extra_double1: 0 };

interface SmartTypeQuickAddReminderModalProps {
  taskId: string;
  onCancel: () => void;
  onUpdate: (reminder: TaskReminder) => void;
}

/** Picks the reminder of a task that is still being typed. */
export function SmartTypeQuickAddReminderModal({
  taskId,
  onCancel,
  onUpdate,
}: SmartTypeQuickAddReminderModalProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  // Date.now is called once, on mount. Read on each render, the minimum would move on while the
  // user is choosing.
  const [now] = useState(Date.now);
  const minimum = getMinimumCustomTimestamp(now);
  // Starts at the minimum, so OK without any choice gives the earliest custom time.
  const [picked, setPicked] = useState(minimum);

  // The extras are spread last, so an event can replace the shared fields. The callback is stable,
  // which keeps the effect below from tracking the opening again on later renders.
  const track = useStableCallback((event: string, extras: AnalyticsExtras) =>
    analytics?.track(event, { extra_str1: taskId, extra_str3: 'quick_add_task', ...extras }),
  );
  useEffect(() => track('smart_type_context_menu_shown', REMINDER_EXTRAS), [track]);

  const pick = (time: number) => {
    // Counted as now minus the picked time, so times ahead are negative, and floor rounds away
    // from zero there: 90.5 minutes ahead gives -91.
    const minutes = differenceInMinutes(now, time, { roundingMethod: 'floor' });
    track('smart_type_custom_reminder_added', { extra_double1: minutes });
    setPicked(time);
  };
  // The time goes on as it came, null included; the limit is applied by the OK button alone.
  const remindAt = (time: number | null) => {
    track('smart_type_component_added', REMINDER_EXTRAS);
    onUpdate(createOneTimeReminder(time));
  };
  const times = new OneTimeReminderPickerTimes({ now, isoWeekStartDay });

  // OK sends the later of the picked time and the minimum: with 10:00 picked and a minimum of
  // 10:05, it sends 10:05.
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
              onChange={pick}
              endPanelElement={<RemindMePanel taskId={taskId} times={times} onReminderClick={remindAt} />}
            />
          )}
        />
        <CardMenuButtonsBarFooterTab
          options={['cancel', 'ok']}
          renderButton={(option) => formatMessage(option === 'ok' ? '_.buttons.ok' : '_.buttons.cancel')}
          onClick={(option) => (option === 'ok' ? remindAt(Math.max(picked, minimum)) : onCancel())}
        />
      </CardMenuTab>
    </CardMenu>
  );
}
