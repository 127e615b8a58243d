import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { useActiveBoard } from '../boards/useActiveBoard';

/** Nothing unless the user may open it. */
export function useSyncQueryActiveGroceryBoardById(id: string | null): GroceryBoardRecord | undefined {
  return useActiveBoard('groceryBoard', id);
}
