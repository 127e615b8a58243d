import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { useActiveBoard } from '../boards/useActiveBoard';

/** Returns undefined if the board is archived or the user is not a member. */
export function useSyncQueryActiveGroceryBoardById(id: string | null): GroceryBoardRecord | undefined {
  return useActiveBoard('groceryBoard', id);
}
