import { partition } from 'es-toolkit';
import { useEffect } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { isBoardRecord } from '../../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import type { SpaceBoard } from '../../../data/workspaces/useSyncSpaceBoards';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import type { WorkspaceMember } from '../members/memberChanges';
import { WorkspaceMemberBoardResolutionRow } from './WorkspaceMemberBoardResolutionRow';
import './WorkspaceMemberBoardResolutionModal.css';

const BOARD_TEXTS = {
  title: 'WorkspaceMemberBoardResolutionModal.title',
  you: 'WorkspaceMemberBoardResolutionModal.messageYou',
  other: 'WorkspaceMemberBoardResolutionModal.messageOther',
  request: 'WorkspaceMemberBoardResolutionModal.assignAdmin',
} as const;
const GROCERY_TEXTS = {
  title: 'WorkspaceMemberBoardResolutionModal.archive-title',
  you: 'WorkspaceMemberBoardResolutionModal.archiveMessageYou',
  other: 'WorkspaceMemberBoardResolutionModal.archiveMessageOther',
  request: 'WorkspaceMemberBoardResolutionModal.archiveAssign',
} as const;

interface WorkspaceMemberBoardResolutionModalProps {
  isVisible: boolean;
  space: SpaceRecord;
  /** The member who is leaving or being removed. */
  member: WorkspaceMember;
  isCurrentUser: boolean;
  /** The boards that still depend on the member. */
  boards: readonly SpaceBoard[];
  /** The caller must remove the board from `boards`. */
  onResolve: (board: SpaceBoard) => void;
  /** Called when no board is left. The caller must hide the dialog. */
  onResolveAllBoards: () => void;
  onClose: () => void;
}

/** Asks for a new admin for each board of a departing member, or for the board to be archived. */
export function WorkspaceMemberBoardResolutionModal({
  isVisible,
  space,
  member,
  isCurrentUser,
  boards,
  onResolve,
  onResolveAllBoards,
  onClose,
}: WorkspaceMemberBoardResolutionModalProps) {
  const { formatMessage } = useI18n();
  const isDone = isVisible && boards.length === 0;
  const finish = useStableCallback(onResolveAllBoards);
  useEffect(() => {
    if (isDone) finish();
  }, [isDone, finish]);

  const renderSection = (texts: typeof BOARD_TEXTS | typeof GROCERY_TEXTS, items: readonly SpaceBoard[]) =>
    items.length > 0 && (
      <section>
        <h3>{formatMessage(texts.title)}</h3>
        <p data-private="lipsum">
          {isCurrentUser
            ? formatMessage(texts.you)
            : formatMessage(texts.other, { name: member.name || member.email })}{' '}
          {formatMessage(texts.request)}
        </p>
        <ul>
          {items.map((board) => (
            <WorkspaceMemberBoardResolutionRow
              key={board.id}
              space={space}
              member={member}
              board={board}
              onResolve={() => onResolve(board)}
            />
          ))}
        </ul>
      </section>
    );

  const [teamBoards, groceryBoards] = partition(boards, isBoardRecord);
  return (
    <BackdropCardModal isVisible={isVisible && !isDone} onClose={onClose}>
      <CardModalContent>
        <CardModalContentHeader>
          <span className="u-cut" dir="auto" data-private="lipsum">
            {space.name}
          </span>
        </CardModalContentHeader>
        <div className="WorkspaceMemberBoardResolutionModal">
          {renderSection(BOARD_TEXTS, teamBoards)}
          {renderSection(GROCERY_TEXTS, groceryBoards)}
        </div>
      </CardModalContent>
    </BackdropCardModal>
  );
}
