import { useAtomValue } from 'jotai';
import { cacheTaxonomy } from '../store/cacheTaxonomy';

/** The lists that are not deleted, in the store's order. */
export function useSyncCategories2() {
  return useAtomValue(cacheTaxonomy.category.all);
}
