/*
 * Renders the row of an entry that refers to a task, together with the task's menu and dialogs.
 * Status and pin changes go through useMyDayRow to the list, while dialogs are chosen in the menu
 * and kept as a request in local state. The dialogs' code is loaded separately.
 */
import { useState } from 'react';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { confirmOpenSubItems } from '../../../data/cards/confirmOpenSubItems';
import { isRepeatReminder } from '../../../data/reminders/TaskReminder';
import { useSyncContext } from '../../../data/store/SyncContext';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { needsConfirmation } from '../../../widgets/subTasks/useChangeTaskStatus';
import type { TaskItemDialogRequest } from '../../../widgets/taskRow/TaskItemDialogs';
import { TaskItemMenu } from '../../../widgets/taskRow/TaskItemMenu';
import { MyDayTaskBreadcrumbs } from '../MyDayBreadcrumbs';
import { MyDayEntry, type MyDayRowProps } from './MyDayEntry';
import { MyDayEntryTaskIndicators } from './MyDayEntryTaskIndicators';
import { useMyDayRow } from './useMyDayRow';

const dialogsModule = new LazyModule(() => import('../../../widgets/taskRow/TaskItemDialogs'));

/** The row of one of the user's own tasks. Checking it checks the task. */
export function MyDayEntryTask(props: MyDayRowProps) {
  const analytics = useAnalytics();
  const client = useSyncContext();
  const task = useSyncQueryModelById('task', props.model.referencedObjectId);
  const row = useMyDayRow(props.model);
  const [request, setRequest] = useState<TaskItemDialogRequest>();
  // An open menu already asks for the dialogs, before one is chosen. The request then keeps asking
  // after the menu has closed. It is a new object for each choice, so choosing the same dialog
  // twice still changes the state.
  const dialogs = useLazyModule(dialogsModule, row.menu.isOpen || !!request);
  // Must come after the hooks, whose number may not vary between renders.
  if (!task) return null;

  // For a sub-task the event carries its own id, while the list is given the parent's.
  const open = (event: string) => {
    analytics?.track(event, { extra_str1: task.id, extra_str2: 'myday' });
    // A sub-task has no pane of its own.
    row.list?.onSelect(task.parentGlobalTaskId || task.id);
  };
  // Only checking can need a confirmation, and if the user declines, the entry stays as it was.
  // Without that need the `await` is skipped and the change is made at once. No follow-up is
  // requested, so the row does not become a ghost.
  const check = async (checked: boolean) => {
    const mustConfirm = checked && needsConfirmation(client, task.id, TaskStatus.CHECKED);
    if (!mustConfirm || (await confirmOpenSubItems())) row.setChecked(checked);
  };
  return (
    <>
      <MyDayEntry
        {...props}
        row={row}
        title={task.title}
        breadcrumbs={
          <MyDayTaskBreadcrumbs categoryId={task.categoryId} tabIndex={props.isTabStop ? undefined : -1} />
        }
        details={<MyDayEntryTaskIndicators task={task} />}
        hasMenu
        onCheck={check}
        onOpen={() => open('task_tapped')}
        onFileDragOver={() => open('task_opened_by_dragging_files_over')}
      />
      {row.menu.renderMenu(
        <TaskItemMenu
          taskId={task.id}
          isRepeating={isRepeatReminder(task, Date.now())}
          pin={{ isPinned: row.isPinned, toggle: row.togglePin }}
          hideMenu={row.hideMenu}
          onChoose={(dialog) => setRequest({ dialog })}
        />,
      )}
      {request && dialogs && <dialogs.TaskItemDialogs task={task} request={request} />}
    </>
  );
}
