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
  /**
   * Renders the wrapper around the content. If the task has a reminder, the content contains controls, so the
   * wrapper must not be a button.
   */
  children: (content: ReactNode) => ReactNode;
  ref?: Ref<InlineRemindersPanelHandle> | undefined;
}

/** Shows the task's reminder, or "Remind me" if it has none. */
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
