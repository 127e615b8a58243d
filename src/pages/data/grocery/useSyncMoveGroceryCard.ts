import { useCallback } from 'react';
import { useStoreWriter } from '../store/useStoreWriter';
import { moveGroceryItem } from './groceryItemUpdates';

/** Returns a function that moves an item to a section, or to the category's section if no ID is given. */
export function useSyncMoveGroceryCard() {
  const move = useStoreWriter(moveGroceryItem);
  return useCallback(
    (cardId: string, sectionId: string | null | undefined, categoryId: number, categoryName: string) =>
      move({ cardId, sectionId, categoryId, categoryName }),
    [move],
  );
}
