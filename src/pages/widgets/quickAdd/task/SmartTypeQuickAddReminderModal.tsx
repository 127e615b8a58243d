/*
 * Lets the user choose a one-time reminder for a task still being typed, and hands the result to
 * `onUpdate` as a reminder instead of saving it.
 */
import { differenceInMinutes } from 'date-fns';
import { useEffect, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { type AnalyticsExtras, useAnalytics } from '../../../analytics/AnalyticsProvider';
import type { TaskReminder } from '../../../data/reminders/TaskReminder';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { createOneTimeReminder } from '../../reminders/changeReminder';
import { OneTimeReminderMenu } from '../../reminders/OneTimeReminderMenu';

const REMINDER_EXTRAS = { extra_str2: 'reminder_time', extra_double1: 0 };

interface SmartTypeQuickAddReminderModalProps {
  taskId: string;
  onCancel: () => void;
  onUpdate: (reminder: TaskReminder) => void;
}

/** Picks the reminder of a task that has not been added yet. */
export function SmartTypeQuickAddReminderModal({
  taskId,
  onCancel,
  onUpdate,
}: SmartTypeQuickAddReminderModalProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // `Date.now` is passed uncalled, so React runs it on the first render and the menu and `pick`
  // keep the same reference time.
  const [now] = useState(Date.now);

  // `extras` is spread last, so an event can override the shared fields.
  const track = useStableCallback((event: string, extras: AnalyticsExtras) =>
    analytics?.track(event, { extra_str1: taskId, extra_str3: 'quick_add_task', ...extras }),
  );
  useEffect(() => track('smart_type_context_menu_shown', REMINDER_EXTRAS), [track]);

  const pick = (time: number) => {
    // The difference is `now` minus `time`, so a future time counts as negative. A time 90 seconds
    // ahead is -1.5 minutes, which `floor` turns into -2.
    const minutes = differenceInMinutes(now, time, { roundingMethod: 'floor' });
    track('smart_type_custom_reminder_added', { extra_double1: minutes });
  };
  // Closing is left to the parent, because this component holds no open state.
  const remindAt = (time: number | null) => {
    track('smart_type_component_added', REMINDER_EXTRAS);
    onUpdate(createOneTimeReminder(time));
  };

  return (
    <OneTimeReminderMenu
      title={formatMessage('_.text.pickDate')}
      confirmText="_.buttons.ok"
      now={now}
      taskId={taskId}
      onPick={pick}
      onRemindAt={remindAt}
      onCancel={onCancel}
    />
  );
}
