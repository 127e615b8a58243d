/*
 * Keeps a map of category names that is replaced only when a name or the set of live categories
 * changes.
 */
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { areMapsEqual } from './areMapsEqual';
import { type SyncStoreSelector, useSyncStoreSubscription } from './useSyncStoreSubscription';

function getNames({ category }: SyncStoreSnapshot): ReadonlyMap<string, string> {
  // Only the value 1 counts as deleted, so a category without the flag stays in.
  const live = [...category.values()].filter(({ isDeleted }) => isDeleted !== 1);
  return new Map(live.map(({ id, name }) => [id, name ?? '']));
}

const namesSelector: SyncStoreSelector<ReadonlyMap<string, string>> = {
  getValue: getNames,
  getUpdatedValue(previous, { changes, store }) {
    if (changes.category.size === 0) return previous;
    const names = getNames(store);
    // Returning the previous map keeps its identity when a category changed in some other field.
    return areMapsEqual(previous, names) ? previous : names;
  },
};

/** The names of all lists by id. */
export function useSyncCategoriesNames(): ReadonlyMap<string, string> {
  return useSyncStoreSubscription(namesSelector);
}
