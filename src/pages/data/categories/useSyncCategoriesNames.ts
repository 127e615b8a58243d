/*
 * Derives a map of list names from the category records. Each computation builds a new map, so
 * areMapsEqual is supplied to compare contents: a changed position alone gives an equal map.
 */
import { filterMapToValuesArray } from '../../../base/filterMapToValuesArray';
import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

const namesSelector = createDerivedSelector<ReadonlyMap<string, string>>(
  ['category'],
  ({ category }) => {
    const live = filterMapToValuesArray(category, ({ isDeleted }) => isDeleted !== 1);
    // A list without a name keeps its entry, with an empty string.
    return new Map(live.map(({ id, name }) => [id, name ?? '']));
  },
  areMapsEqual,
);

/** Returns the names of the lists that are not deleted, by ID. */
export function useSyncCategoriesNames(): ReadonlyMap<string, string> {
  return useSyncStoreSubscription(namesSelector);
}
