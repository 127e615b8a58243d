/*
 * Renders the dialogs of one board and shows at most one of them, since each compares the same
 * `dialog` value with its own name. The parent owns that value: a dialog asks to be closed through
 * `onClose`, and the forms welcome screen asks for its successor through `onOpen`. The forms and
 * import dialogs are loaded on demand. Leaving and archiving run through a shared request state,
 * which also guards their cancel buttons.
 */
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncArchiveBoard } from '../../../data/boards/useSyncArchiveBoard';
import { useSyncLeaveBoard } from '../../../data/boards/useSyncLeaveBoard';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { useIsFormsWelcomeScreenDismissed } from '../../../data/settings/userSettingsKeys';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { CreateEditBoardTemplateModal } from '../../../widgets/boardTemplates/CreateEditBoardTemplateModal';
import { EditCustomFieldsModal } from '../../../widgets/customFields/settings/EditCustomFieldsModal';
import { LeaveBoardModal } from '../../../widgets/members/memberConfirmations';
import { FormsWelcomeModal } from '../forms/FormsWelcomeModal';
import { BoardNotificationsModal } from './BoardNotificationsModal';
import { PrintExportModal } from './export/PrintExportModal';
import { TasksToolBarArchiveBoardModal } from './TasksToolBarArchiveBoardModal';
import { TasksToolbarEmailModal } from './TasksToolbarEmailModal';
import { TasksToolbarPrivacyAndPermissionsModal } from './TasksToolbarPrivacyAndPermissionsModal';

/**
 * Each name is matched by one `isVisible` test in `BoardDialogs`. A new name shows nothing until a
 * dialog is added there.
 */
export type BoardDialog =
  | 'notifications'
  | 'customFields'
  | 'privacy'
  | 'email'
  | 'import'
  | 'forms'
  | 'formsWelcome'
  | 'export'
  | 'template'
  | 'leave'
  | 'archive';

// The other dialogs are small, and must not wait for these.
const formsModule = new LazyModule(() => import('../forms/TasksToolbarBoardFormModal'));
/**
 * The arrow function defers the `import()`, so creating this object fetches nothing. It lives
 * outside the component, so that all renders share it.
 */
const importModule = new LazyModule(() => import('../import/TasksToolbarImportFromSpreadsheet'));

interface BoardDialogsProps {
  board: BoardRecord;
  /**
   * Null while no dialog is open.
   */
  dialog: BoardDialog | null;
  /**
   * No open state is kept here, so a dialog disappears only when the parent changes `dialog` in
   * response.
   */
  onClose: () => void;
  /** Replaces the open dialog. */
  onOpen: (dialog: BoardDialog) => void;
}

/** The dialogs of the board's "More options" menu. */
export function BoardDialogs({ board, dialog, onClose, onOpen }: BoardDialogsProps) {
  // The module may not have loaded yet, so the result is tested before its component is rendered.
  // The component still gets `isVisible`, because the module can remain available after the dialog
  // was closed.
  const forms = useLazyModule(formsModule, dialog === 'forms');
  const imports = useLazyModule(importModule, dialog === 'import');
  const space = useSyncQueryModelById('space', board.spaceId);
  const leaveBoard = useSyncLeaveBoard();
  const archiveBoard = useSyncArchiveBoard();
  const [, setIsWelcomeDismissed] = useIsFormsWelcomeScreenDismissed();
  // Leaving and archiving can share one state, as their dialogs are never visible together. The
  // hook receives `onClose`, so the confirm handlers below don't call it themselves.
  const { isBusy, run } = useDialogRequest(onClose);
  // Ignored while a request is running, so that the dialog can't be dismissed halfway through. The
  // dialogs that don't use `run` get `onClose` directly.
  const cancel = () => {
    if (!isBusy) onClose();
  };
  return (
    <>
      <BoardNotificationsModal board={board} isVisible={dialog === 'notifications'} onClose={onClose} />
      <EditCustomFieldsModal board={board} isVisible={dialog === 'customFields'} onClose={onClose} />
      <TasksToolbarPrivacyAndPermissionsModal
        board={board}
        isVisible={dialog === 'privacy'}
        onClose={onClose}
      />
      <TasksToolbarEmailModal board={board} isVisible={dialog === 'email'} onClose={onClose} />
      {imports && (
        <imports.TasksToolbarImportFromSpreadsheet
          board={board}
          isVisible={dialog === 'import'}
          onClose={onClose}
        />
      )}
      <FormsWelcomeModal
        isVisible={dialog === 'formsWelcome'}
        onClose={onClose}
        onContinue={() => {
          // Set on continuing only. Closing the welcome screen does not mark it as dismissed here.
          setIsWelcomeDismissed(true);
          // The value goes from 'formsWelcome' straight to 'forms', so the same render hides this
          // screen and requests the forms module.
          onOpen('forms');
        }}
      />
      {forms && (
        <forms.TasksToolbarBoardFormModal board={board} isVisible={dialog === 'forms'} onClose={onClose} />
      )}
      <PrintExportModal board={board} isVisible={dialog === 'export'} onClose={onClose} />
      <CreateEditBoardTemplateModal
        isVisible={dialog === 'template'}
        mode="create"
        boardId={board.id}
        originalBoardName={board.name}
        workspace={space}
        onDismiss={onClose}
        onAfterSave={onClose}
      />
      <LeaveBoardModal
        isVisible={dialog === 'leave'}
        isLoading={isBusy}
        onConfirm={() => void run(() => leaveBoard(board))}
        onCancel={cancel}
      />
      <TasksToolBarArchiveBoardModal
        isVisible={dialog === 'archive'}
        isLoading={isBusy}
        onConfirm={() => void run(() => archiveBoard(board))}
        onCancel={cancel}
      />
    </>
  );
}
