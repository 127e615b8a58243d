import { type ReactNode, useCallback, useMemo } from 'react';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { createTaskFilter } from '../../../data/filters/createTaskFilter';
import { useMulticolumnTasksFilter } from '../../../data/filters/useMulticolumnTasksFilter';
import { StatusPositioning } from '../../../data/myDay/StatusPositioning';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';
import { GroupRenderer } from '../../../widgets/columns/GroupRenderer';
import type { GroupBy } from '../../../widgets/columns/groupItemsByGroup';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import { MultiColumnView } from '../../../widgets/columns/MultiColumnView';
import type { RenderItem } from '../../../widgets/columns/SortableItem';
import { type ItemReposition, useMultiColumnView } from '../../../widgets/columns/useMultiColumnView';
import { TaskItem } from '../../../widgets/taskRow/TaskItem';
import type { TaskStatusChange } from '../../../widgets/taskRow/taskDropTarget';
import { type ColumnAdding, ColumnAddTask } from './ColumnAddTask';
import './MulticolumnTasksView.css';

/** What a route gives its columns. */
export interface MulticolumnTasksProps {
  /** Opens the task, or toggles it in the selection. */
  selectTask: (taskId: string) => void;
  onTaskStatusChange: TaskStatusChange;
  batchSelections: ReadonlySet<string>;
  isBatchMode: boolean;
}

interface MulticolumnTasksViewProps extends MulticolumnTasksProps {
  /** Before the address's filters. */
  tasks: ReadonlyMap<string, TaskRecord>;
  groups: ReadonlyMap<string, MultiColumnGroup>;
  groupBy: GroupBy<TaskRecord>;
  /** Without it nothing can be moved. */
  onItemReposition?: ((reposition: ItemReposition) => void) | undefined;
  /** The time of the cards. */
  now: number;
  /** The time of the due-date filter. */
  filterNow: number;
  hasBreadcrumbs: boolean;
  adding: ColumnAdding;
  renderTitle?: ((group: MultiColumnGroup) => ReactNode) | undefined;
}

const isOpen = ({ status }: TaskRecord) => status === TaskStatus.UNCHECKED;
const isNever = () => false;
const getSubtitle = ({ subtitle }: MultiColumnGroup) => subtitle;

/** Tasks of different lists may share a position. */
function sort(a: TaskRecord, b: TaskRecord): number {
  return StatusPositioning.sortTaskList(a, b) || (a.id < b.id ? -1 : 1);
}

/** Tasks as cards in the given columns, each of which ends in a bar that adds to it. */
export function MulticolumnTasksView({
  tasks,
  groups,
  groupBy,
  onItemReposition,
  now,
  filterNow,
  hasBreadcrumbs,
  adding,
  renderTitle,
  selectTask,
  onTaskStatusChange,
  batchSelections,
  isBatchMode,
}: MulticolumnTasksViewProps) {
  const [layout] = useMulticolumnLayout();
  const categories = useSyncQueryAll('category');
  const { readonlyFilterState: filters } = useMulticolumnTasksFilter();
  const items = useMemo(() => {
    if (!filters.meta.isFilterActive) return tasks;
    const passing = [...tasks.values()].filter(createTaskFilter(filters, filterNow));
    return new Map(passing.map((task) => [task.id, task]));
  }, [tasks, filters, filterNow]);

  const { rootController } = useMultiColumnView({
    items,
    groups,
    groupBy,
    sort,
    isItemSortable: onItemReposition ? isOpen : isNever,
    onItemReposition: (reposition) => onItemReposition?.(reposition),
  });

  const renderItem = useCallback<RenderItem<TaskRecord>>(
    ({ item: task, isVirtualized, isTabStop }) => (
      <TaskItem
        task={task}
        now={now}
        theme="card"
        layout={layout}
        isBatchMode={isBatchMode}
        isSelected={batchSelections.has(task.id)}
        isTabStop={isTabStop}
        breadcrumbsCategory={hasBreadcrumbs ? categories.get(task.categoryId) : undefined}
        // In a long column the card is gone the moment it is checked.
        delayStatusChange={isVirtualized}
        onSelect={selectTask}
        onStatusChange={onTaskStatusChange}
      />
    ),
    [now, layout, isBatchMode, batchSelections, hasBreadcrumbs, categories, selectTask, onTaskStatusChange],
  );

  return (
    <MultiColumnView
      rootController={rootController}
      renderItem={renderItem}
      groupWrapperClassName={layout === 'compact' ? 'MulticolumnTasksView__column--compact' : undefined}
      renderGroup={(props, index) => (
        <GroupRenderer
          {...props}
          animationIndex={index}
          renderTitle={renderTitle}
          renderSubtitle={props.group.subtitle ? getSubtitle : undefined}
          renderFooter={(groupId, { scrollIntoView }) => (
            <ColumnAddTask
              groupId={groupId}
              adding={adding}
              disabled={isBatchMode}
              onAdded={scrollIntoView}
            />
          )}
        />
      )}
    />
  );
}
