import { Archive, ArrowDownWideNarrow, Ellipsis } from 'lucide-react';
import type { CSSProperties, ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { FloatingToolbarButton } from '../../../kit/buttons/tools/FloatingToolbarButton';
import { classNames } from '../../../kit/utils/classNames';
import type { TasksView } from '../view/useTasksView';
import { TasksToolBarMenu } from './TasksToolBarMenu';
import { TasksToolBarSorting, type TasksToolBarSortingProps } from './TasksToolBarSorting';
import { TasksToolBarTitle } from './TasksToolBarTitle';
import { useObserveToolbarSize } from './useObserveToolbarSize';
import './TasksToolBar.css';

interface TasksToolBarProps {
  tasksView: TasksView;
  /** Before the title. */
  icon?: ReactNode;
  title: string;
  /** Without it the title can't be changed. */
  updateTitle?: ((title: string, isLeaving: boolean) => void) | undefined;
  /** Of the shown label. */
  color?: string | null | undefined;
  /** Without it the view has one grouping and one layout. */
  sorting?: TasksToolBarSortingProps | undefined;
  /** The theme says whether there is room for words. */
  renderFilters?: ((theme: 'label' | 'icon') => ReactNode) | undefined;
  /** Items of the last menu; `close` closes it. */
  renderMoreOptions?: ((close: () => void) => ReactNode) | undefined;
}

/** The head of a task view: its name and its tools. */
export function TasksToolBar({
  tasksView: { view, isBatchMode, hasCompletedTasks, clearCompleted },
  icon,
  title,
  updateTitle,
  color,
  sorting,
  renderFilters,
  renderMoreOptions,
}: TasksToolBarProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  const { contentRef, titleRef, buttonsTheme } = useObserveToolbarSize({
    isList: view.groupsType === TaskGroupsType.CATEGORY,
  });
  const clear = () => {
    analytics?.track('cleared_checked_tasks_from_menu', { extra_str2: 'tasks' });
    clearCompleted();
  };
  return (
    <div className="TasksToolBar">
      <div ref={contentRef} className="TasksToolBar__content">
        {icon && <span className="TasksToolBar__icon">{icon}</span>}
        <h1
          className={classNames('TasksToolBar__title', !!color && 'TasksToolBar__title--isLabel')}
          style={{ '--label': color } as CSSProperties}
        >
          <TasksToolBarTitle
            ref={titleRef}
            title={title}
            isReadonly={!updateTitle || isBatchMode}
            updateTitle={updateTitle}
          />
        </h1>
        <span className="TasksToolBar__separator" />
        <div className="TasksToolBar__nav">
          {sorting && (
            <TasksToolBarMenu
              name={formatMessage('_.tasks.sorting.groupsView')}
              icon={<ArrowDownWideNarrow aria-hidden />}
              isNameShown={buttonsTheme === 'label'}
              disabled={isBatchMode}
              renderItems={() => <TasksToolBarSorting {...sorting} />}
            />
          )}
          {renderFilters?.(buttonsTheme)}
          {renderMoreOptions && (
            <TasksToolBarMenu
              name={formatMessage('_.buttons.more-options')}
              icon={<Ellipsis aria-hidden />}
              disabled={isBatchMode}
              renderItems={renderMoreOptions}
            />
          )}
        </div>
        {hasCompletedTasks && (
          <div className="TasksToolBar__resetButtonContainer">
            <FloatingToolbarButton onClick={clear}>
              <Archive className="u-small-icon" aria-hidden />
              {formatMessage('_.tasks.completeAll')}
            </FloatingToolbarButton>
          </div>
        )}
      </div>
    </div>
  );
}
