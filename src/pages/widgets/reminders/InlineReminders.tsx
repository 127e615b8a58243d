/*
 * Connects the reminder controls of a task with the dialog that edits its reminder. The controls
 * call an opener, which stores a snapshot of the task in `menu`, and the dialog edits that
 * snapshot and returns the result to `save`. Saving, deleting and the alarm switch all pass
 * through `emitIfChanged`, which compares the result with the current task and calls `onUpdate`
 * only for a difference. The component never changes the task itself, so the parent has to pass
 * the updated one back in.
 */
import { type ReactNode, type RefObject, useState } from 'react';
import { useUserSettingsIsoWeekStartDay } from '../../../i18n/formatSettings/useUserSettingsIsoWeekStartDay';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { NOT_INITIALIZED_ID } from '../../../model/records/NOT_INITIALIZED_ID';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { type AnalyticsExtras, useAnalytics } from '../../analytics/AnalyticsProvider';
import { confirmSeriesEnd } from '../../data/reminders/confirmSeriesEnd';
import { ReminderUtils2 } from '../../data/reminders/ReminderUtils2';
import type { TaskReminder } from '../../data/reminders/TaskReminder';
import { canTaskReminderAlarm } from '../../data/tasks/taskPredicates';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useNow } from '../../kit/hooks/useNow';
import { areTasksReminderEqual, changeReminder } from './changeReminder';
import { TaskAlertReminderText } from './TaskAlertReminderText';

/**
 * Created once at module level, so all editors share one load of the dialog code. It is requested
 * when a menu is first opened.
 */
const modalModule = new LazyModule(() => import('./InlineRemindersModal'));

/**
 * Partial because a task that doesn't repeat has no event here. `track` ignores the resulting
 * undefined.
 */
const REPEAT_EVENTS: Partial<Record<TaskRepeatingMethod, string>> = {
  [TaskRepeatingMethod.TASK_REPEAT_DAY]: 'added_recurrence_daily',
  [TaskRepeatingMethod.TASK_REPEAT_WEEK]: 'added_recurrence_weekly',
  [TaskRepeatingMethod.TASK_REPEAT_MONTH]: 'added_recurrence_monthly',
  [TaskRepeatingMethod.TASK_REPEAT_YEAR]: 'added_recurrence_yearly',
};

interface Opener {
  /** The element that the dialog's opening animation starts from. */
  fromRef?: RefObject<Element | null> | undefined;
}

/** The open menu, with a snapshot of the task so that store updates don't disturb the edit. */
export interface OpenReminderMenu extends Opener {
  readonly kind: 'oneTime' | 'repeat';
  readonly task: TaskRecord;
}

export interface InlineRemindersControls {
  canTaskReminderAlarm: boolean;
  doesAlarm: boolean;
  disabled: boolean;
  reminderText: ReactNode;
  isReminder: boolean;
  isRepeatReminder: boolean;
  setDoesAlarm: (isOn: boolean) => void;
  /** Opens the one-time or the repeat menu, depending on the task's reminder. */
  editReminder: (opener: Opener) => void;
  setCustomOneTimeReminder: (opener?: Opener) => void;
  setCustomRepeateReminder: (opener?: Opener) => void;
}

export interface InlineRemindersProps {
  task: TaskRecord;
  /** Called only if the reminder has changed. */
  onUpdate: (reminder: Omit<TaskReminder, 'status'>) => void;
  /**
   * Handed on to `children`, which apply it to their own controls.
   */
  disabled?: boolean | undefined;
  initialNow?: number | undefined;
  children: (controls: InlineRemindersControls) => ReactNode;
}

/** Owns the reminder dialog of a task. `children` renders the controls that open the dialog. */
export function InlineReminders({
  task,
  onUpdate,
  disabled = false,
  initialNow,
  children,
}: InlineRemindersProps) {
  const now = useNow({ initialNow });
  const isoWeekStartDay = useUserSettingsIsoWeekStartDay();
  const analytics = useAnalytics();
  const [menu, setMenu] = useState<OpenReminderMenu | null>(null);
  const modal = useLazyModule(modalModule, menu !== null);

  const isRepeatReminder = ReminderUtils2.isRepeatReminder(task, now);
  const isReminder =
    isRepeatReminder ||
    ReminderUtils2.isOneTimeReminder(task) ||
    ReminderUtils2.isOneTimeSomedayReminder(task);

  const track = (event: string | undefined, extras?: AnalyticsExtras) => {
    // A task that hasn't got its real ID yet sends no events, because they would carry a
    // meaningless ID.
    if (event && task.id !== NOT_INITIALIZED_ID) analytics?.track(event, { extra_str1: task.id, ...extras });
  };
  const emitIfChanged = (edited: TaskRecord) => {
    const { alert, dueDate, repeatingMethod } = edited;
    // Compares with the current `task` prop and not with the snapshot in `menu`, so an edit that
    // matches the latest state emits nothing.
    if (!areTasksReminderEqual(edited, task)) onUpdate({ alert, dueDate, repeatingMethod });
  };
  const close = () => setMenu(null);

  const openRepeatMenu = (opener?: Opener, startTime?: number) => {
    track('task_reminders_tapped_recurrence');
    // A time picked in the one-time menu becomes the start of a new series. A task that already
    // repeats keeps its own start.
    const isNewStart = startTime !== undefined && !isRepeatReminder;
    const source = isNewStart
      ? changeReminder(task, (reminder) => ReminderUtils2.setOneTimeReminder(reminder, startTime))
      : task;
    // When the one-time menu leads here there is no opener, so the element that opened that menu
    // is kept for the animation.
    setMenu({ kind: 'repeat', task: source, fromRef: (opener ?? menu)?.fromRef });
  };
  const save = async (edited: TaskRecord) => {
    // The dialog for a one-time reminder doesn't show that the task repeats.
    if (isRepeatReminder && edited.repeatingMethod === TaskRepeatingMethod.TASK_REPEAT_OFF) {
      // Asked before anything is tracked or emitted. Declining returns early without `close`, so
      // the menu stays open with the user's edit.
      if (!(await confirmSeriesEnd(edited.dueDate ? 'oneTimeReminder' : 'noDueDate'))) return;
    }
    // The open menu decides which event is sent, and it is sent even if the reminder turns out to
    // be unchanged.
    if (menu?.kind === 'repeat') track(REPEAT_EVENTS[edited.repeatingMethod]);
    else track('added_time_reminder', { extra_str3: 'existing_task' });
    // An overdue task stays due until it is completed, but a newly chosen time that has passed would never ring.
    const isNewTime = edited.dueDate !== task.dueDate;
    // For example, if a reminder rang today at 9:00 and only a weekly rule is added, the due date
    // is unchanged and stays at 9:00 today. A different due date goes through
    // `moveToUpcomingOccurrence`.
    emitIfChanged(
      isNewTime
        ? changeReminder(edited, (reminder) => ReminderUtils2.moveToUpcomingOccurrence(reminder, now))
        : edited,
    );
    close();
  };
  // Unlike `save`, this ends a series without a question. It starts from the current task, so
  // edits made in the open menu are dropped.
  const remove = () => {
    track(isRepeatReminder ? 'removed_recurrence' : 'removed_time_reminder');
    emitIfChanged(changeReminder(task, (reminder) => ReminderUtils2.removeReminder(reminder, 0)));
    close();
  };

  return (
    <>
      {children({
        canTaskReminderAlarm: canTaskReminderAlarm(
          task.dueDate,
          task.repeatingMethod,
          task.alert?.repeatEndsOn,
          now,
        ),
        doesAlarm: ReminderUtils2.isAlarmOn(task),
        disabled,
        reminderText: <TaskAlertReminderText task={task} now={now} isoWeekStartDay={isoWeekStartDay} />,
        isReminder,
        isRepeatReminder,
        // Takes effect at once, without the dialog. A repeating task keeps its rule when the alarm
        // is switched off.
        setDoesAlarm: (isOn) => {
          track('toggled_time_reminder', { extra_str2: isOn ? 'ON' : 'OFF' });
          emitIfChanged(changeReminder(task, isOn ? ReminderUtils2.setAlarmOn : ReminderUtils2.setAlarmOff));
        },
        editReminder: ({ fromRef }) => {
          track(isRepeatReminder ? 'tapped_edit_recurring_reminder' : 'tapped_edit_time_reminder');
          setMenu({ kind: isRepeatReminder ? 'repeat' : 'oneTime', task, fromRef });
        },
        // Opens the one-time menu even if the task repeats. This is how `save` can receive an edit
        // that would end a series.
        setCustomOneTimeReminder: (opener) => {
          track('task_reminders_tapped_set_time');
          track('selected_custom_time_reminder');
          setMenu({ kind: 'oneTime', task, fromRef: opener?.fromRef });
        },
        setCustomRepeateReminder: openRepeatMenu,
      })}
      {modal && (
        <modal.InlineRemindersModal
          menu={menu}
          now={now}
          isoWeekStartDay={isoWeekStartDay}
          isReminder={isReminder}
          isRepeatReminder={isRepeatReminder}
          onOpenRepeatMenu={(startTime) => openRepeatMenu(undefined, startTime)}
          onLeaveRepeatMenu={() => setMenu(menu && { ...menu, kind: 'oneTime' })}
          onUpdate={(edited) => void save(edited)}
          onDelete={remove}
          onClose={close}
        />
      )}
    </>
  );
}
