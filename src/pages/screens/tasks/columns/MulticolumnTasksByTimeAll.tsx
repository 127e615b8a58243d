/*
 * Feeds all tasks and the due-date columns into the shared time view, which handles grouping and
 * drops.
 */
import { useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { getMidnight } from '../../../data/tasks/localDates';
import { useSyncAllMyTasks } from '../../../data/tasks/useSyncAllMyTasks';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { MulticolumnTasksByTime } from './MulticolumnTasksByTime';
import type { MulticolumnTasksProps } from './MulticolumnTasksView';
import { createDueDateColumns } from './timeColumns';

/** Shows all tasks in the columns Today, Tomorrow, Upcoming and Someday. */
export function MulticolumnTasksByTimeAll(props: MulticolumnTasksProps) {
  const { formatMessage } = useI18n();
  // Midnight is the same number all day, so the memo below keeps its columns while the time moves
  // on and rebuilds them when the day changes.
  const today = getMidnight(useNow2(), 0);
  const columns = useMemo(() => createDueDateColumns(today, formatMessage), [today, formatMessage]);
  return <MulticolumnTasksByTime {...props} tasks={useSyncAllMyTasks()} columns={columns} />;
}
