/*
 * Renders the toolbar button whose menu lists the actions for a board, depending on its view, its
 * space and the user's permissions. Some items toggle a side pane, multi-select flips a shared
 * atom, and others name a dialog to open. That name is state of MoreMenuBoard, not of the menu, so
 * the menu can close while the dialog stays. The code of the dialogs is loaded when the first one
 * is requested, and the print shortcut opens the export dialog without going through the menu.
 */
import { useAtomValue, useSetAtom } from 'jotai';
import {
  Activity,
  Archive,
  ArchiveRestore,
  Bell,
  ClipboardList,
  Columns3,
  CopyCheck,
  Ellipsis,
  Hash,
  Import,
  LayoutTemplate,
  LogOut,
  Mail,
  Printer,
  ShieldCheck,
  SquareDashed,
} from 'lucide-react';
import { type ReactNode, useMemo, useState } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { BoardViewType } from '../../../../model/enums/BoardViewType';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import { isMultiselectionAtom } from '../../../data/cardSelection/cardSelectionAtoms';
import { canSelectCardsInView } from '../../../data/cardSelection/useSyncCardsMultiselection';
import { spaceSelectors } from '../../../data/workspaces/spaceSelectors';
import { LazyModule, useLazyModule } from '../../../kit/hooks/LazyModule';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { KeyboardShortcutsGlobal } from '../../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../../kit/keys/useKeyboardShortcut';
import { DropdownMenuItem, type DropdownMenuItemProps } from '../../../kit/menus/dropdown/DropdownMenuItem';
import { useBoardRouter } from '../../../navigation/routes/useBoardRouter';
import { LayoutMenuItem } from '../../../widgets/toolbar/LayoutMenuItem';
import { TasksToolBarMenu } from '../../../widgets/toolbar/TasksToolBarMenu';
import type { BoardDialog } from './BoardDialogs';
import { useOpenForms } from './useOpenForms';
import { WeekendMenuItem } from './WeekendMenuItem';
import './MoreMenuBoard.css';

/**
 * Created once at module level, so that all instances of the menu share one load of the dialogs'
 * code.
 */
const dialogsModule = new LazyModule(() => import('./BoardDialogs'));

interface MoreMenuBoardProps {
  board: BoardRecord;
  /**
   * Decides about the items tied to a view: the layout item appears for Kanban, the weekend item
   * for Calendar, and multi-select wherever canSelectCardsInView allows it.
   */
  boardViewType: BoardViewType;
}

/** The board's "More options" button with its menu. The dialogs are rendered here to outlive the menu. */
export function MoreMenuBoard(props: MoreMenuBoardProps) {
  const { formatMessage } = useI18n();
  // Null means that no dialog is open. A single value instead of a flag per dialog ensures that at
  // most one is open, and BoardDialogs gets the setter too, so one dialog can lead to another.
  const [dialog, setDialog] = useState<BoardDialog | null>(null);
  // Nothing is rendered until the module has arrived, so the first dialog can appear slightly
  // after the click.
  const dialogs = useLazyModule(dialogsModule, dialog !== null);
  // The stable callback keeps the shortcut from changing with each render, and the memoized array
  // below passes that stability on to KeyboardShortcutsGlobal.
  const print = useKeyboardShortcut(
    'super p',
    useStableCallback(() => setDialog('export')),
  );
  return (
    <>
      <KeyboardShortcutsGlobal shortcuts={useMemo(() => [print], [print])} />
      <TasksToolBarMenu
        name={formatMessage('_.buttons.more-options')}
        icon={<Ellipsis aria-hidden />}
        renderItems={(close) => <Items {...props} closeMenu={close} openDialog={setDialog} />}
      />
      {dialogs && (
        <dialogs.BoardDialogs
          board={props.board}
          dialog={dialog}
          onOpen={setDialog}
          onClose={() => setDialog(null)}
        />
      )}
    </>
  );
}

interface ItemsProps extends MoreMenuBoardProps {
  /**
   * Comes from TasksToolBarMenu, which owns the open state of the menu.
   */
  closeMenu: () => void;
  openDialog: (dialog: BoardDialog) => void;
}

/**
 * Items that the user may not use are left out, except "Leave board", which stays in the list
 * disabled and gives the reason. The address item isn't tied to a permission here, since its
 * dialog handles users who can only look.
 */
function Items({ board, boardViewType, closeMenu, openDialog }: ItemsProps) {
  const { formatMessage } = useI18n();
  const { togglePane } = useBoardRouter();
  // The item passes an updater to this setter, so the same click turns the selection mode on or
  // off, depending on the current state.
  const setIsMultiselection = useSetAtom(isMultiselectionAtom);
  const permissions = useTeamBoardPermissions(board);
  // Without a space record this is false, and the board gets the full menu. For a family board the
  // items for custom fields, privacy, e-mail, import and forms are left out, whatever the
  // permissions say.
  const isFamily = useAtomValue(spaceSelectors.byBoardId(board.id))?.spaceType === WorkspaceTypeT.Family;

  // Called even for family boards, which don't show the item, because hooks must run in the same
  // order on each render.
  const openForms = useOpenForms(board, openDialog);

  // The extra props are spread first, so they can add things such as disabled and its reason, but
  // can't replace the icon or the click handler that closes the menu.
  const renderItem = (text: MessageId, icon: ReactNode, act: () => void, props?: DropdownMenuItemProps) => (
    <DropdownMenuItem
      {...props}
      icon={icon}
      isClickable
      onClick={() => {
        // The menu is closed before the action runs. An opened dialog doesn't suffer from this, as
        // its state lives in MoreMenuBoard and outlasts these items.
        closeMenu();
        act();
      }}
    >
      {formatMessage(text)}
    </DropdownMenuItem>
  );
  return (
    <div className="MoreMenuBoard">
      {renderItem('_.activity', <Activity aria-hidden />, () => togglePane('activity'))}
      {renderItem('_.boardNotifications', <Bell aria-hidden />, () => openDialog('notifications'))}
      {renderItem('TasksToolBarSettings.sections', <Columns3 aria-hidden />, () => togglePane('sections'))}
      {renderItem('TasksToolBarSettings.board-tags', <Hash aria-hidden />, () => togglePane('tags'))}
      {!isFamily &&
        renderItem('CardRecurrenceModal.customFields', <SquareDashed aria-hidden />, () =>
          openDialog('customFields'),
        )}
      {!isFamily &&
        permissions.canEditMemberPermissions &&
        renderItem('_.privacy-and-permissions', <ShieldCheck aria-hidden />, () => openDialog('privacy'))}
      {boardViewType === BoardViewType.Kanban && <LayoutMenuItem />}
      <hr className="MoreMenuBoard__separator" />
      {boardViewType === BoardViewType.Calendar && <WeekendMenuItem />}
      {canSelectCardsInView(boardViewType) &&
        renderItem('TasksToolBarSettings.multiSelection', <CopyCheck aria-hidden />, () =>
          setIsMultiselection((isOn) => !isOn),
        )}
      {!isFamily &&
        renderItem('TasksToolBarSettings.emailToBoard', <Mail aria-hidden />, () => openDialog('email'))}
      {!isFamily &&
        permissions.canEditCards &&
        renderItem('TasksToolBarSettings.importFromSpreadsheet', <Import aria-hidden />, () =>
          openDialog('import'),
        )}
      {renderItem('TasksToolBarSettings.printAndExport', <Printer aria-hidden />, () => openDialog('export'))}
      {!isFamily && renderItem('TasksToolBarSettings.form', <ClipboardList aria-hidden />, openForms)}
      {permissions.canCreateTemplate &&
        renderItem('TasksToolBarSettings.saveAsTemplate', <LayoutTemplate aria-hidden />, () =>
          openDialog('template'),
        )}
      {permissions.canViewArchive &&
        renderItem('TasksToolBarSettings.showArchived', <ArchiveRestore aria-hidden />, () =>
          togglePane('archive'),
        )}
      {renderItem(
        'TasksToolBarSettings.leave-board',
        <LogOut className="rtl-mirror-icon" aria-hidden />,
        () => openDialog('leave'),
        {
          disabled: !permissions.canUserLeaveBoard,
          disabledReason: formatMessage('BrowseBoardItem.error-sole-admin'),
        },
      )}
      {permissions.canUserArchiveBoard &&
        renderItem('_.buttons.archive-board', <Archive aria-hidden />, () => openDialog('archive'))}
    </div>
  );
}
