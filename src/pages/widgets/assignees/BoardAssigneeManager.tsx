import { useSyncBoardSortedMembers } from '../../data/members/useSyncBoardSortedMembers';
import { BoardMembershipProvider } from '../members/BoardMembershipProvider';
import { CardAssigneeManager, type CardAssigneeManagerProps } from './CardAssigneeManager';

export interface BoardAssigneeManagerProps extends Omit<CardAssigneeManagerProps, 'sortedBoardMembers'> {
  boardId: string | null;
}

/** The assignee picker over the members of a stored board, to which it can add people. */
export function BoardAssigneeManager({ boardId, ...pickerProps }: BoardAssigneeManagerProps) {
  const { sortedBoardMembers } = useSyncBoardSortedMembers(boardId);
  return (
    <BoardMembershipProvider boardId={boardId}>
      <CardAssigneeManager {...pickerProps} sortedBoardMembers={sortedBoardMembers} />
    </BoardMembershipProvider>
  );
}
