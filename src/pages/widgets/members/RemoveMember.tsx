/*
 * Renders the button, the reason why it may be disabled, and the confirmation for taking a member
 * off a board. Whether the member is the signed-in user selects the texts, the modal and the
 * operation together. The request starts only when the modal is confirmed, and a failure goes to
 * `reportError`.
 */
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { useSyncLeaveBoard } from '../../data/boards/useSyncLeaveBoard';
import { useTeamBoardPermissions } from '../../data/boards/useTeamBoardPermissions';
import { useSyncRemoveBoardMembers } from '../../data/members/boardMemberChanges';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { LeaveBoardModal, RemoveBoardMemberConfirmationModal } from './memberConfirmations';
import type { Person } from './memberSearch';
import { useReportMemberError } from './useReportMemberError';
import './RemoveMember.css';

interface RemoveMemberProps {
  board: BoardRecord;
  member: Person;
  onModalOpen?: (() => void) | undefined;
  /**
   * Called on cancelling and on confirming. In the second case the request has not finished yet,
   * so this does not tell that the member is gone.
   */
  onModalClose: () => void;
}

/** A button that, after a confirmation, removes a member from a board or lets the user leave it. */
export function RemoveMember({ board, member, onModalOpen, onModalClose }: RemoveMemberProps) {
  const { canUserRemoveMembersFromBoard, canMemberBeRemovedFromBoard } = useTeamBoardPermissions(board);
  const isCurrentUser = useAuthUserDetailsSelector(['id'])?.id === member.publicUserId;
  const leaveBoard = useSyncLeaveBoard();
  const removeMembers = useSyncRemoveBoardMembers();
  const reportError = useReportMemberError();
  const [isConfirming, setIsConfirming] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  // Stays below all hooks, because their number must not change when the permissions do.
  if (!canUserRemoveMembersFromBoard) return null;

  function close() {
    setIsConfirming(false);
    onModalClose();
  }

  // The user may remove members in general, yet this one may have to stay. The button is then
  // disabled and a reason appears below it.
  const canGo = canMemberBeRemovedFromBoard(member);
  const Confirmation = isCurrentUser ? LeaveBoardModal : RemoveBoardMemberConfirmationModal;
  return (
    <>
      <ButtonInlineText
        ref={button}
        theme="action"
        disabled={!canGo}
        onClick={() => {
          setIsConfirming(true);
          onModalOpen?.();
        }}
      >
        <FormattedMessage id={isCurrentUser ? 'RemoveMember.leave-board' : 'RemoveMember.remove-board'} />
      </ButtonInlineText>
      {!canGo && (
        <p className="RemoveMember__reason">
          <FormattedMessage
            id={
              isCurrentUser
                ? 'BrowseBoardItem.error-sole-admin'
                : 'WorkspaceMemberRow.cant-remove-user-sole-message'
            }
          />
        </p>
      )}
      <Confirmation
        isVisible={isConfirming}
        fromRef={button}
        onCancel={close}
        onConfirm={() => {
          // Closes first, so the modal does not wait for the request. Both operations return a
          // promise, which lets one `catch` handle either failure.
          close();
          (isCurrentUser ? leaveBoard(board) : removeMembers(board, [member])).catch(reportError);
        }}
      />
    </>
  );
}
