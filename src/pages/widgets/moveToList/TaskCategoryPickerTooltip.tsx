import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import { BackdropModal, type BackdropModalProps } from '../../kit/modals/BackdropModal';
import { CategoryOrBoardPickerMenu } from './CategoryOrBoardPickerMenu';
import { CategoryPickerMenu, type CategoryPickerMenuProps } from './CategoryPickerMenu';

interface TaskCategoryPickerTooltipProps
  extends Pick<BackdropModalProps, 'isVisible' | 'fromRef'>,
    Pick<CategoryPickerMenuProps, 'categories' | 'selectedCategoryId'> {
  /** If set, the boards are offered too, and choosing one turns this task into a card. */
  taskId?: string | undefined;
  onUpdate: (category: CategoryRecord) => void;
  onCancel: () => void;
}

/** The dialog for choosing the list to move tasks to. */
export function TaskCategoryPickerTooltip({
  isVisible,
  fromRef,
  taskId,
  onUpdate,
  onCancel,
  ...menuProps
}: TaskCategoryPickerTooltipProps) {
  const title = <FormattedMessage id="TaskCategoryPickerTooltip.title" />;
  const props = { ...menuProps, title, onCategorySelect: onUpdate };
  return (
    <BackdropModal isVisible={isVisible} fromRef={fromRef} onClose={onCancel}>
      {taskId ? (
        <CategoryOrBoardPickerMenu {...props} taskId={taskId} onClose={onCancel} />
      ) : (
        <CategoryPickerMenu {...props} />
      )}
    </BackdropModal>
  );
}
