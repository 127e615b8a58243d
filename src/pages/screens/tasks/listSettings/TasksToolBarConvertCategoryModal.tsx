/*
 * Lets the user confirm turning a list into a board, and passes the chosen workspace to
 * `useConvertCategoryToBoard`. A plain confirmation appears if the sole workspace allows new
 * boards; otherwise a picker lists the workspaces that do. Both forms share the same busy flag and
 * the same cancel rule.
 */
import type { ReactNode, RefObject } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { PickerFrame } from '../../../widgets/moveToList/PickerFrame';
import { useChoiceTab } from '../../../widgets/moveToList/useChoiceTab';
import { useConvertCategoryToBoard } from './useConvertCategoryToBoard';

interface TasksToolBarConvertCategoryModalProps {
  category: CategoryRecord;
  /** All of the user's workspaces. */
  spaces: readonly SpaceRecord[];
  isVisible: boolean;
  fromRef: RefObject<Element | null>;
  onClose: () => void;
}

/** Asks for the workspace of the new board, or only for confirmation if the user has a single one. */
export function TasksToolBarConvertCategoryModal({
  category,
  spaces,
  onClose,
  ...modalProps
}: TasksToolBarConvertCategoryModalProps) {
  const { formatMessage } = useI18n();
  // `onClose` doubles as the end callback, so the dialog closes after a failed conversion as well
  // as after a successful one.
  const { isConverting, convert } = useConvertCategoryToBoard(category.id, onClose);
  const eligible = spaces.filter(({ spacePermissions }) => spacePermissions.includes('create_board'));
  // Tests the count of all workspaces, not of the eligible ones. With two workspaces of which one
  // is eligible, the picker still opens with that single choice, so the user sees where the board
  // will go. One workspace without the permission gives undefined, and the picker has no choices.
  const only = spaces.length === 1 ? eligible[0] : undefined;
  // Dismissing is ignored while a conversion runs; the hook then closes the dialog itself.
  const cancel = () => {
    if (!isConverting) onClose();
  };

  if (!only) {
    return (
      <BackdropModal {...modalProps} preventPointerDown onClose={cancel}>
        <TasksToolBarConvertCategorySpaces spaces={eligible} loading={isConverting} onConfirm={convert} />
      </BackdropModal>
    );
  }
  return (
    <ConfirmModal
      {...modalProps}
      headerElement={formatMessage('TasksToolBarConvertCategoryModal.title')}
      mainElement={formatMessage('TasksToolBarConvertCategoryModal.content', {
        categoryName: category.name ?? '',
        workspaceName: only.name,
        b: (text: ReactNode) => <b data-private="lipsum">{text}</b>,
      })}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
      isLoading={isConverting}
      onDecline={cancel}
      onAccept={() => convert(only)}
    />
  );
}

interface SpacesProps {
  spaces: readonly SpaceRecord[];
  loading: boolean;
  onConfirm: (space: SpaceRecord) => void;
}

function TasksToolBarConvertCategorySpaces({ spaces, loading, onConfirm }: SpacesProps) {
  const title = useI18n().formatMessage('TasksToolBarConvertCategorySpaces.title');
  // The picker has a single tab, so its label here must match the `active` value of the frame
  // below.
  const spacesTab = useChoiceTab({ label: 'spaces', title, choices: spaces, isBusy: loading, onConfirm });
  return <PickerFrame active="spaces">{spacesTab}</PickerFrame>;
}
