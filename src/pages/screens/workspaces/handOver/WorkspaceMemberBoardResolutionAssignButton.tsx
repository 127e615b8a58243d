import { useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { BoardPermissionLevel } from '../../../../model/enums/BoardPermissionLevel';
import type { BoardRecord } from '../../../../model/records/BoardRecord';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSyncAddBoardMembers, useSyncUpdateBoardMembers } from '../../../data/members/boardMemberChanges';
import { useSyncInviteWorkspaceMember } from '../../../data/workspaces/useSyncInviteWorkspaceMember';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../../kit/keys/useKeyboardShortcut';
import { useOutSideClick } from '../../../kit/overlays/useOutSideClick';
import { Tooltip2 } from '../../../kit/tooltips/Tooltip2';
import { AddBoardMemberProvider } from '../../../widgets/members/AddBoardMemberProvider';
import { AddMemberButton } from '../../../widgets/members/AddMemberButton';
import {
  ALL_MEMBER_PERMISSIONS,
  BoardTeamMemberManager,
} from '../../../widgets/members/BoardTeamMemberManager';
import type { Person } from '../../../widgets/members/memberSearch';
import type { WorkspaceMember } from '../members/memberChanges';
import { useRequestErrorToast } from '../useRequestErrorToast';
import './WorkspaceMemberBoardResolutionAssignButton.css';

/** In pixels. It fits above or below any row in the smallest window. */
const MAX_HEIGHT = 264;

interface AssignProps {
  space: SpaceRecord;
  /** The departing member, who is not offered. */
  member: WorkspaceMember;
  board: BoardRecord;
  onAssign: () => void;
}

export function WorkspaceMemberBoardResolutionAssignButton(props: AssignProps) {
  const label = useI18n().formatMessage('WorkspaceMemberBoardResolutionAssignButton.selectAdmin');
  const [isOpen, setIsOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const popover = useRef<HTMLDivElement>(null);
  const close = () => setIsOpen(false);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close);
  useOutSideClick([button, popover], isOpen ? close : undefined);
  return (
    <>
      <ButtonRounded
        ref={button}
        theme="secondary"
        aria-description={props.board.name}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        {label}
      </ButtonRounded>
      <Tooltip2 from={button} isVisible={isOpen} position="bottom-start" offset={12} animationDelay={0}>
        <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
          <div
            ref={popover}
            className="WorkspaceMemberBoardResolutionAssignButton__popover"
            role="dialog"
            aria-label={label}
          >
            <AdminPicker {...props} />
          </div>
        </KeyboardShortcutsGlobalOverride>
      </Tooltip2>
    </>
  );
}

function withoutMember<M>(members: Readonly<Record<string, M>>, id: string): ReadonlyMap<string, M> {
  return new Map(Object.entries(members).filter(([other]) => other !== id));
}

function AdminPicker({ space, member: { publicUserId }, board, onAssign }: AssignProps) {
  const { formatMessage } = useI18n();
  const addBoardMembers = useSyncAddBoardMembers();
  const updateBoardMembers = useSyncUpdateBoardMembers();
  const invite = useSyncInviteWorkspaceMember(space.id);
  const showError = useRequestErrorToast();
  const spaceMembers = useMemo(
    () => withoutMember(space.members, publicUserId),
    [space.members, publicUserId],
  );
  const boardMembers = useMemo(
    () => withoutMember(board.members, publicUserId),
    [board.members, publicUserId],
  );

  const assign = async (person: Person) => {
    // Typing the departing member's address would otherwise count as a hand-over.
    if (person.publicUserId === publicUserId) return;
    const request = boardMembers.has(person.publicUserId) ? updateBoardMembers : addBoardMembers;
    await request(board, { [person.publicUserId]: [person, BoardPermissionLevel.ADMIN] });
    onAssign();
  };
  return (
    <AddBoardMemberProvider
      spaceId={space.id}
      boardPermissions={ALL_MEMBER_PERMISSIONS}
      onAddBoardMember={assign}
      onInviteWorkspaceMember={(email) => invite(email, board.id)}
    >
      <BoardTeamMemberManager
        boardId={board.id}
        spaceName={space.name}
        spaceMembers={spaceMembers}
        boardMembers={boardMembers}
        boardPermissions={ALL_MEMBER_PERMISSIONS}
        maxHeight={MAX_HEIGHT}
        action={(person, boardMember) => (
          <AddMemberButton addMember={() => assign(person).catch(showError)}>
            {formatMessage(
              boardMember
                ? 'WorkspaceMemberBoardResolutionAssignButton.make-admin'
                : 'WorkspaceMemberBoardResolutionAssignButton.assign-as-admin',
            )}
          </AddMemberButton>
        )}
      />
    </AddBoardMemberProvider>
  );
}
