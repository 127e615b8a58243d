/*
 * Subscribes a component to the name of a single list, looked up directly in the store snapshot.
 */
import { useMemo } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

/** Returns an empty string if the list doesn't exist. */
export function useSyncCategoryName(categoryId: string | null): string {
  // Memoized so that the selector keeps its identity across renders until categoryId changes.
  const selector = useMemo((): SyncStoreSelector<string> => {
    const getName = ({ category }: SyncStoreSnapshot) =>
      (categoryId === null ? null : category.get(categoryId)?.name) ?? '';
    // The lookup is cheap enough to repeat, so the previous value is ignored.
    return { getValue: getName, getUpdatedValue: (_previous, { store }) => getName(store) };
  }, [categoryId]);
  return useSyncStoreSubscription(selector);
}
