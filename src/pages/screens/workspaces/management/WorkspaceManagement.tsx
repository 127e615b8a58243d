/*
 * Shows the management dialog of one workspace: its title and menu, preferences, invitations and
 * members. Pending member changes live in useWorkspaceMembers, while addresses that are still in
 * the invitation field are kept here, and both count as unsaved. Saving first moves those
 * addresses into the member list and then submits the list. Closing goes through a prompt when
 * something is unsaved, whereas leaving or deleting the workspace closes the dialog directly once
 * the service has answered.
 */
import { Link, Mail } from 'lucide-react';
import { type Ref, useId, useImperativeHandle, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import { WorkspaceTypeT } from '../../../../model/enums/WorkspaceTypeT';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useUserId } from '../../../auth/useUserId';
import { isHttpError } from '../../../data/rest/createHttpError';
import {
  ERROR_SOLE_BOARD_ADMIN,
  ERROR_SOLE_BOARD_MEMBER,
  ERROR_SOLE_WORKSPACE_ADMIN,
} from '../../../data/rest/serviceErrorCodes';
import { useSyncLeaveWorkspace } from '../../../data/workspaces/useSyncLeaveWorkspace';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { useAnnounceAdded } from '../../../kit/hooks/useAnnounceAdded';
import { useLatest } from '../../../kit/hooks/useLatest';
import { useWhileMounted } from '../../../kit/hooks/useWhileMounted';
import { ScrollView, type ScrollViewHandle } from '../../../kit/scroll/ScrollView';
import { useScrollViewObserver } from '../../../kit/scroll/useScrollViewObserver';
import { useWorkspaceMembers } from '../members/useWorkspaceMembers';
import { WorkspaceTeamMemberManager } from '../members/WorkspaceTeamMemberManager';
import { useRequestErrorToast } from '../useRequestErrorToast';
import { useUnsavedChangesPrompt } from './useUnsavedChangesPrompt';
import { WorkspaceManagementInviteEmails } from './WorkspaceManagementInviteEmails';
import { WorkspaceManagementInviteLink } from './WorkspaceManagementInviteLink';
import { WorkspaceManagementMenu } from './WorkspaceManagementMenu';
import { WorkspaceManagementPreferences } from './WorkspaceManagementPreferences';
import { WorkspaceManagementTitle } from './WorkspaceManagementTitle';
import './WorkspaceManagement.css';

/**
 * Maps the service's error codes for a refused leave to messages that explain the refusal. Both
 * board codes share one message. A code that isn't listed yields undefined, so showError gets no
 * specific message.
 */
const LEAVE_REFUSALS: Readonly<Record<number, MessageId>> = {
  [ERROR_SOLE_BOARD_ADMIN]: 'WorkspaceManagement.error.member-leave',
  [ERROR_SOLE_BOARD_MEMBER]: 'WorkspaceManagement.error.member-leave',
  // The new admin may have been refused, or demoted by somebody else.
  [ERROR_SOLE_WORKSPACE_ADMIN]: 'WorkspaceManagement.error.sole-admin-leave',
};

export interface WorkspaceManagementHandle {
  /** Closes the dialog, or asks first if there are unsaved changes. */
  requestClose(): void;
}

interface WorkspaceManagementProps {
  ref: Ref<WorkspaceManagementHandle>;
  space: SpaceRecord;
  /** The workspaces that the user can switch to. */
  spaces: ReadonlyMap<string, SpaceRecord>;
  /**
   * Decides where the focus starts: in the invitation area if true, otherwise in the list of
   * members.
   */
  isInviting: boolean;
  onWorkspaceChange: (spaceId: string) => void;
  onClose: () => void;
}

/** Changes to the members wait for "Save". Everything else takes effect at once. */
export function WorkspaceManagement({
  ref,
  space,
  spaces,
  isInviting,
  onWorkspaceChange,
  onClose,
}: WorkspaceManagementProps) {
  const { formatMessage } = useI18n();
  const userId = useUserId();
  const members = useWorkspaceMembers(space);
  // The save handler below reads the members through this after a forced render, when the members
  // object captured by its own closure is already out of date.
  const latestMembers = useLatest(members);
  /** The addresses in the field for invitations, which aren't in the list of members yet. */
  const [emails, setEmails] = useState<readonly string[]>([]);
  /** What is being typed there. The field takes it as an address, if it is one, when the focus leaves. */
  const [emailText, setEmailText] = useState('');
  // Spaces alone don't count as typed text, so they neither enable "Save" nor block it.
  const isEmailTyped = emailText.trim() !== '';
  // Addresses that haven't been added to the list count too. With one address in the field and no
  // other change, "Save" is enabled and closing asks first.
  const hasUnsavedChanges = members.hasUnsavedChanges || emails.length > 0 || isEmailTyped;
  const requestLeave = useSyncLeaveWorkspace(space.id);
  const showError = useRequestErrorToast();
  const announceAdded = useAnnounceAdded();
  const body = useRef<ScrollViewHandle>(null);
  const { isScrolledToTop, isScrolledToBottom, props: scrollProps } = useScrollViewObserver();
  const emailsId = useId();
  const linkId = useId();

  // The user can have closed the dialog, or gone to another workspace, before the response arrives.
  const closeAfterResponse = useWhileMounted(onClose);
  // Used by the "Save" button and by the prompt for unsaved changes. It returns without saving
  // while text remains in the field, and the dialog then stays open. Otherwise flushSync renders
  // the newly added members before the next step, as without it saveChanges would run on a list
  // that lacks them.
  const save = async () => {
    // The field shows that this is no address.
    if (isEmailTyped) return;
    // Typing an address is enough to invite somebody.
    if (emails.length > 0) flushSync(inviteTyped);
    // A falsy result means that the changes weren't saved, so the dialog stays open and keeps
    // them.
    if (await latestMembers.current.saveChanges()) closeAfterResponse();
  };
  const requestClose = useUnsavedChangesPrompt({
    hasUnsavedChanges,
    onSave: save,
    onClose,
  });
  // There is no dependency list, so the handle is replaced after each render and its requestClose
  // knows the current unsaved changes.
  useImperativeHandle(ref, () => ({ requestClose }));

  // Adds addresses to the pending list of members; nothing is sent until the changes are saved.
  // The parameter hides the state of the same name, because the member manager also passes single
  // addresses here. Scrolling waits for a timeout so that the new rows are rendered before the end
  // of the list is looked for.
  const invite = (emails: readonly string[]) => {
    if (emails.length === 0) return;
    members.addMembers(emails);
    announceAdded(emails.join(', '));
    // The new rows are at the end of the list.
    setTimeout(() => body.current?.scrollToBottom());
  };
  // Clearing the field after adding its addresses keeps them from being added again by the next
  // save.
  const inviteTyped = () => {
    invite(emails);
    setEmails([]);
  };
  const leave = async () => {
    // This looks at the stored members and not at the pending ones. If the user is the only stored
    // admin and has just promoted somebody in the list, the result is false and the promotion is
    // saved first. If there is another stored admin, leaving doesn't save the pending changes.
    const hasOtherAdmin = Object.values(space.members).some(
      ({ publicUserId, permissionLevel }) =>
        publicUserId !== userId && permissionLevel === WorkspacePermissionLevel.ADMIN,
    );
    // The only admin can leave after choosing another one, whom the service must know first.
    if (!hasOtherAdmin && !(await members.saveChanges())) return;
    // The error handler is the second argument of then, so it handles a refused request but not an
    // error thrown while closing. Errors that aren't HTTP errors have no code to look up.
    await requestLeave().then(closeAfterResponse, (error) =>
      showError(error, isHttpError(error) ? LEAVE_REFUSALS[error.errorCode] : undefined),
    );
  };

  return (
    <div className="WorkspaceManagement">
      <div className="WorkspaceManagement__header" data-scrolled={!isScrolledToTop || undefined}>
        <WorkspaceManagementTitle space={space} spaces={spaces} onChange={onWorkspaceChange} />
        <WorkspaceManagementMenu space={space} onDeleted={closeAfterResponse} />
        <CloseButton onClick={requestClose} />
      </div>
      <ScrollView {...scrollProps} ref={body} containerClassName="WorkspaceManagement__body">
        <WorkspaceManagementPreferences space={space} />
        <h3>{formatMessage('_.sharing.members')}</h3>
        <div className="WorkspaceManagement__invitations" data-autofocus-inside={isInviting || undefined}>
          <label htmlFor={emailsId}>
            <Mail aria-hidden />
            {formatMessage('WorkspaceManagement.invite-with-email')}
          </label>
          <WorkspaceManagementInviteEmails
            inputId={emailsId}
            emails={emails}
            setEmails={setEmails}
            onTextChange={setEmailText}
            onInviteClick={inviteTyped}
          />
          {space.spaceType !== WorkspaceTypeT.Family && (
            <>
              <label htmlFor={linkId}>
                <Link aria-hidden />
                {formatMessage('WorkspaceManagement.invite-with-link')}
              </label>
              <WorkspaceManagementInviteLink inputId={linkId} workspaceId={space.id} />
            </>
          )}
        </div>
        <WorkspaceTeamMemberManager
          space={space}
          autoFocus={!isInviting}
          spaceMembers={members.spaceMembers}
          addWorkspaceMember={(email) => invite([email])}
          updateWorkspaceMember={members.updatePermissions}
          removeWorkspaceMember={members.removeMember}
          leaveWorkspace={leave}
        />
      </ScrollView>
      <div className="WorkspaceManagement__footer" data-scrolled={!isScrolledToBottom || undefined}>
        <ConfirmDialogButton
          theme="primary"
          disabled={!hasUnsavedChanges}
          loading={members.isSubmitting}
          onClick={save}
        >
          {formatMessage('_.buttons.save')}
        </ConfirmDialogButton>
      </div>
    </div>
  );
}
