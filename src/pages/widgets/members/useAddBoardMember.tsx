import { useContext } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { getContactFormUrl } from '../../../model/utils/getContactFormUrl';
import { useAuthUserDetailsSelector } from '../../auth/useAuthUserDetailsSelector';
import { isHttpError } from '../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { ERROR_MAX_MEMBERS_LIMIT } from '../../data/rest/serviceErrorCodes';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncAddWorkspaceMembers } from '../../data/workspaces/useSyncAddWorkspaceMembers';
import { useTeamWorkspacePermissions } from '../../data/workspaces/useTeamWorkspacePermissions';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import { AddBoardMemberCtx } from './AddBoardMemberProvider';
import type { Person } from './memberSearch';

/**
 * Adds people to the board of the enclosing `AddBoardMemberProvider`. On failure, both functions show a toast
 * and then reject.
 */
export function useAddBoardMember() {
  const context = useContext(AddBoardMemberCtx);
  const space = useSyncQueryModelById('space', context?.spaceId ?? null);
  const { canInviteMember, canCreateInvitationRequest } = useTeamWorkspacePermissions(space);
  const addWorkspaceMembers = useSyncAddWorkspaceMembers(context?.spaceId ?? '');
  const user = useAuthUserDetailsSelector(['name', 'email']);
  const toasts = useMiniToastNotifications();

  function showError(error: unknown): void {
    if (!isHttpError(error) || error.errorCode !== ERROR_MAX_MEMBERS_LIMIT) {
      toasts.set(errorNotification(<RequestErrorMessage error={error} />));
      return;
    }
    const values = { maxMembers: Number(error.payload?.max_members) };
    toasts.set({
      ...errorNotification(
        <FormattedMessage id="OnboardingAddTeammatesTab.error-add-max-members" values={values} />,
      ),
      actionsId: ['CONTACT_SUPPORT', 'DISMISS'],
      renderButton: (id) => (
        <FormattedMessage id={id === 'DISMISS' ? '_.buttons.dismiss' : '_.buttons.contact-support'} />
      ),
      onActionClick(id) {
        if (id !== 'DISMISS') openNewWindowUrl(getContactFormUrl(user?.name ?? '', user?.email ?? ''));
      },
    });
  }

  async function attempt<Result>(action: string, request: () => Promise<Result>): Promise<Result> {
    try {
      return await request();
    } catch (cause) {
      showError(cause);
      throw new Error(`useAddBoardMember: could not ${action}`, { cause });
    }
  }

  function requireContext() {
    if (!context) throw new Error('useAddBoardMember(): there is no AddBoardMemberProvider above');
    return context;
  }

  async function addToWorkspace(memberEmail: string): Promise<Person> {
    const members = await addWorkspaceMembers([{ memberEmail, permission: WorkspacePermissionLevel.MEMBER }]);
    const added = Object.values(members).find(
      ({ email }) => email.toLowerCase() === memberEmail.toLowerCase(),
    );
    if (!added) throw new Error('The response does not contain the new member');
    return added;
  }

  return {
    space,
    canInviteMember,
    canCreateInvitationRequest,
    canAddMemberToBoard: context?.boardPermissions.canAddMemberToBoard ?? false,
    /** Given an e-mail address, adds it to the workspace first. */
    async addBoardMember(memberOrEmail: Person | string): Promise<Person> {
      const member =
        typeof memberOrEmail === 'string'
          ? await attempt('add a workspace member', () => addToWorkspace(memberOrEmail))
          : memberOrEmail;
      await attempt('add board member', () => requireContext().onAddBoardMember(member));
      return member;
    },
    async invitationRequest(email: string): Promise<void> {
      await attempt('request an invitation', () => requireContext().onInviteWorkspaceMember(email));
    },
  };
}
