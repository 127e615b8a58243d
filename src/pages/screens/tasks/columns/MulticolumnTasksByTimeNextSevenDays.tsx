/*
 * Feeds the tasks of the next seven days into the shared time view, with one column for each day.
 * The query and the columns start from the same midnight, so they agree on which day is the first.
 */
import { useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { getMidnight } from '../../../data/tasks/localDates';
import { useSyncTasksNextSevenDays } from '../../../data/tasks/useSyncTasksNextSevenDays';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { MulticolumnTasksByTime } from './MulticolumnTasksByTime';
import type { MulticolumnTasksProps } from './MulticolumnTasksView';
import { createDayColumns } from './timeColumns';

export function MulticolumnTasksByTimeNextSevenDays(props: MulticolumnTasksProps) {
  const { formatMessage } = useI18n();
  const today = getMidnight(useNow2(), 0);
  // Passing midnight instead of the current time keeps this argument unchanged throughout the day.
  const tasks = useSyncTasksNextSevenDays({ now: today });
  const columns = useMemo(() => createDayColumns(today, formatMessage), [today, formatMessage]);
  return <MulticolumnTasksByTime {...props} tasks={tasks} columns={columns} />;
}
