import { useMemo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { getMidnight } from '../../../data/tasks/localDates';
import { useSyncAllMyTasks } from '../../../data/tasks/useSyncAllMyTasks';
import { useNow2 } from '../../../kit/hooks/useNow2';
import { MulticolumnTasksByTime } from './MulticolumnTasksByTime';
import type { MulticolumnTasksProps } from './MulticolumnTasksView';
import { createDueDateColumns } from './timeColumns';

/** All tasks by how soon they are due. */
export function MulticolumnTasksByTimeAll(props: MulticolumnTasksProps) {
  const { formatMessage } = useI18n();
  const today = getMidnight(useNow2(), 0);
  const columns = useMemo(() => createDueDateColumns(today, formatMessage), [today, formatMessage]);
  return <MulticolumnTasksByTime {...props} tasks={useSyncAllMyTasks()} columns={columns} today={today} />;
}
