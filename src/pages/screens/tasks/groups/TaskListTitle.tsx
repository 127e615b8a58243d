import { type CSSProperties, memo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import { getTaskGroupTitle, type TaskGroup, type TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import { classNames } from '../../../kit/utils/classNames';
import './TaskListTitle.css';

interface TaskListTitleProps {
  group: TaskGroup;
  isCollapsed: boolean;
  /** When omitted, the group can't be collapsed. */
  onToggle?: ((cid: TaskGroupCid) => void) | undefined;
  /** Whether the dragged tasks would be dropped into this group. */
  isOver: boolean;
  isTabStop: boolean;
}

/** The title of a group. Clicking it collapses or expands the group. */
export const TaskListTitle = memo(function TaskListTitle({
  group: [meta, tasks],
  isCollapsed,
  onToggle,
  isOver,
  isTabStop,
}: TaskListTitleProps) {
  const i18n = useI18n();
  const title = getTaskGroupTitle(meta, i18n);
  // The group of the tasks without labels has the colour of one, but it isn't one.
  const isLabel = meta.color !== null && !meta.isGroupTitleI18nId;
  const uncheckedCount = isCollapsed
    ? tasks.filter(({ status }) => status === TaskStatus.UNCHECKED).length
    : 0;
  return (
    <h2
      className={classNames(
        'TaskListTitle',
        meta.dueDateGroup && `TaskListTitle--${meta.dueDateGroup.toLowerCase()}`,
        isLabel && 'TaskListTitle--label',
        isOver && 'TaskListTitle--isOver',
      )}
      style={{ '--label': meta.color } as CSSProperties}
      data-private="lipsum"
    >
      {onToggle ? (
        <button
          type="button"
          className="TaskListTitle__button"
          data-row-focus
          tabIndex={isTabStop ? undefined : -1}
          aria-expanded={!isCollapsed}
          onClick={() => onToggle(meta.cid)}
        >
          <span className="u-cut">{title}</span>
          {isCollapsed && (
            <span
              className="TaskListTitle__count"
              role="img"
              aria-label={i18n.formatMessage('TaskListTitle.count', { count: uncheckedCount })}
            >
              {uncheckedCount}
            </span>
          )}
        </button>
      ) : (
        <span className="u-cut">{title}</span>
      )}
    </h2>
  );
});
