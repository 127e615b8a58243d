import { Ellipsis, X } from 'lucide-react';
import { type MouseEvent, memo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { isRepeatReminder } from '../../data/reminders/TaskReminder';
import { IconButton } from '../../kit/buttons/IconButton';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { TaskItemCheckbox } from '../../kit/toggles/TaskItemCheckbox';
import { classNames } from '../../kit/utils/classNames';
import { TaskItemBreadcrumbs } from './TaskItemBreadcrumbs';
import type { TaskItemDialogRequest } from './TaskItemDialogs';
import { TaskItemIndicators } from './TaskItemIndicators';
import { TaskItemIndicatorsCompact } from './TaskItemIndicatorsCompact';
import { TaskItemMenu } from './TaskItemMenu';
import type { TaskStatusChange } from './taskDropTarget';
import { useDisplayedStatus } from './useDisplayedStatus';
import './TaskItem.css';

const COMPONENT = 'tasks_tab';

const dialogsModule = new LazyModule(() => import('./TaskItemDialogs'));

export interface TaskItemProps {
  task: TaskRecord;
  now: number;
  /** "card" in columns. */
  theme?: 'default' | 'card' | undefined;
  layout?: 'default' | 'compact' | undefined;
  isBatchMode?: boolean | undefined;
  /** Opened, or part of the selection. */
  isSelected?: boolean | undefined;
  /** Only its place shows: the task hangs on the pointer. */
  isBlank?: boolean | undefined;
  /** In a long list the arrow keys lead from row to row, and Tab stops in one of them only. */
  isTabStop?: boolean | undefined;
  isCategoryNameVisible?: boolean | undefined;
  /** The task's list, to show a link to it. */
  breadcrumbsCategory?: CategoryRecord | null | undefined;
  /** Shows a tick at once and reports it a moment later. */
  delayStatusChange?: boolean | undefined;
  onSelect: (taskId: string) => void;
  onStatusChange: TaskStatusChange;
}

/** What the row or card of a task shows and does. */
export const TaskItem = memo(function TaskItem({
  task,
  now,
  theme = 'default',
  layout = 'default',
  isBatchMode = false,
  isSelected = false,
  isBlank = false,
  isTabStop = true,
  isCategoryNameVisible = false,
  breadcrumbsCategory,
  delayStatusChange = false,
  onSelect,
  onStatusChange,
}: TaskItemProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { id, title } = task;
  const [status, changeStatus] = useDisplayedStatus(task.status, delayStatusChange, (next) =>
    onStatusChange(id, next),
  );
  const isChecked = status === TaskStatus.CHECKED;
  const isEnabled = !isBatchMode || !isChecked;
  const isCompact = layout === 'compact';
  const tabIndex = isTabStop ? undefined : -1;
  const menu = useContextMenu({ enabled: !isChecked });
  const titleRef = useRef<HTMLButtonElement>(null);
  const [request, setRequest] = useState<TaskItemDialogRequest>();
  const dialogs = useLazyModule(dialogsModule, menu.isOpen || !!request);
  if (isChecked && menu.isOpen) menu.close();

  const select = () => {
    if (!isEnabled) return;
    analytics?.track('task_tapped', { extra_str1: id, extra_str2: COMPONENT });
    onSelect(id);
  };
  const check = (next: boolean) => {
    analytics?.track(next ? 'checked_task' : 'unchecked_task', {
      extra_str1: id,
      extra_str2: JSON.stringify({ component: COMPONENT, method: 'checkbox' }),
    });
    changeStatus(next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED);
  };
  const pressEndButton = (event: MouseEvent) => {
    event.stopPropagation();
    if (!isChecked) return menu.open(event);
    analytics?.track('completed_task', { extra_str1: id });
    onStatusChange(id, TaskStatus.DONE);
  };

  const breadcrumbs = breadcrumbsCategory && (
    <TaskItemBreadcrumbs
      category={breadcrumbsCategory}
      isShort={isCompact}
      disabled={isBatchMode}
      tabIndex={tabIndex}
    />
  );
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the title is the button; the row only makes it larger. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the title takes the keys. */}
      <div
        {...menu.rootProps}
        className={classNames(
          'TaskItem',
          theme === 'card' && 'TaskItem--themeCard',
          isCompact && 'TaskItem--compact',
          isChecked && 'TaskItem--isChecked',
          isSelected && 'TaskItem--isSelected',
          isBlank && 'TaskItem--isBlank',
          menu.isOpen && 'TaskItem--hasMenu',
          !isEnabled && 'TaskItem--isDisabled',
          theme === 'card' &&
            status !== task.status &&
            (isChecked ? 'TaskItem--themeCard__goingDown' : 'TaskItem--themeCard__goingUp'),
        )}
        onClick={select}
      >
        <span className="TaskItem__checkbox" onPointerDown={preventParentDrag}>
          <TaskItemCheckbox
            theme="secondary"
            checked={isChecked}
            disabled={isBatchMode}
            tabIndex={tabIndex}
            onClick={check}
          />
        </span>
        <div className="TaskItem__main">
          {!isCompact && breadcrumbs}
          <button
            type="button"
            ref={titleRef}
            className="TaskItem__title"
            dir="auto"
            data-private="lipsum"
            data-row-focus
            tabIndex={tabIndex}
            aria-disabled={!isEnabled || undefined}
            aria-pressed={isBatchMode ? isSelected : undefined}
            aria-current={(!isBatchMode && isSelected) || undefined}
          >
            {title}
          </button>
          {isCompact && <TaskItemIndicatorsCompact task={task} now={now} breadcrumbs={breadcrumbs} />}
          {!isCompact && task.status === TaskStatus.UNCHECKED && (
            <TaskItemIndicators
              task={task}
              now={now}
              theme={theme}
              isCategoryNameVisible={isCategoryNameVisible}
            />
          )}
        </div>
        <span className="TaskItem__button" onPointerDown={preventParentDrag}>
          <IconButton
            size="small"
            tabIndex={tabIndex}
            disabled={!isEnabled}
            aria-label={formatMessage(isChecked ? '_.buttons.delete' : '_.buttons.more-options')}
            aria-expanded={isChecked ? undefined : menu.isOpen}
            onClickNative={pressEndButton}
          >
            {isChecked ? <X aria-hidden /> : <Ellipsis aria-hidden />}
          </IconButton>
        </span>
      </div>
      {menu.renderMenu(
        <TaskItemMenu
          isRepeating={isRepeatReminder(task, now)}
          onChoose={(dialog) => {
            // The dialog gives the focus back to it: the menu's button hides when the pointer leaves.
            titleRef.current?.focus();
            menu.close();
            setRequest({ dialog });
          }}
        />,
      )}
      {request && dialogs && <dialogs.TaskItemDialogs task={task} request={request} />}
    </>
  );
});
