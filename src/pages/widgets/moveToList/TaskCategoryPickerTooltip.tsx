import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { BackdropModal, type BackdropModalProps } from '../../kit/modals/BackdropModal';
import { CategoryPickerMenu, type CategoryPickerMenuProps } from './CategoryPickerMenu';

interface TaskCategoryPickerTooltipProps
  extends Pick<BackdropModalProps, 'isVisible' | 'fromRef'>,
    Pick<CategoryPickerMenuProps, 'categories' | 'selectedCategoryId'> {
  onUpdate: (category: CategoryRecord) => void;
  onCancel: () => void;
}

/** The dialog for choosing the list to move tasks to. */
export function TaskCategoryPickerTooltip({
  isVisible,
  fromRef,
  onUpdate,
  onCancel,
  ...menuProps
}: TaskCategoryPickerTooltipProps) {
  return (
    <BackdropModal isVisible={isVisible} fromRef={fromRef} onClose={onCancel}>
      <CategoryPickerMenu
        {...menuProps}
        title={<FormattedMessage id="TaskCategoryPickerTooltip.title" />}
        onCategorySelect={onUpdate}
      />
    </BackdropModal>
  );
}
