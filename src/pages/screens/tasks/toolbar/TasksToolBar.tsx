/*
 * Composes the toolbar over a task view from one state object and optional parts, and leaves the
 * title and icon props to the frame. A measured `size` links the pieces: the frame receives it,
 * the extra buttons register their elements with it, and its `buttonsTheme` tells the invite
 * button, the sorting menu and the filters whether to show words. Batch mode flows down as
 * `isReadonly` for the frame and as `disabled` for both menus; the filters and extra buttons get
 * no such flag.
 */
import { ArrowDownWideNarrow, Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useMulticolumnTasksFilter } from '../../../data/filters/useMulticolumnTasksFilter';
import { TaskGroupsType } from '../../../data/taskGroups/TaskGroupsType';
import { ResetFiltersButton } from '../../../kit/buttons/tools/ResetFiltersButton';
import { ClearCompletedButton } from '../../../widgets/toolbar/ClearCompletedButton';
import { TasksToolBarExtra, TasksToolBarFrame } from '../../../widgets/toolbar/TasksToolBarFrame';
import { TasksToolBarMenu } from '../../../widgets/toolbar/TasksToolBarMenu';
import type { TasksToolBarTitleProps } from '../../../widgets/toolbar/TasksToolBarTitle';
import { useObserveToolbarSize } from '../../../widgets/toolbar/useObserveToolbarSize';
import type { TasksToolBarState } from '../view/useTasksView';
import { InviteButton } from './InviteButton';
import { TasksToolBarSorting, type TasksToolBarSortingProps } from './TasksToolBarSorting';

/**
 * `isReadonly` is left out because the toolbar derives it from batch mode; the other title props
 * pass through to the frame.
 */
interface TasksToolBarProps extends Omit<TasksToolBarTitleProps, 'isReadonly'> {
  state: TasksToolBarState;
  icon?: ReactNode;
  titleColor?: string | null | undefined;
  /** Doesn't fit beside the title, so it moves all controls to a second row. */
  entityTypeSwitch?: ReactNode;
  /** Omitted by views whose grouping and layout are fixed. */
  sorting?: TasksToolBarSortingProps | undefined;
  /** The theme is "icon" when the toolbar is too narrow for labels. */
  renderFilters?: ((theme: 'label' | 'icon') => ReactNode) | undefined;
  /** Renders the items of the "More options" menu; `close` closes that menu. */
  renderMoreOptions: (close: () => void) => ReactNode;
}

/** The toolbar of the task views. Batch mode disables its title, sorting and options. */
export function TasksToolBar({
  state: { view, isBatchMode, hasCompletedTasks, clearCompleted },
  entityTypeSwitch,
  sorting,
  renderFilters,
  renderMoreOptions,
  ...frameProps
}: TasksToolBarProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  // Views grouped by category are the ones that carry the invite button, and the size hook is told
  // so too.
  const isList = view.groupsType === TaskGroupsType.CATEGORY;
  const size = useObserveToolbarSize({ isList });
  // The reset button needs both `renderFilters` and at least one active filter, so a view without
  // filters of its own shows no reset button even if the count is above zero.
  const { activeFiltersCount, reset } = useMulticolumnTasksFilter();
  const clear = () => {
    // Without analytics this call is skipped, and the tasks are still cleared.
    analytics?.track('cleared_checked_tasks_from_menu', { extra_str2: 'tasks' });
    clearCompleted();
  };
  return (
    <TasksToolBarFrame
      {...frameProps}
      size={size}
      hasSecondRow={!!entityTypeSwitch}
      isReadonly={isBatchMode}
      extras={
        <>
          {renderFilters && activeFiltersCount > 0 && (
            <TasksToolBarExtra ref={size.registerExtraElement('filterReset')}>
              <ResetFiltersButton onClick={reset} />
            </TasksToolBarExtra>
          )}
          {hasCompletedTasks && (
            <TasksToolBarExtra ref={size.registerExtraElement('clearCompleted')}>
              <ClearCompletedButton onClick={clear} />
            </TasksToolBarExtra>
          )}
        </>
      }
    >
      {entityTypeSwitch}
      {isList && <InviteButton theme={size.buttonsTheme} />}
      {sorting && (
        <TasksToolBarMenu
          name={formatMessage('_.tasks.sorting.groupsView')}
          icon={<ArrowDownWideNarrow aria-hidden />}
          isNameShown={size.buttonsTheme === 'label'}
          disabled={isBatchMode}
          renderItems={() => <TasksToolBarSorting {...sorting} />}
        />
      )}
      {renderFilters?.(size.buttonsTheme)}
      <TasksToolBarMenu
        name={formatMessage('_.buttons.more-options')}
        icon={<Ellipsis aria-hidden />}
        disabled={isBatchMode}
        renderItems={renderMoreOptions}
      />
    </TasksToolBarFrame>
  );
}
