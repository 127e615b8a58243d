import { type KeyboardEvent, memo, useEffect, useId, useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import type { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import type { SpaceBoard } from '../../../data/workspaces/useSyncSpaceBoards';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { TeamMemberBox } from '../../../widgets/members/TeamMemberBox';
import { WorkspaceMemberBoardResolutionModal } from '../handOver/WorkspaceMemberBoardResolutionModal';
import { isPendingMember, type WorkspaceMember } from './memberChanges';
import { WorkspaceMemberPicker } from './WorkspaceMemberPicker';
import './WorkspaceMemberRow.css';

const LEAVE_TEXTS = {
  title: 'WorkspaceMemberRow.leave-workspace-confirm-title',
  text: 'WorkspaceMemberRow.leave-workspace-confirm-text',
  cancel: 'WorkspaceMemberRow.leave-workspace-stay-button',
  confirm: 'WorkspaceMemberRow.leave-workspace-leave-button',
} as const;
const SOLE_ADMIN_TEXTS = {
  ...LEAVE_TEXTS,
  title: 'WorkspaceMemberRow.cant-leave-user-sole-admin-title',
  text: 'WorkspaceMemberRow.cant-leave-user-sole-workspace-admin-message',
} as const;
const REMOVE_TEXTS = {
  title: 'WorkspaceMemberRow.remove-member-confirm-title',
  text: 'WorkspaceMemberRow.remove-member-confirm-text',
  cancel: 'WorkspaceMemberRow.remove-member-keep-button',
  confirm: 'WorkspaceMemberRow.remove-member-remove-button',
} as const;

interface WorkspaceMemberRowProps {
  space: SpaceRecord;
  member: WorkspaceMember;
  isCurrentUser: boolean;
  /** The workspace's only admin can't leave. */
  isSoleAdmin: boolean;
  /** The boards that must be handed over or archived before this member can go. */
  soleBoards: readonly SpaceBoard[] | undefined;
  onBoardResolved: (board: SpaceBoard) => void;
  updateWorkspaceMember: (member: WorkspaceMember, level: WorkspacePermissionLevel) => void;
  removeWorkspaceMember: (member: WorkspaceMember) => void;
  leaveWorkspace: () => Promise<void>;
}

export const WorkspaceMemberRow = memo(function WorkspaceMemberRow({
  space,
  member,
  isCurrentUser,
  isSoleAdmin,
  soleBoards = [],
  onBoardResolved,
  updateWorkspaceMember,
  removeWorkspaceMember,
  leaveWorkspace,
}: WorkspaceMemberRowProps) {
  const { formatMessage } = useI18n();
  const [state, setState] = useState<'idle' | 'confirming' | 'handingOver' | 'leaving'>('idle');
  const isConfirming = state === 'confirming' || state === 'handingOver';
  const texts = isSoleAdmin ? SOLE_ADMIN_TEXTS : isCurrentUser ? LEAVE_TEXTS : REMOVE_TEXTS;
  const picker = useRef<HTMLButtonElement>(null);
  const confirmation = useRef<HTMLFieldSetElement>(null);
  const textId = useId();

  useEffect(() => {
    if (!isConfirming) return;
    // The confirming button appears where the menu item was.
    ignoreDoubleClick();
    confirmation.current?.scrollIntoView({ block: 'nearest' });
    confirmation.current?.querySelector('button')?.focus();
  }, [isConfirming]);

  const closeConfirmation = () => {
    ignoreDoubleClick();
    setState('idle');
    picker.current?.focus();
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Escape') return;
    // Otherwise the dialog around the list would close.
    event.stopPropagation();
    closeConfirmation();
  };
  const carryOut = async () => {
    closeConfirmation();
    if (!isCurrentUser) return removeWorkspaceMember(member);
    setState('leaving');
    await leaveWorkspace();
    setState('idle');
  };

  return (
    <li className="WorkspaceMemberRow">
      <div className="WorkspaceMemberRow__main">
        <TeamMemberBox
          member={member}
          note={isPendingMember(member) ? formatMessage('WorkspaceMemberRow.pending') : undefined}
        />
        <WorkspaceMemberPicker
          ref={picker}
          member={member}
          isCurrentUser={isCurrentUser}
          isLoading={state === 'leaving'}
          onLevelChange={(level) => updateWorkspaceMember(member, level)}
          onRemove={() => setState('confirming')}
        />
      </div>
      {isConfirming && (
        <fieldset
          ref={confirmation}
          className="WorkspaceMemberRow__confirmation"
          aria-label={formatMessage(texts.title)}
          aria-describedby={textId}
          onKeyDown={handleKeyDown}
        >
          <div>
            <strong>{formatMessage(texts.title)}</strong>
            <p id={textId}>{formatMessage(texts.text)}</p>
          </div>
          <ConfirmDialogButton onClick={closeConfirmation}>{formatMessage(texts.cancel)}</ConfirmDialogButton>
          <ConfirmDialogButton
            theme="danger"
            disabled={isSoleAdmin}
            onClick={() => (soleBoards.length > 0 ? setState('handingOver') : carryOut())}
          >
            {formatMessage(texts.confirm)}
          </ConfirmDialogButton>
        </fieldset>
      )}
      <WorkspaceMemberBoardResolutionModal
        isVisible={state === 'handingOver'}
        space={space}
        member={member}
        isCurrentUser={isCurrentUser}
        boards={soleBoards}
        onResolve={onBoardResolved}
        onResolveAllBoards={carryOut}
        onClose={() => setState('confirming')}
      />
    </li>
  );
});
