import { Lock, ShoppingBasket, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { isBoardRecord } from '../../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSyncArchiveBoard } from '../../../data/boards/useSyncArchiveBoard';
import { useSyncArchiveGroceryBoard } from '../../../data/grocery/useSyncArchiveGroceryBoard';
import type { SpaceBoard } from '../../../data/workspaces/useSyncSpaceBoards';
import { IconButton } from '../../../kit/buttons/IconButton';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import type { WorkspaceMember } from '../members/memberChanges';
import { useRequestErrorToast } from '../useRequestErrorToast';
import { WorkspaceMemberBoardResolutionAssignButton } from './WorkspaceMemberBoardResolutionAssignButton';
import './WorkspaceMemberBoardResolutionRow.css';

interface WorkspaceMemberBoardResolutionRowProps {
  space: SpaceRecord;
  member: WorkspaceMember;
  board: SpaceBoard;
  onResolve: () => void;
}

/** A board to hand over or archive. A grocery board has no admins, so it can only be archived. */
export function WorkspaceMemberBoardResolutionRow({
  space,
  member,
  board,
  onResolve,
}: WorkspaceMemberBoardResolutionRowProps) {
  const { formatMessage } = useI18n();
  const archiveBoard = useSyncArchiveBoard();
  const archiveGroceryBoard = useSyncArchiveGroceryBoard();
  const showError = useRequestErrorToast();
  const [state, setState] = useState<'idle' | 'confirming' | 'archiving'>('idle');

  const archive = async () => {
    setState('archiving');
    try {
      await (isBoardRecord(board) ? archiveBoard(board) : archiveGroceryBoard(board));
      setState('idle');
      onResolve();
    } catch (error) {
      setState((last) => (last === 'archiving' ? 'confirming' : last));
      showError(error);
    }
  };

  const count = Object.keys(board.members).length;
  return (
    <li className="WorkspaceMemberBoardResolutionRow">
      <div className="WorkspaceMemberBoardResolutionRow__texts">
        <span className="WorkspaceMemberBoardResolutionRow__name">
          <span className="u-cut" dir="auto" data-private="lipsum">
            {board.name}
          </span>
          {!isBoardRecord(board) ? (
            <ShoppingBasket className="u-small-icon" aria-hidden />
          ) : (
            board.isPrivate && (
              <Lock className="u-small-icon" role="img" aria-label={formatMessage('_.private')} />
            )
          )}
        </span>
        {formatMessage(
          count === 1
            ? 'WorkspaceMemberBoardResolutionRow.member'
            : 'WorkspaceMemberBoardResolutionRow.member.plural',
          { count },
        )}
      </div>
      {isBoardRecord(board) && (
        <WorkspaceMemberBoardResolutionAssignButton
          space={space}
          member={member}
          board={board}
          onAssign={onResolve}
        />
      )}
      <IconButton
        aria-label={formatMessage('_.buttons.archive-board')}
        aria-description={board.name}
        onClick={() => setState('confirming')}
      >
        <Trash2 aria-hidden />
      </IconButton>
      <ConfirmModal
        isVisible={state !== 'idle'}
        isLoading={state === 'archiving'}
        headerElement={formatMessage('WorkspaceMemberBoardResolutionArchiveModal.title')}
        mainElement={formatMessage('WorkspaceMemberBoardResolutionArchiveModal.content')}
        declineElement={formatMessage('_.buttons.cancel')}
        acceptElement={formatMessage('_.buttons.archive')}
        onDecline={() => setState('idle')}
        onAccept={archive}
      />
    </li>
  );
}
