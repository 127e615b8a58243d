import { type FormEvent, useMemo, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { OneTimeReminderPickerTimes } from '../../data/reminders/OneTimeReminderPickerTimes';
import { getMinimumCustomTimestamp } from '../../data/reminders/oneTimeReminder';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { CardMenu } from '../../kit/menus/cardMenu/CardMenu';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../kit/menus/cardMenu/CardMenuTab';
import { ReminderTimePicker } from './ReminderTimePicker';
import { RemindMePanel_, type RemindMePanelProps } from './RemindMePanel';
import { type ReminderFooterOptions, useReminderFooter } from './useReminderFooter';

interface OneTimeReminderMenuProps
  extends Pick<RemindMePanelProps, 'taskId' | 'onOpenRecurringReminder'>,
    Omit<ReminderFooterOptions, 'onSet'> {
  title: string;
  now: number;
  /** Defaults to the earliest allowed time. */
  initialTime?: number | null | undefined;
  /** Called on every change in the calendar, before the user confirms. */
  onPick?: ((time: number) => void) | undefined;
  /** Called with the confirmed time or a preset's time. Null means "Someday". */
  onRemindAt: (time: number | null) => void;
}

/** A calendar and presets for choosing the time of a one-time reminder. */
export function OneTimeReminderMenu({
  title,
  now,
  initialTime,
  taskId,
  onPick,
  onRemindAt,
  onOpenRecurringReminder,
  ...footerOptions
}: OneTimeReminderMenuProps) {
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const minimum = getMinimumCustomTimestamp(now);
  const [picked, setPicked] = useState(initialTime || minimum);
  // The presets don't depend on the picked time, so they aren't rendered again while it changes.
  const times = useMemo(
    () => new OneTimeReminderPickerTimes({ now, isoWeekStartDay }),
    [now, isoWeekStartDay],
  );
  const remindAt = useStableCallback(onRemindAt);
  const openRecurringReminder = useStableCallback(() => onOpenRecurringReminder?.());
  const footer = useReminderFooter({ ...footerOptions, onSet: () => onRemindAt(Math.max(picked, minimum)) });

  const renderPicker = () => (
    <ReminderTimePicker
      minimum={minimum}
      timestamp={picked}
      isoWeekStartDay={isoWeekStartDay}
      onChange={(time) => {
        onPick?.(time);
        setPicked(time);
      }}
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
  // Enter in a field clicks the submit button, which does the rest.
  const handleSubmit = (event: FormEvent) => {
    event.preventDefault();
    event.stopPropagation();
  };
  return (
    <form style={{ display: 'contents' }} onSubmit={handleSubmit}>
      <CardMenu active="PICK_DATE">
        <CardMenuTab label="PICK_DATE">
          <CardMenuHeaderTab title={title} />
          <CardMenuBodyTab render={renderPicker} />
          <CardMenuButtonsBarFooterTab {...footer} submitId="set" />
        </CardMenuTab>
      </CardMenu>
    </form>
  );
}
