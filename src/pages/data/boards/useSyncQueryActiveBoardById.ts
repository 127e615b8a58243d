import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useActiveBoard } from './useActiveBoard';

/** Nothing unless the user may open it. */
export function useSyncQueryActiveBoardById(id: string | null): BoardRecord | undefined {
  return useActiveBoard('board', id);
}
