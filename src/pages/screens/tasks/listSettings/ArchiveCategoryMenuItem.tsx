/*
 * Renders the menu item that archives a list, together with the two modals that lead up to it. The
 * step state drives everything: it goes from none to confirm, and for the default list on to
 * pickDefault. Both paths end in archive, which marks the list as deleted and calls onArchived,
 * and only then navigate to another view.
 */
import { Archive } from 'lucide-react';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import { canCategoryBeDefault } from '../../../data/categories/getDefaultCategory';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { DropdownMenuItem } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { useRouterSelectCategory, useRouterSelectMyDay } from '../../../navigation/routes/navigationHooks';
import { TasksToolBarArchiveCategoryModal } from './TasksToolBarArchiveCategoryModal';

const pickerModule = new LazyModule(() => import('../../../widgets/moveToList/CategoryPickerMenu'));

interface ArchiveCategoryMenuItemProps {
  category: CategoryRecord;
  onArchived: () => void;
}

/** Archives a list and its tasks. For the default list, the user must first choose a new default. */
export function ArchiveCategoryMenuItem({ category, onArchived }: ArchiveCategoryMenuItemProps) {
  const { formatMessage } = useI18n();
  const { categories, defaultCategoryId, updateCategories, updateDefaultCategory } = useSyncCategories();
  const selectCategory = useRouterSelectCategory();
  const selectMyDay = useRouterSelectMyDay();
  const item = useRef<HTMLDivElement>(null);
  const [step, setStep] = useState<'none' | 'confirm' | 'pickDefault'>('none');
  const isDefault = category.id === defaultCategoryId;
  // Requested as soon as the confirmation opens for the default list, so that the picker has time
  // to load before the user accepts. Other lists never request it.
  const picker = useLazyModule(pickerModule, isDefault && step !== 'none');
  // The list itself is left out, because it is about to be archived. If the default list is the
  // only one that qualifies, this is empty and the menu item is disabled.
  const candidates = categories.filter((other) => other.id !== category.id && canCategoryBeDefault(other));

  const archive = () => {
    setStep('none');
    // The route redirects when its list is deleted. Flushing makes that happen now, so that it doesn't
    // override the navigation that follows.
    flushSync(() => updateCategories([{ id: category.id, key: 'isDeleted', value: 1 }]));
    onArchived();
  };

  return (
    <>
      <DropdownMenuItem
        ref={item}
        itemClassName="TasksToolBarSettings__Item"
        icon={<Archive aria-hidden />}
        // There must always be a default list for new tasks.
        disabled={isDefault && candidates.length === 0}
        isClickable
        onClick={() => setStep('confirm')}
      >
        {formatMessage('TasksToolBarSettings.archive-category')}
      </DropdownMenuItem>
      <TasksToolBarArchiveCategoryModal
        fromRef={item}
        isVisible={step !== 'none'}
        categoryName={category.name ?? ''}
        onCancel={() => setStep('none')}
        onConfirm={() => {
          // Nothing is archived yet for the default list. The confirmation stays visible under the
          // picker, since its step is not none, and closing the picker returns to it.
          if (isDefault) return setStep('pickDefault');
          archive();
          selectMyDay();
        }}
      />
      <BackdropModal
        isVisible={step === 'pickDefault' && picker !== null}
        preventPointerDown
        onClose={() => setStep('confirm')}
      >
        {picker && (
          <picker.CategoryPickerMenu
            title={formatMessage('_.sidebar.modal.title.selectNewDefaultList')}
            categories={candidates}
            onCategorySelect={({ id }) => {
              // The order matters: the new default is set before the old one is deleted, so the
              // deleted list is no longer the default. Navigation comes last, after the redirect
              // that archive flushes.
              updateDefaultCategory(id);
              archive();
              selectCategory(id);
            }}
          />
        )}
      </BackdropModal>
    </>
  );
}
