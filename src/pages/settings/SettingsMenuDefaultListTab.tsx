import { useSyncCategories } from '../data/hooks/useSyncCategories';
import { canCategoryBeDefault } from '../data/updates/getDefaultCategory';
import { SettingsMenuChoice } from './SettingsMenuChoice';

/** Where new tasks go that name no list. */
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
