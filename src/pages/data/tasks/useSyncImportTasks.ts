import { Positioning2 } from '../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import { fitTitle } from '../updates/fitTitle';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { createTask } from './createTask';

interface TaskImport {
  categoryId: string;
  /** Must not be blank. */
  titles: readonly string[];
}

/** Adds the tasks in their order at the top of the list, where new tasks go. */
function importTasks(store: SyncStoreSnapshot, { categoryId, titles }: TaskImport): SyncUpdates {
  const tasks: TaskRecord[] = [];
  for (const title of titles.toReversed()) {
    const next = tasks[0];
    const { task } = createTask({
      store,
      categoryId,
      ...fitTitle(title),
      position: next && Positioning2.getNewFirst(next.position),
    });
    tasks.unshift(task);
  }
  return { task: tasks };
}

export function useSyncImportTasks(): (request: TaskImport) => void {
  return useStoreWriter(importTasks);
}
