import { type ReactNode, type Ref, useImperativeHandle, useRef } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { InlineRemindersControls } from './InlineReminders';
import { InlineRemindersReminder } from './InlineRemindersReminder';

export interface InlineRemindersPanelHandle {
  /** Does nothing while the task has no reminder. */
  focus(): void;
  setCustomOneTimeReminder(): void;
}

interface InlineRemindersPanelProps extends InlineRemindersControls {
  /** Draws the frame. With a reminder the content holds controls, so the frame must not be a button then. */
  children: (content: ReactNode) => ReactNode;
  ref?: Ref<InlineRemindersPanelHandle> | undefined;
}

/** The task's reminder, or the offer to set one. */
export function InlineRemindersPanel({ children, ref, ...controls }: InlineRemindersPanelProps) {
  const row = useRef<{ focus(): void }>(null);
  useImperativeHandle(ref, () => ({
    focus: () => row.current?.focus(),
    setCustomOneTimeReminder: () => controls.setCustomOneTimeReminder(),
  }));
  return children(
    controls.isReminder ? (
      <InlineRemindersReminder {...controls} ref={row} />
    ) : (
      <FormattedMessage id="InlineRemindersPanel.remindMe" />
    ),
  );
}
