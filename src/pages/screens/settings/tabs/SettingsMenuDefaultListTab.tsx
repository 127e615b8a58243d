/*
 * Offers the categories that pass `canCategoryBeDefault`, by name, and hands the picked id to
 * `updateDefaultCategory`. While no default is known, the `null` id becomes `undefined`, so no
 * option is selected.
 */
import { canCategoryBeDefault } from '../../../data/categories/getDefaultCategory';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { SettingsMenuChoice } from '../SettingsMenuChoice';

/** Selects the list for new tasks that are created without one. */
export function SettingsMenuDefaultListTab() {
  const { categories, defaultCategoryId, updateDefaultCategory } = useSyncCategories();
  return (
    <SettingsMenuChoice
      options={categories.filter(canCategoryBeDefault).map(({ id, name }) => ({ value: id, label: name }))}
      value={defaultCategoryId ?? undefined}
      onChange={updateDefaultCategory}
    />
  );
}
