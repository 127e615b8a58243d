/*
 * Offers reminder presets, a custom time and "Someday" as toggle buttons for the task draft of the
 * parent. A click goes through `handleClick`, which removes the reminder, opens the picker or
 * calls `choose`. The reminder itself lives in the parent, while `chosen` here only records which
 * button is pressed, so the two have to change together. All times are computed from `now`, not
 * from the current clock.
 */
import { Calendar, CalendarDays, Check, CircleDashed, Clock, type LucideIcon, Sunrise } from 'lucide-react';
import { useRef, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { OneTimeReminderPickerTimes } from '../../data/reminders/OneTimeReminderPickerTimes';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { getButtonLook } from '../../kit/buttons/buttonLook';
import { BackdropModal } from '../../kit/modals/BackdropModal';
import { classNames } from '../../kit/utils/classNames';
import { createOneTimeReminder } from '../../widgets/reminders/changeReminder';
import { CustomDateTooltip } from './CustomDateTooltip';
import { createNoReminder } from './createNoReminder';
import './NewTaskWindowReminders.css';

/**
 * The first three are the keys of `presets`. `handleClick` deals with the other two before it
 * looks up a time there.
 */
type Choice = 'later_today' | 'tomorrow' | 'next_week' | 'custom' | 'someday';

interface NewTaskWindowRemindersProps {
  taskId: string;
  reminder: TaskReminder;
  now: number;
  onChange: (reminder: TaskReminder) => void;
}

/** A button for each reminder preset. Clicking the selected button again removes the reminder. */
export function NewTaskWindowReminders({ taskId, reminder, now, onChange }: NewTaskWindowRemindersProps) {
  const { formatDateAs, formatMessage, momentParams } = useI18n();
  const analytics = useAnalytics();
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  // The choice can't be derived from the due date: on the last day of the week, "Tomorrow" and "Next week"
  // are the same time.
  const [chosen, setChosen] = useState<Choice | null>(null);
  // The picker starts at the due date of the current reminder, so after "Tomorrow" it proposes
  // that time. Without a due date, it starts at the next full hour after `now`.
  const [isCustomDatePickerVisible, setIsCustomDatePickerVisible] = useState(false);
  const customButton = useRef<HTMLButtonElement>(null);
  const customLabel = formatMessage('NewTaskModal.buttons.reminders.custom');
  // No other part of the window says which time was picked.
  const customTime =
    chosen === 'custom' && reminder.dueDate
      ? formatDateAs(reminder.dueDate, `${momentParams.date}, ${momentParams.time}`)
      : null;

  const times = new OneTimeReminderPickerTimes({ now, isoWeekStartDay });
  const presets = {
    later_today: times.laterTodayTimestamp,
    tomorrow: times.tomorrowTimestamp,
    next_week: times.nextWeekTimestamp,
  };

  // A null time stands for a task without a due date. Changing only one of the two would leave a
  // pressed button that doesn't match the reminder.
  const choose = (choice: Choice, time: number | null) => {
    setChosen(choice);
    onChange(createOneTimeReminder(time));
  };

  const handleClick = (choice: Choice) => {
    // This check comes first, so clicking "Custom" while it is pressed removes the time instead of
    // opening the picker. The due date then returns to the next full hour, such as 11:00 for a
    // window shown at 10:20.
    if (choice === chosen) {
      setChosen(null);
      onChange(createNoReminder(now));
    } else if (choice === 'custom') {
      // Reported when the picker opens, even if no time is set afterwards. `chosen` doesn't change
      // yet, so closing the picker keeps the previous choice.
      analytics?.track('selected_custom_time_reminder', { extra_str1: taskId });
      setIsCustomDatePickerVisible(true);
    } else if (choice === 'someday') {
      choose(choice, null);
    } else {
      analytics?.track('selected_preset_time_reminder', { extra_str1: taskId, extra_str2: choice });
      choose(choice, presets[choice]);
    }
  };

  // `label` replaces the visible text as the accessible name. The custom button needs it once a
  // time is picked, because its text is then only the date and time.
  const renderButton = (choice: Choice, Icon: LucideIcon, text: string, label?: string) => (
    <button
      ref={choice === 'custom' ? customButton : undefined}
      type="button"
      className={classNames(getButtonLook('soft'), 'NewTaskWindowReminders__button')}
      aria-label={label}
      aria-pressed={choice === chosen}
      onClick={() => handleClick(choice)}
    >
      {choice === chosen ? <Check aria-hidden /> : <Icon aria-hidden />}
      {text}
    </button>
  );

  return (
    <>
      {times.isLaterTodayVisible &&
        renderButton('later_today', Clock, formatMessage('_.reminders.laterToday'))}
      {renderButton('tomorrow', Sunrise, formatMessage('NewTaskModal.buttons.reminders.tomorrow'))}
      {renderButton('next_week', CalendarDays, formatMessage('_.reminders.nextWeek'))}
      {renderButton(
        'custom',
        Calendar,
        customTime ?? customLabel,
        customTime ? `${customLabel}: ${customTime}` : undefined,
      )}
      {renderButton('someday', CircleDashed, formatMessage('_.reminders.someday'))}
      <BackdropModal
        isVisible={isCustomDatePickerVisible}
        fromRef={customButton}
        onClose={() => setIsCustomDatePickerVisible(false)}
      >
        <CustomDateTooltip
          now={now}
          timestamp={reminder.dueDate ?? createNoReminder(now).dueDate}
          isoWeekStartDay={isoWeekStartDay}
          onChange={(time) => {
            // Only now does "Custom" become the pressed button, replacing any preset that was
            // chosen before.
            choose('custom', time);
            setIsCustomDatePickerVisible(false);
          }}
        />
      </BackdropModal>
    </>
  );
}
