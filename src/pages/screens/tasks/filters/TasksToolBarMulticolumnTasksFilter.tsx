/*
 * Provides the shared filter menu for task views that span several lists. The outer component
 * shows the number of active filters around whatever entries it is given, and the entries derive
 * their options from the view's tasks. Both read the same filter state, so a choice made in an
 * entry also updates the count.
 */
import { CircleCheck, Hash, Lock } from 'lucide-react';
import type { ReactNode } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { FILTER_UNLABELED_SEARCH_PARAM_NAME } from '../../../data/filters/FilterState';
import { useMulticolumnTasksFilter } from '../../../data/filters/useMulticolumnTasksFilter';
import { FilterColorDot } from '../../../widgets/filterMenu/FilterColorDot';
import { FilterContainer } from '../../../widgets/filterMenu/FilterContainer';
import { FilterSimpleList } from '../../../widgets/filterMenu/FilterSimpleList';
import type { FilterTriggerProps } from '../../../widgets/filterMenu/FilterTrigger';
import { useMulticolumnTasksFilterParams } from './useMulticolumnTasksFilterParams';

type Tasks = ReadonlyMap<string, TaskRecord>;

export interface TasksFilterProps {
  theme: FilterTriggerProps['theme'];
}

/**
 * The filter menu of a view that spans several lists. The children are mounted, and so subscribe to the
 * tasks, only while the menu is open.
 */
export function TasksToolBarMulticolumnTasksFilter({
  theme,
  children,
}: TasksFilterProps & { children: ReactNode }) {
  // Read here rather than in the children, so the count is available while the menu is closed.
  const { activeFiltersCount } = useMulticolumnTasksFilter();
  return (
    <FilterContainer activeFiltersCount={activeFiltersCount} theme={theme}>
      {children}
    </FilterContainer>
  );
}

/** `tasks` must be the view's unfiltered tasks. */
export function TasksFilterEntries({ tasks }: { tasks: Tasks }) {
  const { formatMessage } = useI18n();
  const { values, onChange } = useMulticolumnTasksFilter();
  // The options come from these tasks plus the chosen values. If the tasks were already filtered
  // by list A, a list B without a chosen value would vanish and could not be added to the
  // selection.
  const { syncCategories, syncLabels } = useMulticolumnTasksFilterParams(tasks, values);
  const option = (id: string, text: string) => ({ id, value: id, text });
  // The type serves as the entry's ID, as the key into `values` and as the target of a change, so
  // the three must stay in step. An empty array means that the filter is inactive.
  const bind = (type: 'categories' | 'labels' | 'done') =>
    ({
      id: type,
      mode: 'multiple',
      value: values[type],
      isActive: values[type].length > 0,
      onChange: (value: string[]) => onChange({ type, value }),
    }) as const;

  // Only the lists entry can be disabled, because the other two have at least one fixed option.
  return (
    <>
      <FilterSimpleList
        {...bind('categories')}
        text={formatMessage('_.sidebar.title.my-lists')}
        startAdornment={<Lock aria-hidden />}
        disabled={syncCategories.length === 0}
        options={syncCategories.map(({ id, name }) => option(id, name ?? ''))}
      />
      <FilterSimpleList
        {...bind('labels')}
        text={formatMessage('_.sidebar.title.labels')}
        startAdornment={<Hash aria-hidden />}
        options={[
          {
            ...option(FILTER_UNLABELED_SEARCH_PARAM_NAME, formatMessage('_.untagged')),
            startAdornment: <FilterColorDot color={null} />,
          },
          ...syncLabels.map(({ id, name, color }) => ({
            ...option(id, name),
            startAdornment: <FilterColorDot color={color} />,
          })),
        ]}
      />
      <FilterSimpleList
        {...bind('done')}
        text={formatMessage('_.filters.doneStatus')}
        startAdornment={<CircleCheck aria-hidden />}
        options={[
          option('n', formatMessage('_.filters.active')),
          option('y', formatMessage('_.filters.marked-as-complete')),
        ]}
      />
    </>
  );
}
