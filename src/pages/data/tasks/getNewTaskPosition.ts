import { Positioning2 } from '../../../model/positions/Positioning2';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { isSubTask } from './taskPredicates';

interface Options {
  store: Pick<SyncStoreSnapshot, 'task'>;
  /** The list's ID. */
  groupsCategoryIdFilter: string;
}

/** Returns a position before all other tasks of the list. */
export function getNewTaskPosition({ store, groupsCategoryIdFilter }: Options): string {
  let first: string | null = null;
  for (const task of store.task.values()) {
    if (task.categoryId !== groupsCategoryIdFilter || !task.position || isSubTask(task)) continue;
    if (!first || Positioning2.comparePositions(task.position, first) < 0) first = task.position;
  }
  return Positioning2.getNewFirst(first);
}
