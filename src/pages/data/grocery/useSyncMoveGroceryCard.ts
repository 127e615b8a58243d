import { useCallback } from 'react';
import { useStoreWriter } from '../store/useStoreWriter';
import { moveGroceryItem } from './groceryItemUpdates';

/** Gives a function that moves an item to a section or, without one, to that of a category. */
export function useSyncMoveGroceryCard() {
  const move = useStoreWriter(moveGroceryItem);
  return useCallback(
    (cardId: string, sectionId: string | null | undefined, categoryId: number, categoryName: string) =>
      move({ cardId, sectionId, categoryId, categoryName }),
    [move],
  );
}
