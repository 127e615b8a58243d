/*
 * Shows the user's personal lists as reorderable sidebar rows and offers to create another. The
 * list records feed the section's count, the drag group and the rows, while the number behind each
 * row is read one level lower, in the row component. A reposition goes from the drag group
 * straight to the update function of the same hook that supplied the records. The plus button and
 * a deep link both set one flag, which requests the creation dialog and controls whether it is
 * open.
 */
import { Lock, Plus } from 'lucide-react';
import { useState } from 'react';
import { useLocation } from 'react-router';
import { useI18n } from '../../../i18n/useI18n';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { useSyncCategories } from '../../data/categories/useSyncCategories';
import { useSyncCategoriesSizes } from '../../data/categories/useSyncCategoriesSizes';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { TooltipSmallInfo } from '../../kit/tooltips/TooltipSmallInfo';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import { getCategoryUrl } from '../../navigation/routes/urls';
import { useRouteParams } from '../../navigation/routes/useRouteParams';
import { TOUR_SELECTORS } from '../../widgets/onboardingTour/TOUR_SELECTORS';
import { AppSidebarCategoryItem } from './AppSidebarCategoryItem';
import { AppSidebarGroupsItemsDraggable } from './AppSidebarGroupsItemsDraggable';
import { AppSidebarSection } from './AppSidebarSection';
import { AppSidebarToolButton } from './AppSidebarToolButton';

/**
 * The dynamic import keeps the dialog's code out of the sidebar's own chunk until it is requested.
 */
export const listCreationModule = new LazyModule(() => import('./AppSidebarCategoryCreate'));

/** The "My Lists" section. */
export function AppSidebarCategories({ onCreated }: { onCreated: () => void }) {
  const { formatMessage } = useI18n();
  const { categories, updateCategories } = useSyncCategories();
  const [isCreating, setIsCreating] = useState(false);
  // Until the module has loaded there is no dialog to render. The flag is already true by then, so
  // the dialog appears open as soon as it arrives, without a second click.
  const dialog = useLazyModule(listCreationModule, isCreating);
  // The link takes the same path as the plus button, so closing the dialog resets both cases in
  // one place.
  useDeepLink('addlist', () => setIsCreating(true));

  // Used twice: as the tooltip's text and as the lock icon's accessible name, so the two can't
  // drift apart.
  const hint = formatMessage('_.sidebar.hint.my-lists');
  return (
    <>
      <AppSidebarSection
        name="categories"
        tourAnchor={TOUR_SELECTORS.SidebarLists}
        title={formatMessage('_.sidebar.title.my-lists')}
        count={categories.length}
        adornment={
          <TooltipSmallInfo as="span" text={hint} delay={150}>
            <Lock className="u-small-icon" role="img" aria-label={hint} />
          </TooltipSmallInfo>
        }
        tools={
          <AppSidebarToolButton
            label={formatMessage('KeyboardShortcutsModal.keys.ADD_CATEGORY')}
            onClick={() => setIsCreating(true)}
          >
            <Plus aria-hidden />
          </AppSidebarToolButton>
        }
      >
        <AppSidebarGroupsItemsDraggable items={categories} onReposition={updateCategories}>
          <CategoryRows categories={categories} />
        </AppSidebarGroupsItemsDraggable>
      </AppSidebarSection>
      {dialog && (
        <dialog.AppSidebarCategoryCreate
          isOpen={isCreating}
          onClose={() => setIsCreating(false)}
          onCreated={onCreated}
        />
      )}
    </>
  );
}

/** A separate component, so that a changed count doesn't re-render the section and its drag context. */
function CategoryRows({ categories }: { categories: readonly CategoryRecord[] }) {
  const { search } = useLocation();
  const { selectedCategoryId } = useRouteParams();
  // A map from list ID to count. A list that has no entry in it shows 0 rather than an empty
  // count.
  const categoriesSizes = useSyncCategoriesSizes();
  return categories.map((category) => (
    <AppSidebarCategoryItem
      key={category.id}
      category={category}
      href={getCategoryUrl(search, category.id)}
      count={categoriesSizes.get(category.id) ?? 0}
      isActive={category.id === selectedCategoryId}
    />
  ));
}
