import { type CSSProperties, type ReactNode, useMemo, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useUserId } from '../../../auth/useUserId';
import { useTeamWorkspacePermissions } from '../../../data/workspaces/useTeamWorkspacePermissions';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { SearchField } from '../../../kit/fields/SearchField';
import { useDelayedAnnouncement } from '../../../kit/hooks/useDelayedAnnouncement';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { Skeleton } from '../../../kit/placeholders/Skeleton';
import { filterMembers, normalizeMemberQuery } from '../../../widgets/members/memberSearch';
import { useSoleBoards } from '../handOver/useSoleBoards';
import type { WorkspaceMember } from './memberChanges';
import { WorkspaceMemberRow } from './WorkspaceMemberRow';
import './WorkspaceTeamMemberManager.css';

interface WorkspaceTeamMemberManagerProps {
  space: SpaceRecord;
  /** Focuses the search field. */
  autoFocus: boolean;
  /** The members as they will be after saving. */
  spaceMembers: ReadonlyMap<string, WorkspaceMember>;
  addWorkspaceMember: (email: string) => void;
  updateWorkspaceMember: (member: WorkspaceMember, level: WorkspacePermissionLevel) => void;
  removeWorkspaceMember: (member: WorkspaceMember) => void;
  /** Must report its own failures. */
  leaveWorkspace: () => Promise<void>;
}

/** The searchable list of a workspace's members, for one of its admins. */
export function WorkspaceTeamMemberManager({
  space,
  autoFocus,
  spaceMembers,
  addWorkspaceMember,
  updateWorkspaceMember,
  removeWorkspaceMember,
  leaveWorkspace,
}: WorkspaceTeamMemberManagerProps) {
  const { formatMessage } = useI18n();
  const userId = useUserId();
  const { canInviteMember } = useTeamWorkspacePermissions(space);
  const { isFetchingBoards, soleBoardsByUserId, markResolved } = useSoleBoards(space.id);
  const [text, setText] = useState('');
  const query = normalizeMemberQuery(text);

  const members = useMemo(
    () => [...spaceMembers.values()].sort((a, b) => (b.creationDate ?? 0) - (a.creationDate ?? 0)),
    [spaceMembers],
  );
  const shown = filterMembers(members, text);
  const noResultId = `WorkspaceTeamMemberManager.no-result${canInviteMember ? '-admin' : ''}` as const;
  const noResultValues = { searchQuery: text, spaceName: space.name };
  useDelayedAnnouncement(
    shown.length === 0 && !isFetchingBoards
      ? formatMessage(noResultId, { ...noResultValues, b: (chunks: string) => chunks })
      : null,
  );
  const hasOtherAdmin = members.some(
    ({ publicUserId, permissionLevel }) =>
      publicUserId !== userId && permissionLevel === WorkspacePermissionLevel.ADMIN,
  );

  // Adding and removing both take away the focused button.
  const root = useRef<HTMLDivElement>(null);
  const focusSearch = () => root.current?.querySelector('input')?.focus({ preventScroll: true });
  const add = () => {
    addWorkspaceMember(query);
    setText('');
    focusSearch();
  };
  const remove = useStableCallback((member: WorkspaceMember) => {
    removeWorkspaceMember(member);
    focusSearch();
  });
  const leave = useStableCallback(leaveWorkspace);

  return (
    <div
      ref={root}
      className="WorkspaceTeamMemberManager"
      style={{ '--WorkspaceTeamMemberManager-count': members.length } as CSSProperties}
      aria-busy={isFetchingBoards}
    >
      <div data-autofocus-inside>
        <SearchField
          autoFocus={autoFocus}
          value={text}
          placeholder={formatMessage('WorkspaceTeamMemberManager.search')}
          inlineActionButtonText={
            shown.length === 0 &&
            isValidEmail(query) &&
            formatMessage('WorkspaceTeamMemberManager.add-to-workspace')
          }
          inlineActionButtonDisabled={!canInviteMember}
          onInlineActionButtonTextClick={add}
          onChange={setText}
        />
      </div>
      {isFetchingBoards ? (
        <Skeleton className="WorkspaceTeamMemberManager__placeholder" count={3} height="32px" />
      ) : shown.length === 0 ? (
        <p className="WorkspaceTeamMemberManager__placeholder" data-private="lipsum">
          {formatMessage(noResultId, { ...noResultValues, b: (chunks: ReactNode) => <b>{chunks}</b> })}
        </p>
      ) : (
        <ul aria-label={formatMessage('_.sharing.members')}>
          {shown.map((member) => (
            <WorkspaceMemberRow
              key={member.publicUserId}
              space={space}
              member={member}
              isCurrentUser={member.publicUserId === userId}
              isSoleAdmin={member.publicUserId === userId && !hasOtherAdmin}
              soleBoards={soleBoardsByUserId.get(member.publicUserId)}
              onBoardResolved={markResolved}
              updateWorkspaceMember={updateWorkspaceMember}
              removeWorkspaceMember={remove}
              leaveWorkspace={leave}
            />
          ))}
        </ul>
      )}
    </div>
  );
}
