/*
 * Connects the shared member manager to the data of one grocery list. The provider handles adding
 * and inviting people, the manager inside it handles removing and leaving, and both get the same
 * permissions object. After leaving, the user is sent to the start page, but not before the leave
 * call has resolved; the history entry of the list is replaced, so Back doesn't lead to it.
 */
import { useAtomValue } from 'jotai';
import { useNavigate } from 'react-router';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { useSyncAddGroceryBoardMembers } from '../../data/grocery/useSyncAddGroceryBoardMembers';
import { useSyncLeaveGroceryBoard } from '../../data/grocery/useSyncLeaveGroceryBoard';
import { useSyncRemoveGroceryBoardMembers } from '../../data/grocery/useSyncRemoveGroceryBoardMembers';
import { groceryBoardMemberState } from '../../data/members/memberSelectors';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncInviteWorkspaceMember } from '../../data/workspaces/useSyncInviteWorkspaceMember';
import { useSyncSpaceMembers } from '../../data/workspaces/useSyncSpaceMembers';
import { AddBoardMemberProvider } from '../../widgets/members/AddBoardMemberProvider';
import { BoardTeamMemberManager } from '../../widgets/members/BoardTeamMemberManager';
import './GroceryBoardTeamMemberManager.css';

interface GroceryBoardTeamMemberManagerProps {
  board: GroceryBoardRecord;
  /**
   * Tells the parent whether a modal is open, so that it can keep its popover open meanwhile.
   */
  setModalOpen: (isOpen: boolean) => void;
}

/** Adds and removes the members of a grocery list. All of them have the same permissions. */
export function GroceryBoardTeamMemberManager({ board, setModalOpen }: GroceryBoardTeamMemberManagerProps) {
  const { id, spaceId } = board;
  const space = useSyncQueryModelById('space', spaceId);
  const { members: spaceMembers } = useSyncSpaceMembers(spaceId);
  // Keyed by member. Its size decides below whether a member can still be removed.
  const boardMembers = useAtomValue(groceryBoardMemberState.asMap(id));
  const addMembers = useSyncAddGroceryBoardMembers();
  const removeMembers = useSyncRemoveGroceryBoardMembers();
  const leave = useSyncLeaveGroceryBoard();
  const invite = useSyncInviteWorkspaceMember(spaceId);
  const navigate = useNavigate();
  // This return has to stay below the hooks, because React needs them to run in the same order on
  // every render.
  if (!space) return null;
  // There are no roles to edit and no public view here, so those abilities are off, while adding
  // and removing are open to whoever sees the manager. With two members either can be removed;
  // with one, canMemberBeRemovedFromBoard returns false.
  const permissions = {
    canAddMemberToBoard: true,
    canEditMemberPermissions: false,
    canUserRemoveMembersFromBoard: true,
    // The service refuses to remove the last member.
    canMemberBeRemovedFromBoard: () => boardMembers.size > 1,
    cannotLeaveReason: 'GroceryToolbar.only-member' as const,
    canTogglePublicView: false,
    canToggleOnPublicView: false,
  };
  return (
    <AddBoardMemberProvider
      spaceId={spaceId}
      boardPermissions={permissions}
      onAddBoardMember={(person) => {
        // The member record of the space is preferred. A person who isn't found there is passed on
        // as given.
        const member = spaceMembers.get(person.publicUserId) ?? person;
        return addMembers(board, [member]);
      }}
      onInviteWorkspaceMember={(email) => invite(email)}
    >
      <div className="GroceryBoardTeamMemberManager">
        <BoardTeamMemberManager
          flow="boardHeader"
          spaceName={space.name}
          spaceMembers={spaceMembers}
          boardMembers={boardMembers}
          boardPermissions={permissions}
          maxHeight={400}
          setModalOpen={setModalOpen}
          removeBoardMember={(member) => removeMembers(board, [member])}
          leaveBoard={() => leave(id).then(() => navigate('/', { replace: true }))}
        />
      </div>
    </AddBoardMemberProvider>
  );
}
