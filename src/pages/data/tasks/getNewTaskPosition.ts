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
    // The smallest text is also the first position, and comparing texts is much faster.
    if (!task.position || (first !== null && task.position >= first)) continue;
    if (task.categoryId === groupsCategoryIdFilter && !isSubTask(task)) first = task.position;
  }
  return Positioning2.getNewFirst(first);
}
