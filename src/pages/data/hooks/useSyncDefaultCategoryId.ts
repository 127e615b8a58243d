import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getDefaultCategory } from '../updates/getDefaultCategory';
import { type SyncStoreSelector, useSyncStoreSubscription } from './useSyncStoreSubscription';

function getId({ category }: SyncStoreSnapshot): string | null {
  return getDefaultCategory(category)?.id ?? null;
}

const idSelector: SyncStoreSelector<string | null> = {
  getValue: getId,
  getUpdatedValue: (previous, { changes, store }) => (changes.category.size > 0 ? getId(store) : previous),
};

/** The list of tasks that name none; null while there is none that could be it. */
export function useSyncDefaultCategoryId(): string | null {
  return useSyncStoreSubscription(idSelector);
}
