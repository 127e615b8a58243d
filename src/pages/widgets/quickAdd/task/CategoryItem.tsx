import { List } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncCategories } from '../../../data/categories/useSyncCategories';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { CategoryPickerMenu } from '../../moveToList/CategoryPickerMenu';
import { type PickerToolProps, SmartTypeTool } from '../SmartTypeTool';
import { useToolDialog } from '../useToolDialog';

interface CategoryItemProps extends PickerToolProps {
  /** The list that the task would be added to. Null means the default list. */
  categoryId: string | null;
  /** The list that the bar belongs to. The button doesn't show this list's name. */
  initialCategoryId: string | null;
  onChange: (categoryId: string) => void;
}

/** Shows and changes the list of the next task. */
export function CategoryItem({
  categoryId,
  initialCategoryId,
  isExpanded,
  onChange,
  onClick,
  onReturnFocus,
}: CategoryItemProps) {
  const title = useI18n().formatMessage('TaskEditPaneDetails.category.title');
  const { categories, defaultCategoryId } = useSyncCategories();
  const { open, dialog } = useToolDialog(onReturnFocus);
  const offered = categories.filter(({ isGroceryList }) => !isGroceryList);
  const chosen =
    categoryId === initialCategoryId ? undefined : categories.find(({ id }) => id === categoryId);

  return (
    <>
      <SmartTypeTool
        ref={dialog.fromRef}
        icon={<List className="u-small-icon" aria-hidden />}
        label={title}
        value={chosen?.name}
        aria-expanded={isExpanded || dialog.isVisible}
        onClick={onClick ?? open}
      />
      {offered.length > 0 && (
        <BackdropModal {...dialog}>
          <CategoryPickerMenu
            title={title}
            categories={offered}
            selectedCategoryId={categoryId ?? defaultCategoryId}
            onCategorySelect={({ id }) => {
              onChange(id);
              dialog.onClose();
            }}
          />
        </BackdropModal>
      )}
    </>
  );
}
