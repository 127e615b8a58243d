import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import { useSyncLeaveBoard } from '../../../data/boards/useSyncLeaveBoard';
import { useTeamBoardPermissions } from '../../../data/boards/useTeamBoardPermissions';
import {
  useSyncRemoveBoardMembers,
  useSyncUpdateBoardMembers,
} from '../../../data/members/boardMemberChanges';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { useSyncSpaceMembers } from '../../../data/workspaces/useSyncSpaceMembers';
import { BoardTeamMemberManager } from '../../../widgets/members/BoardTeamMemberManager';
import './StoredBoardMemberManager.css';

/** In pixels. The popover then fits into the smallest window. */
const MAX_HEIGHT = 400;

interface StoredBoardMemberManagerProps {
  board: BoardRecord;
  setModalOpen: (isOpen: boolean) => void;
}

/** The member manager of an existing board, whose changes go to the service at once. */
export function StoredBoardMemberManager({ board, setModalOpen }: StoredBoardMemberManagerProps) {
  const space = useSyncQueryModelById('space', board.spaceId);
  const { members: spaceMembers } = useSyncSpaceMembers(board.spaceId);
  const { boardMembers } = useSyncBoardSortedMembers(board.id);
  const permissions = useTeamBoardPermissions(board);
  const updateMembers = useSyncUpdateBoardMembers();
  const removeMembers = useSyncRemoveBoardMembers();
  const leaveBoard = useSyncLeaveBoard();
  if (!space) return null;
  return (
    <div className="StoredBoardMemberManager">
      <BoardTeamMemberManager
        flow="boardHeader"
        boardId={board.id}
        spaceName={space.name}
        spaceMembers={spaceMembers}
        boardMembers={boardMembers}
        boardPermissions={permissions}
        hideExternalLinkManager={space.spaceType === WorkspaceTypeT.Family}
        maxHeight={MAX_HEIGHT}
        setModalOpen={setModalOpen}
        updateBoardMember={(member, level) =>
          updateMembers(board, { [member.publicUserId]: [member, level] })
        }
        removeBoardMember={(member) => removeMembers(board, [member])}
        leaveBoard={() => leaveBoard(board)}
      />
    </div>
  );
}
