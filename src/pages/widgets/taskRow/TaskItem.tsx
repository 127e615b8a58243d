/*
 * Renders one task as a list row or card, with a checkbox, a title button, indicators and an end
 * button. A click on the row bubbles to `select`, while a checkbox click goes through
 * `changeStatus`, which may show the new status before the parent hears of it. The end button
 * opens the menu of an unchecked task but reports a checked one as `DONE`. A menu choice is stored
 * in `request`, which mounts the lazily loaded dialogs beside the row.
 */
import { Ellipsis, X } from 'lucide-react';
import { type MouseEvent, memo, useId, useRef, useState } from 'react';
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
import { classNames } from '../../kit/utils/classNames';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { TaskItemCheckbox } from '../checkbox/TaskItemCheckbox';
import { TaskItemBreadcrumbs } from './TaskItemBreadcrumbs';
import type { TaskItemDialogRequest } from './TaskItemDialogs';
import { TaskItemIndicators } from './TaskItemIndicators';
import { TaskItemIndicatorsCompact } from './TaskItemIndicatorsCompact';
import { TaskItemMenu } from './TaskItemMenu';
import type { TaskStatusChange } from './taskDropTarget';
import { useDisplayedStatus } from './useDisplayedStatus';
import './TaskItem.css';

const COMPONENT = 'tasks_tab';

/**
 * Created once at module level, so the rows share one loader for the dialogs.
 */
const dialogsModule = new LazyModule(() => import('./TaskItemDialogs'));

export interface TaskItemProps {
  task: TaskRecord;
  /**
   * The current time in milliseconds. It is passed down so that the overdue state, the date format
   * and the repeat check of a row use the same instant.
   */
  now: number;
  /** "card" is used in multi-column views. */
  theme?: 'default' | 'card' | undefined;
  /**
   * "compact" puts the breadcrumbs on the indicator line instead of above the title, and shows
   * indicators for checked tasks too.
   */
  layout?: 'default' | 'compact' | undefined;
  /**
   * Turns a click into a selection: the checkbox and breadcrumbs are disabled, and the title
   * reports its state as `aria-pressed` instead of `aria-current`.
   */
  isBatchMode?: boolean | undefined;
  /** Whether the task is open in the pane or part of the batch selection. */
  isSelected?: boolean | undefined;
  /** Shows an empty placeholder while the task is being dragged. */
  isBlank?: boolean | undefined;
  /** Only one row of a list is in the tab order; the arrow keys move between rows. */
  isTabStop?: boolean | undefined;
  /**
   * Has no effect in the compact layout, whose indicators do not show the list name.
   */
  isCategoryNameVisible?: boolean | undefined;
  /** If set, the row shows a link to this list. */
  breadcrumbsCategory?: CategoryRecord | null | undefined;
  /** Updates the checkbox immediately but calls `onStatusChange` after a short delay. */
  delayStatusChange?: boolean | undefined;
  onSelect: (taskId: string) => void;
  /**
   * Receives `CHECKED` or `UNCHECKED` from the checkbox, and `DONE` from the end button of a
   * checked row.
   */
  onStatusChange: TaskStatusChange;
}

/** A task, rendered as a list row or as a card. */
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
  // `status` is what the row displays and can run ahead of `task.status` while a delayed change is
  // pending. On a card, that difference selects the `goingDown` or `goingUp` class. The indicators
  // look at `task.status` instead, so they stay until the stored status changes.
  const [status, changeStatus] = useDisplayedStatus(task.status, delayStatusChange, (next) =>
    onStatusChange(id, next),
  );
  const isChecked = status === TaskStatus.CHECKED;
  // Only a checked row in batch mode is disabled: it cannot be selected, and its end button does
  // not respond. Outside batch mode, checked rows still open on click.
  const isEnabled = !isBatchMode || !isChecked;
  const isCompact = layout === 'compact';
  // With -1, the row's controls leave the tab order but can still be focused from code, which
  // `focusTitle` and the arrow keys need. `undefined` keeps the default order.
  const tabIndex = isTabStop ? undefined : -1;
  // A checked row has no menu, since its end button does something else.
  const menu = useContextMenu({ enabled: !isChecked });
  const titleRef = useRef<HTMLButtonElement>(null);
  // Connects the title's `aria-describedby` with the indicators, so that a screen reader can read
  // them along with the title.
  const detailsId = useId();
  // This is set but never reset, so the dialogs stay mounted after the first choice. Each choice
  // creates a new object, which lets the same dialog open twice in a row.
  const [request, setRequest] = useState<TaskItemDialogRequest>();
  // Opening the menu already starts the loading, before a dialog is chosen. `request` keeps the
  // module in use once the menu has closed.
  const dialogs = useLazyModule(dialogsModule, menu.isOpen || !!request);
  // The task can become checked while its menu is open, for example through a change from
  // elsewhere. Testing `isOpen` stops this from repeating on the next render.
  if (isChecked && menu.isOpen) menu.close();

  // The title button has no click handler of its own. Pressing Enter or Space on it produces a
  // click that bubbles to the row and ends up here.
  const select = () => {
    if (!isEnabled) return;
    analytics?.track('task_tapped', { extra_str1: id, extra_str2: COMPONENT });
    onSelect(id);
  };
  /** A press beside the title also focuses the title, so that the arrow keys go on from this row. */
  const focusTitle = (event: MouseEvent<HTMLElement>) => {
    // Buttons and links keep their own focus behaviour. The test is for `Element` because the
    // target may be an SVG icon, which is not an `HTMLElement`.
    if (event.target instanceof Element && event.target.closest('button, a')) return;
    // Otherwise, the browser would take the focus away again.
    event.preventDefault();
    // Without `preventScroll`, a press on a partly visible row could scroll the list under the
    // pointer.
    titleRef.current?.focus({ preventScroll: true });
  };
  const check = (next: boolean) => {
    analytics?.track(next ? 'checked_task' : 'unchecked_task', {
      extra_str1: id,
      extra_str2: JSON.stringify({ component: COMPONENT, method: 'checkbox' }),
    });
    // Goes through the displayed status, so the checkbox reacts at once even if
    // `delayStatusChange` holds the report back.
    changeStatus(next ? TaskStatus.CHECKED : TaskStatus.UNCHECKED);
  };
  const handleEndButtonClick = (event: MouseEvent) => {
    // Otherwise, the click would reach the row and select the task as well.
    event.stopPropagation();
    if (!isChecked) return menu.open(event);
    ignoreDoubleClick();
    analytics?.track('completed_task', { extra_str1: id });
    // Calls the prop directly instead of `changeStatus`, so `DONE` is neither delayed nor
    // displayed first.
    onStatusChange(id, TaskStatus.DONE);
  };

  // Built once because the layouts place it differently: above the title by default, or inside the
  // compact indicators. It is disabled in batch mode so that a click there selects the task.
  const breadcrumbs = breadcrumbsCategory && (
    <TaskItemBreadcrumbs
      category={breadcrumbsCategory}
      isShort={isCompact}
      disabled={isBatchMode}
      tabIndex={tabIndex}
    />
  );
  // The menu and dialogs are siblings of the row, not children. React events bubble along the
  // component tree, so a click inside them would otherwise run the row's `onClick`.
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the row only enlarges the title button. */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the title button handles the keyboard. */}
      <div
        {...menu.rootProps}
        className={classNames(
          'TaskItem u-row',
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
        onMouseDown={focusTitle}
        onClick={select}
      >
        <span className="TaskItem__checkbox" onPointerDown={preventParentDrag}>
          <TaskItemCheckbox
            theme="secondary"
            checked={isChecked}
            disabled={isBatchMode}
            selectsRow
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
            aria-describedby={detailsId}
            aria-disabled={!isEnabled || undefined}
            aria-pressed={isBatchMode ? isSelected : undefined}
            aria-current={(!isBatchMode && isSelected) || undefined}
          >
            {title}
          </button>
          {isCompact && (
            <TaskItemIndicatorsCompact id={detailsId} task={task} now={now} breadcrumbs={breadcrumbs} />
          )}
          {!isCompact && task.status === TaskStatus.UNCHECKED && (
            <TaskItemIndicators
              id={detailsId}
              task={task}
              now={now}
              theme={theme}
              isCategoryNameVisible={isCategoryNameVisible}
            />
          )}
        </div>
        <span
          className={classNames('TaskItem__button', !isChecked && 'u-row-tool')}
          onPointerDown={preventParentDrag}
        >
          <IconButton
            size="small"
            tabIndex={tabIndex}
            disabled={!isEnabled}
            aria-label={formatMessage(isChecked ? '_.buttons.delete' : '_.buttons.more-options')}
            aria-expanded={isChecked ? undefined : menu.isOpen}
            onClickNative={handleEndButtonClick}
          >
            {isChecked ? <X aria-hidden /> : <Ellipsis aria-hidden />}
          </IconButton>
        </span>
      </div>
      {menu.renderMenu(
        <TaskItemMenu
          isRepeating={isRepeatReminder(task, now)}
          taskId={id}
          hideMenu={() => {
            // A dialog returns the focus to the title, since the menu button is hidden without hover.
            titleRef.current?.focus();
            menu.close();
          }}
          onChoose={(dialog) => setRequest({ dialog })}
        />,
      )}
      {request && dialogs && <dialogs.TaskItemDialogs task={task} request={request} />}
    </>
  );
});
