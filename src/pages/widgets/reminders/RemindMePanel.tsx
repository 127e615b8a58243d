/*
 * Lists preset times for a reminder and, if the caller supports it, an entry for recurring
 * reminders. The times are worked out elsewhere and arrive in `times`; each row looks up its own
 * by property name. A click is first reported to analytics and then passed to the caller with the
 * time and the preset's name.
 */
import { CalendarArrowUp, CircleDashed, Clock, Repeat, Sunrise } from 'lucide-react';
import { memo } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import type { OneTimeReminderPickerTimes } from '../../data/reminders/OneTimeReminderPickerTimes';
import { CardMenuSectionItem } from '../../kit/menus/cardMenu/CardMenuSectionItem';
import './RemindMePanel.css';

/**
 * `time` is the name of a property of `times`, and `name` goes to analytics and the caller. `as
 * const` keeps both as literal types, which `ReminderPresetName` and the lookup `times[time]`
 * depend on.
 */
const PRESETS = [
  { name: 'later_today', time: 'laterTodayTimestamp', text: '_.reminders.laterToday', Icon: Clock },
  { name: 'tomorrow', time: 'tomorrowTimestamp', text: 'RemindMePanel.reminders.tomorrow', Icon: Sunrise },
  { name: 'next_week', time: 'nextWeekTimestamp', text: '_.reminders.nextWeek', Icon: CalendarArrowUp },
  { name: 'someday', time: 'somedayTimestamp', text: '_.reminders.someday', Icon: CircleDashed },
] as const;

export type ReminderPresetName = (typeof PRESETS)[number]['name'];

export interface RemindMePanelProps {
  taskId: string;
  times: OneTimeReminderPickerTimes;
  /** The time is null for "Someday". */
  onReminderClick: (time: number | null, presetName: ReminderPresetName) => void;
  /**
   * Without this callback the recurring entry isn't rendered.
   */
  onOpenRecurringReminder?: (() => void) | undefined;
}

/** The reminder presets, such as "Tomorrow" and "Next week". */
export function RemindMePanel({
  taskId,
  times,
  onReminderClick,
  onOpenRecurringReminder,
}: RemindMePanelProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // Only "later today" can be missing; the other presets don't depend on the hour here.
  const presets = PRESETS.filter(({ name }) => name !== 'later_today' || times.isLaterTodayVisible);
  return (
    <div className="RemindMePanel">
      {presets.map(({ name, time, text, Icon }) => (
        <CardMenuSectionItem
          key={name}
          icon={<Icon aria-hidden />}
          onClick={() => {
            // Analytics may be absent. The event is then skipped, and the click still sets the
            // reminder.
            analytics?.track('selected_preset_time_reminder', { extra_str1: taskId, extra_str2: name });
            onReminderClick(times[time], name);
          }}
        >
          {formatMessage(text)}
        </CardMenuSectionItem>
      ))}
      {onOpenRecurringReminder && (
        <div className="RemindMePanel__recurring">
          <CardMenuSectionItem icon={<Repeat aria-hidden />} onClick={() => onOpenRecurringReminder()}>
            {formatMessage('_.reminders.recurring')}
          </CardMenuSectionItem>
        </div>
      )}
    </div>
  );
}

/**
 * Skips rendering while the props are shallowly equal, so it helps only if callers keep `times`
 * and the callbacks stable. `OneTimeReminderMenu` does so with `useMemo` and `useStableCallback`;
 * an inline arrow function would undo it.
 */
export const RemindMePanel_ = memo(RemindMePanel);
