import { useAtomValue } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

/**
 * Returns the lists that are not deleted, unsorted and read-only. `useSyncCategories` is the default; use
 * this hook when the order doesn't matter.
 */
export function useSyncCategories2() {
  return useAtomValue(cacheTaxonomy.category.all);
}
