/*
 * Filters the given tasks, lets the column widget group and sort them, and draws each as a card.
 * The callers decide what a column means through groups, groupBy and addOptions, and this
 * component adds what they share: the URL's filters, the layout, batch selection and quick-add.
 * Drops travel the other way, from the widget through onItemReposition to the caller, which does
 * the writing.
 */
import { type ReactNode, useCallback, useMemo } from 'react';
import { filterMapToValuesArray } from '../../../../base/filterMapToValuesArray';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { createTaskFilter } from '../../../data/filters/createTaskFilter';
import { useMulticolumnTasksFilter } from '../../../data/filters/useMulticolumnTasksFilter';
import { useSyncLabels } from '../../../data/labels/useSyncLabels';
import { StatusPositioning } from '../../../data/myDay/StatusPositioning';
import { useMulticolumnLayout } from '../../../data/settings/userSettingsKeys';
import { useSyncQueryAll } from '../../../data/store/useSyncQueryAll';
import { useFindTickedTask } from '../../../data/tasks/useFindTickedTask';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { GroupRenderer } from '../../../widgets/columns/GroupRenderer';
import type { GroupBy } from '../../../widgets/columns/groupItemsByGroup';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import { MultiColumnView } from '../../../widgets/columns/MultiColumnView';
import type { RenderItem } from '../../../widgets/columns/SortableItem';
import { type ItemReposition, useMultiColumnView } from '../../../widgets/columns/useMultiColumnView';
import { TaskItem } from '../../../widgets/taskRow/TaskItem';
import type { TaskStatusChange } from '../../../widgets/taskRow/taskDropTarget';
import { type ColumnAddOptions, ColumnAddTask } from './ColumnAddTask';
import './MulticolumnTasksView.css';

/** The props that a route passes to every kind of column view. */
export interface MulticolumnTasksProps {
  /** Opens the task, or toggles it in the selection. */
  selectTask: (taskId: string) => void;
  onTaskStatusChange: TaskStatusChange;
  batchSelections: ReadonlySet<string>;
  isBatchMode: boolean;
}

interface MulticolumnTasksViewProps extends MulticolumnTasksProps {
  /** The tasks before the URL's filters are applied. */
  tasks: ReadonlyMap<string, TaskRecord>;
  groups: ReadonlyMap<string, MultiColumnGroup>;
  /**
   * May give one column ID or several, as the label columns do. The IDs are meant to be keys of
   * groups.
   */
  groupBy: GroupBy<TaskRecord>;
  /** When omitted, tasks can't be moved. */
  onItemReposition?: ((reposition: ItemReposition) => void) | undefined;
  /** The current time, for the due-date filter. */
  filterNow: number;
  hasBreadcrumbs: boolean;
  addOptions: ColumnAddOptions;
  renderTitle?: ((group: MultiColumnGroup) => ReactNode) | undefined;
}

/**
 * Only unchecked tasks can be dragged, and only if the caller handles repositioning.
 */
const isUnchecked = ({ status }: TaskRecord) => status === TaskStatus.UNCHECKED;
const alwaysFalse = () => false;
const getSubtitle = ({ subtitle }: MultiColumnGroup) => subtitle;

/** Tasks of different lists can have the same position, so the ID breaks ties. */
function sort(a: TaskRecord, b: TaskRecord): number {
  // A result of 0 is falsy and falls through to the IDs, so two different tasks never compare as
  // equal. With equal positions, a1 comes before a2 on each render, whatever order the map has.
  return StatusPositioning.sortTaskList(a, b) || (a.id < b.id ? -1 : 1);
}

/** Shows tasks as cards in the given columns, each with a quick-add bar at the bottom. */
export function MulticolumnTasksView({
  tasks,
  groups,
  groupBy,
  onItemReposition,
  filterNow,
  hasBreadcrumbs,
  addOptions,
  renderTitle,
  selectTask,
  onTaskStatusChange,
  batchSelections,
  isBatchMode,
}: MulticolumnTasksViewProps) {
  const [layout] = useMulticolumnLayout();
  const categories = useSyncQueryAll('category');
  const labels = useSyncLabels();
  // This clock is for the cards. The filter uses filterNow instead, because a caller may pass a
  // fixed value there.
  const now = useNow2();
  const { readonlyFilterState: filters } = useMulticolumnTasksFilter();
  // Without an active filter this is undefined rather than a function that accepts everything,
  // which lets the next step skip its work.
  const filter = useMemo(
    () => (filters.meta.isFilterActive ? createTaskFilter(filters, filterNow, labels) : undefined),
    [filters, filterNow, labels],
  );
  // The unfiltered case passes on the same map, so its identity changes only when the tasks do.
  // The filtered case has to rebuild a map from the array, keyed by task ID, because the widget
  // takes its items in the same form either way.
  const items = useMemo(
    () => (filter ? new Map(filterMapToValuesArray(tasks, filter).map((task) => [task.id, task])) : tasks),
    [tasks, filter],
  );

  // The widget gets the filtered items, so cards hidden by the filter take no part in its grouping
  // and sorting.
  const { rootController } = useMultiColumnView({
    items,
    groups,
    groupBy,
    sort,
    isItemSortable: onItemReposition ? isUnchecked : alwaysFalse,
    // The handler is optional, hence the safe call. Without it no item is sortable in the first
    // place.
    onItemReposition: (reposition) => onItemReposition?.(reposition),
    findTickedItem: useFindTickedTask(),
  });

  // The callback is kept until something that a card shows or calls changes. A new value used
  // inside must also join the dependency list, or cards would go on showing the old one.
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
        // A virtualised column unmounts a card as soon as it is checked, which would cut off its animation.
        delayStatusChange={isVirtualized}
        onSelect={selectTask}
        onStatusChange={onTaskStatusChange}
      />
    ),
    [now, layout, isBatchMode, batchSelections, hasBreadcrumbs, categories, selectTask, onTaskStatusChange],
  );

  // The quick-add bar receives the same filter as the cards and is disabled in batch mode. After
  // an add, its column's scrollIntoView is called. A group without a subtitle gets no subtitle
  // renderer at all.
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
              addOptions={addOptions}
              disabled={isBatchMode}
              filter={filter}
              onAdded={scrollIntoView}
            />
          )}
        />
      )}
    />
  );
}
