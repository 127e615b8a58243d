/*
 * Shows the columns of a board's table view as sortable rows, where each can be shown, hidden or
 * moved, and lets the user rename, delete and add custom fields. Column changes build a new
 * configuration and hand it to the board's config setter, while field changes go through the
 * synced custom fields. The two follow different permissions. Deletion has its own hook, whose
 * pending id links the confirmation dialog to the row that shows as busy.
 */
import { arrayMove } from '@dnd-kit/sortable';
import { useAtomValue } from 'jotai';
import { Plus } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { tableViewColumnHelpers } from '../../../../model/cards/tableViewColumnHelpers';
import { TABLE_VIEW_CONFIG, type TableViewColumn } from '../../../../model/config/TABLE_VIEW_CONFIG';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useBoardTableViewConfig } from '../../../data/boards/useBoardTableViewConfig';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { customFieldSelectors } from '../../../data/customFields/customFieldSelectors';
import { useSyncCustomFields } from '../../../data/customFields/useSyncCustomFields';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { CardItemButton } from '../../../kit/buttons/tools/CardItemButton';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../../kit/drag/scrollNearEdges';
import { BackdropCardModal, type BackdropCardModalProps } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { briefNotification } from '../../../kit/toasts/briefNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { CustomFieldsModal } from '../creation/CustomFieldsModal';
import { customFieldsConfig } from '../customFieldsConfig';
import { SortableRows } from '../SortableRows';
import { useReportFieldError } from '../useReportFieldError';
import { DraggableMenuItem } from './DraggableMenuItem';
import './EditCustomFieldsModal.css';

/**
 * Taken from the helper object once, so these functions must not depend on being called as its
 * methods.
 */
const { getKey, isCustomField, isHideable, isSortable } = tableViewColumnHelpers;

interface EditCustomFieldsModalProps extends Pick<BackdropCardModalProps, 'isVisible' | 'fromRef'> {
  board: BoardRecord;
  onClose: () => void;
}

/** Manages a board's custom fields and the columns of its table view. */
export function EditCustomFieldsModal({ board, onClose, ...modalProps }: EditCustomFieldsModalProps) {
  return (
    <BackdropCardModal {...modalProps} preventPointerDown onClose={onClose}>
      {() => <CustomFieldsSettings board={board} onClose={onClose} />}
    </BackdropCardModal>
  );
}

function CustomFieldsSettings({ board, onClose }: Pick<EditCustomFieldsModalProps, 'board' | 'onClose'>) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  // Used only to hide the add button in a family space. Until the space is known its type is
  // undefined, and the button shows.
  const space = useSyncQueryModelById('space', board.spaceId);
  // Managing fields covers renaming, deleting and adding them. Editing the board covers the order
  // and visibility of columns, so a user may have one right without the other.
  const { canManageCustomFields, canUserEditBoard } = useTeamBoardPermissions(board);
  const { dictionary: fields } = useAtomValue(customFieldSelectors.byBoardId(board.id));
  const [config, setConfig] = useBoardTableViewConfig(board.id);
  const [isAdding, setIsAdding] = useState(false);
  const deletion = useFieldDeletion();
  const { columns } = config;

  // Flips the visibility of one column and leaves the order alone. Columns are matched by key
  // rather than by object.
  const toggle = (column: TableViewColumn) => {
    // A column can refer to a field that isn't in the dictionary. Its type is then undefined and
    // the minimum width falls back to 0.
    const type = isCustomField(column) ? fields[column.customFieldId]?.type : undefined;
    const minWidth = isCustomField(column)
      ? (type && customFieldsConfig.display[type]?.minWidth) || 0
      : TABLE_VIEW_CONFIG.columnProperties[column.name].minWidth;
    // A column that has no width yet gets the minimum of its kind, so that it doesn't appear with
    // width 0. With a minimum of 120, a width of 0 becomes 120, while a width of 200 stays.
    const changed = { ...column, visible: !column.visible, width: column.width || minWidth };
    setConfig({
      ...config,
      columns: columns.map((other) => (getKey(other) === getKey(column) ? changed : other)),
    });
  };
  // Moves a column to the place of another and shifts those between them: with a, b and c, moving
  // a to c gives b, c, a. Hidden columns are rows here too, so the indexes refer to the full list.
  const move = (key: string, targetKey: string) => {
    const findIndex = (wanted: string) => columns.findIndex((column) => getKey(column) === wanted);
    setConfig({ ...config, columns: arrayMove([...columns], findIndex(key), findIndex(targetKey)) });
  };
  // The button stays clickable without the permission, so that a click can explain why nothing
  // opens.
  const add = () => {
    if (canManageCustomFields) setIsAdding(true);
    else
      toasts.set(
        briefNotification('DEFAULT', formatMessage('TasksToolBarSettings.custom-fields.permissionError')),
      );
  };

  return (
    <CardModalContent>
      <CardModalContentHeader>
        {formatMessage('TasksToolBarSettings.editCustomFields')}
      </CardModalContentHeader>
      <div className={`EditCustomFieldsModal ${CARD_CLICK_IGNORE_CLASSNAME}`}>
        <div className={`EditCustomFieldsModal__columns ${SCROLLABLE_CONTAINER_CLASSNAME}`}>
          <SortableRows
            rows={columns.map((column) => {
              // Undefined for a built-in column and for a field that isn't in the dictionary. Such
              // a row shows a plain name, which is "-" for the missing field, and can't be deleted
              // from here.
              const customField = isCustomField(column) ? fields[column.customFieldId] : undefined;
              const name = isCustomField(column)
                ? (customField?.name ?? '-')
                : formatMessage(`_.tableView.columns.${column.name}`);
              return {
                id: getKey(column),
                name,
                isFixed: !canUserEditBoard || !isSortable(column),
                content: (
                  <DraggableMenuItem
                    isShown={column.visible}
                    name={name}
                    customField={customField}
                    disabled={!canManageCustomFields}
                    pending={customField !== undefined && customField.id === deletion.pendingId}
                    onToggle={canUserEditBoard && isHideable(column) ? () => toggle(column) : undefined}
                    onDelete={customField && (() => deletion.ask(customField.id))}
                  />
                ),
              };
            })}
            onMove={move}
          />
        </div>
        {space?.spaceType !== WorkspaceTypeT.Family && (
          <CardItemButton onClick={add}>
            <Plus aria-hidden />
            {formatMessage('_.customFields.modal.title')}
          </CardItemButton>
        )}
      </div>
      {deletion.dialog}
      <CustomFieldsModal
        isVisible={isAdding}
        boardId={board.id}
        onDismiss={() => {
          // Dismissing the creation dialog closes the settings as well, so the user doesn't return
          // to the list of columns.
          setIsAdding(false);
          onClose();
        }}
      />
    </CardModalContent>
  );
}

/** Asks for confirmation before it deletes a field. */
function useFieldDeletion() {
  const { formatMessage } = useI18n();
  const { deleteCustomField } = useSyncCustomFields();
  const reportError = useReportFieldError('cf/deleteCustomField');
  // The field the user was asked about, from the question until the deletion has ended. It opens
  // the dialog and also marks the row as pending, so the row is already locked while the question
  // is open.
  const [pendingId, setPendingId] = useState<string | null>(null);
  const [isDeleting, setIsDeleting] = useState(false);

  const accept = async () => {
    // A second click on accept while the request is running is ignored, so a field isn't deleted
    // twice.
    if (pendingId === null || isDeleting) return;
    setIsDeleting(true);
    try {
      await deleteCustomField(pendingId);
    } catch (error) {
      // The error is reported and goes no further, so the dialog closes after a failure too, and
      // the user has to start the deletion again.
      reportError(error);
    } finally {
      // Runs after success and failure alike. Without it, a failed request would leave the dialog
      // loading and the row locked.
      setIsDeleting(false);
      setPendingId(null);
    }
  };
  const dialog = (
    <ConfirmModal
      isVisible={pendingId !== null}
      headerElement={formatMessage('_.confirm-dialog.are-you-sure')}
      mainElement={formatMessage('_.customFields.confirmDelete')}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
      isLoading={isDeleting}
      onDecline={() => {
        // Once the request is running it can't be called off, so declining has no effect and the
        // row stays pending until the end.
        if (!isDeleting) setPendingId(null);
      }}
      onAccept={accept}
    />
  );
  // The caller must render the dialog, since asking only sets the id and the deletion starts from
  // the dialog's accept button.
  return { pendingId, ask: setPendingId, dialog };
}
