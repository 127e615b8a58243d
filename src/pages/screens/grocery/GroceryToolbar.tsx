import { Archive, CopyCheck, Ellipsis, LogOut, ShoppingBasket, Undo2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useNavigate } from 'react-router';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { BOARD_NAME_MAX_LENGTH } from '../../../model/config/limits';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { useSyncArchiveGroceryBoard } from '../../data/grocery/useSyncArchiveGroceryBoard';
import { useSyncClearCompletedGroceryCards } from '../../data/grocery/useSyncClearCompletedGroceryCards';
import { useSyncLeaveGroceryBoard } from '../../data/grocery/useSyncLeaveGroceryBoard';
import { useSyncUncheckGroceryCards } from '../../data/grocery/useSyncUncheckGroceryCards';
import { useDialogRequest } from '../../data/rest/useDialogRequest';
import { useSyncSaveText } from '../../data/store/useSyncSaveText';
import { useWhileMounted } from '../../kit/hooks/useWhileMounted';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { ConfirmModal } from '../../kit/modals/ConfirmModal';
import { announce } from '../../kit/utils/announce';
import { LeaveBoardModal } from '../../widgets/members/memberConfirmations';
import { TasksToolBarFrame } from '../../widgets/toolbar/TasksToolBarFrame';
import { TasksToolBarMenu } from '../../widgets/toolbar/TasksToolBarMenu';
import { useObserveToolbarSize } from '../../widgets/toolbar/useObserveToolbarSize';
import { GroceryMembers } from './GroceryMembers';

interface GroceryToolbarProps {
  board: GroceryBoardRecord;
}

export function GroceryToolbar({ board }: GroceryToolbarProps) {
  const size = useObserveToolbarSize();
  const saveText = useSyncSaveText('groceryBoard', board.id);
  return (
    <TasksToolBarFrame
      size={size}
      icon={<ShoppingBasket aria-hidden />}
      title={board.name}
      titleKey={board.id}
      maxLength={BOARD_NAME_MAX_LENGTH}
      updateTitle={(value) => saveText('name', value)}
    >
      <GroceryMembers board={board} />
      <GroceryMenu board={board} />
    </TasksToolBarFrame>
  );
}

function GroceryMenu({ board }: GroceryToolbarProps) {
  const { id } = board;
  const { formatMessage } = useI18n();
  const navigate = useNavigate();
  const uncheckAll = useSyncUncheckGroceryCards();
  const clearCompleted = useSyncClearCompletedGroceryCards();
  const leave = useSyncLeaveGroceryBoard();
  const archive = useSyncArchiveGroceryBoard();
  const [dialog, setDialog] = useState<'leave' | 'archive' | null>(null);
  const { isBusy, run } = useDialogRequest(() => setDialog(null));
  // The list stays in the store until the next sync, so the route doesn't close by itself.
  const close = useWhileMounted(() => void navigate('/', { replace: true }));
  const cancel = () => {
    if (!isBusy) setDialog(null);
  };

  const renderItems = (closeMenu: () => void) => {
    const renderItem = (text: MessageId, icon: ReactNode, act: () => void, disabledReason?: string) => (
      <DropdownMenu.Item
        icon={icon}
        isClickable
        disabled={disabledReason !== undefined}
        disabledReason={disabledReason}
        onClick={() => {
          closeMenu();
          act();
        }}
      >
        {formatMessage(text)}
      </DropdownMenu.Item>
    );
    const renderChange = (text: MessageId, icon: ReactNode, change: (boardId: string) => number) =>
      renderItem(text, icon, () => announce(`${formatMessage(text)}: ${change(id)}`));
    return (
      <>
        {renderChange('_.buttons.uncheckAll', <Undo2 className="rtl-mirror-icon" aria-hidden />, uncheckAll)}
        {renderChange('_.tasks.completeAll', <CopyCheck aria-hidden />, clearCompleted)}
        {renderItem(
          'TasksToolBarSettings.leave-board',
          <LogOut className="rtl-mirror-icon" aria-hidden />,
          () => setDialog('leave'),
          // The service refuses to leave a list without members.
          Object.keys(board.members).length < 2 ? formatMessage('GroceryToolbar.only-member') : undefined,
        )}
        {renderItem('_.buttons.archive-board', <Archive aria-hidden />, () => setDialog('archive'))}
      </>
    );
  };
  return (
    <>
      <TasksToolBarMenu
        name={formatMessage('_.buttons.more-options')}
        icon={<Ellipsis aria-hidden />}
        renderItems={renderItems}
      />
      <LeaveBoardModal
        isVisible={dialog === 'leave'}
        isLoading={isBusy}
        onConfirm={() => void run(() => leave(id).then(close))}
        onCancel={cancel}
      />
      <ConfirmModal
        isVisible={dialog === 'archive'}
        isLoading={isBusy}
        headerElement={formatMessage('TasksToolBarArchiveBoardModal.title')}
        mainElement={null}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.archive')}
        onDecline={cancel}
        onAccept={() => void run(() => archive(board))}
      />
    </>
  );
}
