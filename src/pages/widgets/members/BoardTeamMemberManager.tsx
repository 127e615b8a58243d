import { clamp } from 'es-toolkit';
import { type ReactNode, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import type { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import type { BoardPermissions } from '../../data/boards/boardPermissions';
import { classNames } from '../../kit/utils/classNames';
import { AddMemberButton } from './AddMemberButton';
import { BoardMemberPicker, type MemberPermissions } from './BoardMemberPicker';
import { ExternalLinkManager } from './ExternalLinkManager';
import { MEMBER_ROW_HEIGHT, MEMBER_SEARCH_HEIGHT, MemberPicker } from './MemberPicker';
import { compareMemberNames, filterMembers, type Person } from './memberSearch';
import { TeamMemberBox } from './TeamMemberBox';
import { useAddBoardMember } from './useAddBoardMember';
import { useValueAtSearch } from './useValueAtSearch';
import './BoardTeamMemberManager.css';

type BoardMember = Member<BoardPermissionLevel>;

type MemberManagerPermissions = MemberPermissions &
  Pick<BoardPermissions, 'canAddMemberToBoard' | 'canTogglePublicView' | 'canToggleOnPublicView'>;

/** For users who may choose a board's members although they are not yet, or not at all, on the board. */
export const ALL_MEMBER_PERMISSIONS: MemberManagerPermissions = {
  canAddMemberToBoard: true,
  canEditMemberPermissions: true,
  canUserRemoveMembersFromBoard: true,
  canMemberBeRemovedFromBoard: () => true,
  canTogglePublicView: false,
  canToggleOnPublicView: false,
};

interface BoardTeamMemberManagerProps {
  /** Both maps are keyed by public user ID. */
  spaceMembers: ReadonlyMap<string, Person>;
  boardMembers: ReadonlyMap<string, BoardMember>;
  spaceName: string;
  /** Absent while the board is being created. */
  boardId?: string | undefined;
  boardPermissions: MemberManagerPermissions;
  /** This component shows the failures of these three operations. */
  updateBoardMember?: ((member: BoardMember, level: BoardPermissionLevel) => Promise<unknown>) | undefined;
  removeBoardMember?: ((member: BoardMember) => Promise<unknown>) | undefined;
  leaveBoard?: (() => Promise<unknown>) | undefined;
  /** In pixels. With a maximum, the panel keeps its height while the list is filtered. */
  maxHeight?: number | undefined;
  minHeight?: number | undefined;
  className?: string | undefined;
  onScrolledToBottomChange?: ((isAtBottom: boolean) => void) | undefined;
  /** Reports whether a confirmation is open, so that a surrounding popover can stay open. */
  setModalOpen?: ((isOpen: boolean) => void) | undefined;
  flow?: 'boardCreation' | 'boardHeader' | undefined;
  canEditSelfPermissions?: boolean | undefined;
  hideExternalLinkManager?: boolean | undefined;
  isChangePermissionsHidden?: boolean | undefined;
  /** Replaces the control at the end of each row. */
  action?: ((person: Person, boardMember: BoardMember | undefined) => ReactNode) | undefined;
}

/** Adds a person to the board or removes them from it. */
interface MemberChange {
  readonly id: string;
  /** The index of the person's row among those that were rendered. */
  readonly row: number;
  readonly wasMember: boolean;
}

/** Lists the people of a workspace and manages which of them are on a board. Needs an `AddBoardMemberProvider`. */
export function BoardTeamMemberManager({
  spaceMembers,
  boardMembers,
  spaceName,
  boardId,
  boardPermissions,
  updateBoardMember,
  removeBoardMember,
  leaveBoard,
  maxHeight,
  minHeight = 0,
  className,
  onScrolledToBottomChange,
  setModalOpen,
  flow,
  canEditSelfPermissions,
  hideExternalLinkManager = false,
  isChangePermissionsHidden = false,
  action,
}: BoardTeamMemberManagerProps) {
  const { formatMessage } = useI18n();
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  const { addBoardMember } = useAddBoardMember();
  const [query, setQuery] = useState('');
  const root = useRef<HTMLDivElement>(null);

  const { canAddMemberToBoard, canTogglePublicView, canToggleOnPublicView } = boardPermissions;
  // A caller's action also applies to the user, who may be the only one left to take over a board.
  const isAlone = !action && spaceMembers.size === 1 && spaceMembers.has(userId ?? '');
  const firstMembers = useValueAtSearch(query, boardMembers);
  const people = useMemo(() => {
    const getRank = ({ publicUserId }: Person) => (firstMembers.has(publicUserId) ? 0 : 1);
    return [...spaceMembers.values()]
      .filter(({ publicUserId }) => !isAlone && (canAddMemberToBoard || boardMembers.has(publicUserId)))
      .sort((a, b) => getRank(a) - getRank(b) || compareMemberNames(a, b));
  }, [spaceMembers, boardMembers, firstMembers, isAlone, canAddMemberToBoard]);

  const change = useRef<MemberChange>(null);
  const getRows = () => [...(root.current?.querySelectorAll<HTMLElement>('[data-person-id]') ?? [])];
  const findRow = (id: string) => getRows().findIndex(({ dataset }) => dataset.personId === id);
  const startChange = ({ publicUserId: id }: Person) => {
    change.current = { id, row: findRow(id), wasMember: boardMembers.has(id) };
  };
  // The person's control is replaced by another one, or the whole row disappears.
  useLayoutEffect(() => {
    if (!change.current) return;
    const { id, row, wasMember } = change.current;
    if (boardMembers.has(id) === wasMember) return;
    change.current = null;
    if (document.activeElement !== document.body) return;
    const rows = getRows();
    const target = rows[findRow(id)] ?? rows[Math.min(row, rows.length - 1)];
    const control = target?.querySelector('button') ?? root.current?.querySelector('input');
    control?.focus({ preventScroll: true });
  });

  function renderControl(person: Person): ReactNode {
    const member = boardMembers.get(person.publicUserId);
    if (action) return action(person, member);
    if (!member) {
      return (
        <AddMemberButton
          addMember={() => {
            startChange(person);
            return addBoardMember(person);
          }}
        >
          {formatMessage('_.buttons.add')}
        </AddMemberButton>
      );
    }
    if (isChangePermissionsHidden) return null;
    return (
      <BoardMemberPicker
        member={member}
        isCurrentUser={member.publicUserId === userId}
        boardPermissions={boardPermissions}
        // The service uses the address as the ID of an invited person who has no account yet.
        permissionPickerDisabled={member.publicUserId.toLowerCase() === member.email.toLowerCase()}
        canEditSelfPermissions={canEditSelfPermissions}
        updatePermission={async (level) => updateBoardMember?.(member, level)}
        removeMember={async () => {
          startChange(person);
          await removeBoardMember?.(member);
        }}
        leaveBoard={async () => leaveBoard?.()}
        setModalOpen={setModalOpen}
      />
    );
  }

  const fullHeight = MEMBER_SEARCH_HEIGHT + people.length * MEMBER_ROW_HEIGHT;
  const minBlockSize = maxHeight === undefined ? minHeight : clamp(fullHeight, minHeight, maxHeight);

  return (
    <div ref={root} className={classNames('BoardTeamMemberManager', className)}>
      <div
        className="BoardTeamMemberManager__people"
        // In a low window, the list gives way to what is below it.
        style={{ minBlockSize: `min(${minBlockSize}px, 50vh)`, maxBlockSize: maxHeight }}
      >
        <MemberPicker
          query={query}
          onQueryChange={setQuery}
          placeholder={formatMessage(
            !canAddMemberToBoard
              ? '_.tasks.assignees.search.placeholder'
              : isAlone
                ? 'BoardTeamMemberManager.addByEmail'
                : 'BoardTeamMemberManager.addByNameOrEmail',
          )}
          members={filterMembers(people, query)}
          spaceName={spaceName}
          // During creation the panel appears while the board's name is being typed.
          autoFocus={flow !== 'boardCreation'}
          isNewBoard={flow === 'boardCreation'}
          isInviteAlwaysShown={isAlone}
          onScroll={({ currentTarget: { scrollTop, clientHeight, scrollHeight } }) =>
            onScrolledToBottomChange?.(scrollTop + clientHeight >= scrollHeight - 1)
          }
          renderMember={(person) => (
            <div className="BoardTeamMemberManager__row" data-person-id={person.publicUserId}>
              <TeamMemberBox member={person} />
              {renderControl(person)}
            </div>
          )}
        />
      </div>
      {canTogglePublicView && boardId && !hideExternalLinkManager && (
        <ExternalLinkManager boardId={boardId} disableToggleOn={!canToggleOnPublicView} />
      )}
    </div>
  );
}
