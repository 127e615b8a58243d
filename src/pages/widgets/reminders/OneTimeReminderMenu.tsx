import { isSameDay } from 'date-fns';
import { useMemo, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { setHourOf } from '../../../model/utils/localTime';
import { getMorning, OneTimeReminderPickerTimes } from '../../data/reminders/OneTimeReminderPickerTimes';
import { correctPickedTime, getMinimumCustomTimestamp } from '../../data/reminders/oneTimeReminder';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { EnterSubmits } from './EnterSubmits';
import { ReminderTimePicker } from './ReminderTimePicker';
import { RemindMePanel_, type RemindMePanelProps } from './RemindMePanel';
import { type ReminderFooterOptions, useReminderFooter } from './useReminderFooter';

interface OneTimeReminderMenuProps
  extends Pick<RemindMePanelProps, 'taskId'>,
    Omit<ReminderFooterOptions, 'onSet'> {
  title: string;
  now: number;
  /** Defaults to the earliest allowed time. */
  initialTime?: number | null | undefined;
  /** Called on every change in the calendar, before the user confirms. */
  onPick?: ((time: number) => void) | undefined;
  /** Called with the confirmed time or a preset's time. Null means "Someday". */
  onRemindAt: (time: number | null) => void;
  /** Called instead of `onRemindAt` if the user confirms without having picked a time. */
  onConfirmUnchanged?: (() => void) | undefined;
  /** Called with the time that the user has picked but not confirmed, if any. */
  onOpenRecurringReminder?: ((pickedTime: number | undefined) => void) | undefined;
}

/** A calendar and presets for choosing the time of a one-time reminder. */
export function OneTimeReminderMenu({
  title,
  now,
  initialTime,
  taskId,
  onPick,
  onRemindAt,
  onConfirmUnchanged,
  onOpenRecurringReminder,
  ...footerOptions
}: OneTimeReminderMenuProps) {
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const minimum = getMinimumCustomTimestamp(now);
  const [picked, setPicked] = useState<number>();
  const time = picked ?? correctPickedTime(initialTime ?? 0, now);
  // The presets don't depend on the picked time, so they aren't rendered again while it changes.
  const times = useMemo(
    () => new OneTimeReminderPickerTimes({ now, isoWeekStartDay }),
    [now, isoWeekStartDay],
  );
  const remindAt = useStableCallback(onRemindAt);
  const openRecurringReminder = useStableCallback(() => onOpenRecurringReminder?.(picked));
  const pick = (changed: number) => {
    // The earliest allowed time is no hour for another day. A reminder that has rung keeps its own there.
    const isOnlyDay = picked === undefined && !isSameDay(changed, time);
    const chosen = isOnlyDay ? setHourOf(changed, initialTime || getMorning(changed)) : changed;
    onPick?.(chosen);
    setPicked(chosen);
  };
  const confirm = () => {
    if (picked === undefined && onConfirmUnchanged) onConfirmUnchanged();
    // `now` may be the time at which the menu was opened, and a time that has passed since would never ring.
    else onRemindAt(correctPickedTime(time, Date.now()));
  };
  const footer = useReminderFooter({ ...footerOptions, onSet: confirm });

  const renderPicker = () => (
    <ReminderTimePicker
      minimum={minimum}
      timestamp={time}
      isoWeekStartDay={isoWeekStartDay}
      onChange={pick}
      endPanelElement={
        <RemindMePanel_
          taskId={taskId}
          times={times}
          onReminderClick={remindAt}
          onOpenRecurringReminder={onOpenRecurringReminder && openRecurringReminder}
        />
      }
    />
  );
  return (
    <EnterSubmits>
      <CardMenu active="PICK_DATE">
        <CardMenuTab label="PICK_DATE">
          <CardMenuHeaderTab title={title} />
          <CardMenuBodyTab render={renderPicker} />
          <CardMenuButtonsBarFooterTab {...footer} submitId="set" />
        </CardMenuTab>
      </CardMenu>
    </EnterSubmits>
  );
}
