/*
 * Connects the member manager to the state of a form, for a board that has no record to update
 * yet. Adding someone, changing a level and removing someone all go through `setLevel`, while
 * e-mail invitations are appended to a separate list. Each change is sent to `onChange` as an
 * updater function, and the new members come back as the `boardMembers` prop.
 */
import { uniq } from 'es-toolkit';
import { type Dispatch, type SetStateAction, useMemo } from 'react';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { AddBoardMemberProvider } from '../members/AddBoardMemberProvider';
import { ALL_MEMBER_PERMISSIONS, BoardTeamMemberManager } from '../members/BoardTeamMemberManager';
import type { Person } from '../members/memberSearch';

/** In pixels. */
const TEAM_MEMBER_MANAGER_MIN_HEIGHT = 140;
const TEAM_MEMBER_MANAGER_MAX_HEIGHT = 290;

export interface NewBoardPeople {
  /** Keyed by public user ID. The creator is not included. */
  readonly boardMembers: ReadonlyMap<string, Member<BoardPermissionLevel>>;
  /** E-mail addresses to invite to the workspace together with the board. */
  readonly spaceInvites: readonly string[];
}

interface NewBoardMembersProps extends Pick<NewBoardPeople, 'boardMembers'> {
  space: SpaceRecord;
  isChangePermissionsHidden: boolean;
  /**
   * Must accept an updater function, as a React state setter does, because no plain value is ever
   * passed.
   */
  onChange: Dispatch<SetStateAction<NewBoardPeople>>;
}

/** The member manager for a board that doesn't exist yet. It only collects the choices. */
export function NewBoardMembers({
  space,
  boardMembers,
  isChangePermissionsHidden,
  onChange,
}: NewBoardMembersProps) {
  const userId = useAuthUserDetailsSelector(['id'])?.id;
  // Leaves the current user out: with members a, b and c, user b gets a and c. Until the user ID
  // is known, nobody is filtered out. The memo keeps the same map until the members or the user
  // change.
  const others = useMemo(
    () => new Map(Object.entries(space.members).filter(([id]) => id !== userId)),
    [space.members, userId],
  );

  /** Without a level, removes the person. */
  async function setLevel(person: Person, permissionLevel?: BoardPermissionLevel) {
    // Working from the latest state rather than the `boardMembers` prop lets several changes made
    // before the next render build on each other.
    onChange((people) => {
      // Copied because the map in the state must stay as it is: React tells a change by identity,
      // and the previous state may still be in use.
      const members = new Map(people.boardMembers);
      if (permissionLevel) members.set(person.publicUserId, { ...person, permissionLevel });
      else members.delete(person.publicUserId);
      // The spread preserves the invitations collected so far.
      return { ...people, boardMembers: members };
    });
  }

  // People added directly start at the member level. Inviting the same address twice leaves one
  // entry, though `uniq` compares exactly, so a different spelling in capitals counts as another
  // address.
  return (
    <AddBoardMemberProvider
      spaceId={space.id}
      boardPermissions={ALL_MEMBER_PERMISSIONS}
      onAddBoardMember={(person) => setLevel(person, BoardPermissionLevel.MEMBER)}
      onInviteWorkspaceMember={async (email) =>
        onChange((people) => ({ ...people, spaceInvites: uniq([...people.spaceInvites, email]) }))
      }
    >
      <BoardTeamMemberManager
        flow="boardCreation"
        spaceMembers={others}
        boardMembers={boardMembers}
        spaceName={space.name}
        boardPermissions={ALL_MEMBER_PERMISSIONS}
        isChangePermissionsHidden={isChangePermissionsHidden}
        minHeight={TEAM_MEMBER_MANAGER_MIN_HEIGHT}
        maxHeight={TEAM_MEMBER_MANAGER_MAX_HEIGHT}
        updateBoardMember={setLevel}
        removeBoardMember={(member) => setLevel(member)}
      />
    </AddBoardMemberProvider>
  );
}
