/*
 * Lets the user choose the workspace in which a list becomes a board, then hands the choice to
 * convert from useConvertCategoryToBoard. Either a plain confirmation or a picker is shown,
 * depending on how many workspaces there are. Both share the same cancel handler and the
 * isConverting flag, which blocks closing and shows progress while the conversion runs.
 */
import { type ReactNode, type RefObject, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { CategoryRecord } from '../../../../model/records/CategoryRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import {
  CardMenuBodyTab,
  CardMenuButtonsBarFooterTab,
  CardMenuHeaderTab,
  CardMenuTab,
} from '../../../kit/menus/cardMenu/CardMenuTab';
import { BackdropModal } from '../../../kit/modals/BackdropModal';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { PickerFrame, PickerRows } from '../../../widgets/moveToList/PickerFrame';
import { PickerRow } from '../../../widgets/moveToList/PickerRow';
import { useConvertCategoryToBoard } from './useConvertCategoryToBoard';

/**
 * Serves as both the list of footer buttons and the list of disabled ones, so passing it as
 * disabledOptions disables the single button.
 */
const FOOTER_OPTIONS = ['confirm'];

interface ConvertToBoardDialogProps {
  category: CategoryRecord;
  /** All of the user's workspaces. */
  spaces: readonly SpaceRecord[];
  isVisible: boolean;
  fromRef: RefObject<Element | null>;
  onClose: () => void;
}

/** Asks for the workspace of the new board, or only for confirmation if the user has a single one. */
export function ConvertToBoardDialog({
  category,
  spaces,
  onClose,
  ...modalProps
}: ConvertToBoardDialogProps) {
  const { formatMessage } = useI18n();
  const { isConverting, convert } = useConvertCategoryToBoard(category.id, onClose);
  const eligible = spaces.filter(({ spacePermissions }) => spacePermissions.includes('create_board'));
  // Counts all workspaces, not just the eligible ones. One workspace with the create_board
  // permission gives the confirmation. Three workspaces of which one is eligible still give the
  // picker, with one row. A single workspace without the permission leaves this undefined, and the
  // picker opens with no rows and its button disabled.
  const only = spaces.length === 1 ? eligible[0] : undefined;
  const cancel = () => {
    // Closing is ignored while the conversion runs, so the dialog stays open with its loading
    // state.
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
  const { formatMessage } = useI18n();
  const [selectedId, setSelectedId] = useState<string | null>(null);
  // Looked up on each render instead of storing the record. If the chosen workspace drops out of
  // the eligible ones, this becomes undefined and the confirm button is disabled again.
  const selected = spaces.find(({ id }) => id === selectedId);
  return (
    <PickerFrame active="spaces">
      <CardMenuTab label="spaces">
        <CardMenuHeaderTab
          title={formatMessage('TasksToolBarConvertCategorySpaces.title')}
          loading={loading}
        />
        <CardMenuBodyTab
          render={() => (
            <PickerRows>
              {spaces.map(({ id, name }) => (
                <PickerRow
                  key={id}
                  name={name}
                  selected={id === selectedId}
                  disabled={loading}
                  onClick={() => setSelectedId(id)}
                />
              ))}
            </PickerRows>
          )}
        />
        <CardMenuButtonsBarFooterTab
          options={FOOTER_OPTIONS}
          disabledOptions={!selected || loading ? FOOTER_OPTIONS : []}
          renderButton={() => formatMessage('_.buttons.confirm')}
          onClick={() => selected && onConfirm(selected)}
        />
      </CardMenuTab>
    </PickerFrame>
  );
}
