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

/** The list of tasks that name none: the one chosen, else one for personal tasks, else the first. */
export function getDefaultCategory(categories: ReadonlyMap<string, CategoryRecord>): CategoryRecord | null {
  const candidates = [...categories.values()].filter(canCategoryBeDefault);
  return (
    candidates.find(isCategoryDefault) ??
    candidates.find(({ name }) => name?.toLowerCase().startsWith('personal')) ??
    candidates[0] ??
    null
  );
}
