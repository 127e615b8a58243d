/*
 * Wraps the shared reminder editor for the task pane and saves what it reports. An existing
 * reminder is shown as a value with an icon, and otherwise a button offers to set one. Because a
 * save can swap one for the other, the component notes beforehand whether to bring the focus back,
 * and does so after the render.
 */
import { Bell, Repeat } from 'lucide-react';
import { type Ref, useLayoutEffect, useRef } from 'react';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncUpdateReminder } from '../../data/reminders/useSyncUpdateReminder';
import { CardButton } from '../../kit/buttons/tools/CardButton';
import { InlineReminders } from '../reminders/InlineReminders';
import { InlineRemindersPanel, type InlineRemindersPanelHandle } from '../reminders/InlineRemindersPanel';
import './TaskReminder.css';

interface TaskReminderProps {
  task: TaskRecord;
  disabled: boolean;
  /**
   * Lets the parent open the editor without a click, as the keyboard shortcut does.
   */
  reminderRef: Ref<InlineRemindersPanelHandle>;
}

/** Shows the task's due date or repeat rule and opens the reminder editor. */
export function TaskReminder({ task, disabled, reminderRef }: TaskReminderProps) {
  const updateReminder = useSyncUpdateReminder(task.id);
  const frame = useRef<HTMLDivElement>(null);
  const shouldRestoreFocus = useRef(false);
  // Setting or deleting the reminder replaces the button that the editor would return the focus to.
  useLayoutEffect(() => {
    // The effect runs after every render, so the flag is cleared at once and a later render can't
    // take the focus again.
    if (!shouldRestoreFocus.current) return;
    shouldRestoreFocus.current = false;
    // Leaves the focus alone if it is already inside, and otherwise moves it to the first button.
    if (!frame.current?.matches(':focus-within')) frame.current?.querySelector('button')?.focus();
  });

  return (
    <InlineReminders
      task={task}
      disabled={disabled}
      onUpdate={(reminder) => {
        // Must be read before the update, which may remove the focused element. Focus that is not
        // visible, as after most mouse clicks, is not restored.
        shouldRestoreFocus.current = document.activeElement?.matches(':focus-visible') ?? false;
        updateReminder(reminder);
      }}
    >
      {(controls) => (
        <div ref={frame} className="TaskReminder">
          <InlineRemindersPanel {...controls} ref={reminderRef}>
            {(content) =>
              controls.isReminder ? (
                <div className="TaskReminder__value">
                  {controls.isRepeatReminder ? <Repeat aria-hidden /> : <Bell aria-hidden />}
                  {content}
                </div>
              ) : (
                <CardButton
                  disabled={disabled}
                  icon={<Bell aria-hidden />}
                  onClick={() => controls.setCustomOneTimeReminder({ fromRef: frame })}
                >
                  {content}
                </CardButton>
              )
            }
          </InlineRemindersPanel>
        </div>
      )}
    </InlineReminders>
  );
}
