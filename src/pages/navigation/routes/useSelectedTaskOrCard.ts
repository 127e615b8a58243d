import type { CardRecord } from '../../../model/records/CardRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { isTaskVisibleInGroup } from '../../data/tasks/taskPredicates';

/** Looks up the task ID of a path, which may name a card. Deleted tasks and sub-tasks count as missing. */
export function useSelectedTaskOrCard(id: string | null): [card: CardRecord | null, task: TaskRecord | null] {
  const card = useSyncQueryModelById('card', id);
  const task = useSyncQueryModelById('task', id);
  return [card, !card && task && isTaskVisibleInGroup(task) ? task : null];
}
