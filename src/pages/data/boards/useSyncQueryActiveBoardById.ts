import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useActiveBoard } from './useActiveBoard';

/** Returns undefined if the board is archived or the user is not a member. */
export function useSyncQueryActiveBoardById(id: string | null): BoardRecord | undefined {
  return useActiveBoard('board', id);
}
