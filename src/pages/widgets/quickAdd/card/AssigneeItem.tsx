/*
 * Resolves the chosen user IDs to people and shows them as avatars on a toolbar button, which
 * opens the assignees dialog. The choice itself is held by the parent: the dialog reports a new
 * list through `onChange`, and it comes back as `assignees`.
 */
import { UserPlus } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { useAuthUserDetailsSelector } from '../../../auth/useAuthUserDetailsSelector';
import { useSyncBoardSortedMembers } from '../../../data/members/useSyncBoardSortedMembers';
import { SharingAvatarSize } from '../../../kit/media/SharingAvatarSize';
import { AssigneesDialog } from '../../assignees/AssigneesDialog';
import { getMemberName, type Person } from '../../members/memberSearch';
import { TeamMemberAvatars } from '../../members/TeamMemberAvatars';
import { MAX_VISIBLE_ENTITIES, SmartTypeTool } from '../SmartTypeTool';
import { useToolDialog } from '../useToolDialog';

const USER_DETAILS = ['id', 'name', 'email', 'profilePicture'] as const;

interface AssigneeItemProps {
  /** Without a board, the button is disabled and can show only the signed-in user. */
  boardId: string | null;
  /**
   * Public user IDs. Some may have no matching person here; those are not shown but are still
   * passed to the dialog.
   */
  assignees: readonly string[];
  onChange: (assignees: readonly string[]) => void;
  onReturnFocus: () => void;
}

/** Shows and changes the assignees of the next card. */
export function AssigneeItem({ boardId, assignees, onChange, onReturnFocus }: AssigneeItemProps) {
  const { formatMessage } = useI18n();
  const user = useAuthUserDetailsSelector(USER_DETAILS);
  const { boardMembers } = useSyncBoardSortedMembers(boardId);
  const { open, dialog } = useToolDialog(onReturnFocus);
  // Looks up each ID among the board's members, then falls back to the signed-in user, and
  // otherwise skips it. The order of `assignees` is kept.
  const members = assignees.flatMap<Person>(
    (id) =>
      boardMembers.get(id) ?? (id === user?.id ? { ...user, publicUserId: id, permissionLevel: null } : []),
  );
  // Three members give a maximum of 3 - 0 = 3, but four give 3 - 1 = 2. The avatars are hidden
  // from assistive technology because the button carries the names as visually hidden text.
  const avatars = (
    <span aria-hidden>
      <TeamMemberAvatars
        hoverDisabled
        members={members}
        maxMembers={MAX_VISIBLE_ENTITIES - (members.length > MAX_VISIBLE_ENTITIES ? 1 : 0)}
        size={SharingAvatarSize.TASK_INDICATOR}
      />
    </span>
  );

  return (
    <>
      <SmartTypeTool
        ref={dialog.fromRef}
        icon={members.length > 0 ? avatars : <UserPlus className="u-small-icon" aria-hidden />}
        label={formatMessage('_.filters.assignees')}
        value={members.map(getMemberName).join(', ')}
        isValueHidden
        disabled={boardId === null}
        onClick={open}
      />
      <AssigneesDialog
        {...dialog}
        boardId={boardId}
        owners={assignees}
        onChange={(owners) => onChange(owners)}
      />
    </>
  );
}
