import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { moveRecurringTask, type ReccurrentTaskDueDateChangeType } from './recurringTaskMove';

interface Move {
  readonly task: { readonly id: string };
  readonly targetDueDate: number | null;
  readonly position: string;
  readonly changeOption: ReccurrentTaskDueDateChangeType;
  readonly now: number;
}

function applyMove(
  { task: tasks, clientSyncCounter }: SyncStoreSnapshot,
  { task: { id }, targetDueDate: dueDate, changeOption: changeType, position, now }: Move,
): SyncUpdates | undefined {
  // Read the task again, because it may have changed while the confirmation dialog was open.
  const task = tasks.get(id);
  const moved = task && moveRecurringTask({ task, dueDate, position, changeType, now, clientSyncCounter });
  return moved && moved !== task ? { task: [moved] } : undefined;
}

/** Returns a function that moves one occurrence of a repeating task, or its whole series, to another day. */
export function useSyncRepositionRecurringTask(): (move: Move) => void {
  return useStoreWriter(applyMove);
}
