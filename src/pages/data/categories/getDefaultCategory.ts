import { filterMapToValuesArray } from '../../../base/filterMapToValuesArray';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';

export function canCategoryBeDefault({
  isDeleted,
  isGroceryList,
  isSyncedWithAlexa,
}: CategoryRecord): boolean {
  return isDeleted !== 1 && !isGroceryList && isSyncedWithAlexa !== true;
}

export function isCategoryDefault({ isDefault, isDeleted }: CategoryRecord): boolean {
  return isDefault && isDeleted !== 1;
}

/**
 * Returns the list for tasks that are created without one: the list marked as default, else the first whose
 * name starts with "personal", else the first eligible list.
 */
export function getDefaultCategory(categories: ReadonlyMap<string, CategoryRecord>): CategoryRecord | null {
  const candidates = filterMapToValuesArray(categories, canCategoryBeDefault);
  return (
    candidates.find(isCategoryDefault) ??
    candidates.find(({ name }) => name?.toLowerCase().startsWith('personal')) ??
    candidates[0] ??
    null
  );
}
