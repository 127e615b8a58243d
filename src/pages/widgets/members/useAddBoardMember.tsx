/*
 * Gives components the functions for adding somebody to a board or requesting an invitation, along
 * with the related permissions. The requests run through `attempt`, which turns a failure into a
 * toast and a rejection. An e-mail address takes two steps in a fixed order: it joins the
 * workspace first, and the member record from that response is then added to the board.
 */
import { useContext } from 'react';
import { WorkspacePermissionLevel } from '../../../model/enums/WorkspacePermissionLevel';
import { isMemberLimitError, memberLimitNotification } from '../../data/members/memberLimitNotification';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { useSyncAddWorkspaceMembers } from '../../data/workspaces/useSyncAddWorkspaceMembers';
import { useTeamWorkspacePermissions } from '../../data/workspaces/useTeamWorkspacePermissions';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { AddBoardMemberCtx } from './AddBoardMemberProvider';
import type { Person } from './memberSearch';

/**
 * Adds people to the board of the enclosing `AddBoardMemberProvider`. On failure, both functions show a toast
 * and then reject.
 */
export function useAddBoardMember() {
  // May be missing. The hook then still renders, with `canAddMemberToBoard` as `false`, and only
  // calling one of the functions fails.
  const context = useContext(AddBoardMemberCtx);
  const space = useSyncQueryModelById('space', context?.spaceId ?? null);
  const { canInviteMember, canCreateInvitationRequest } = useTeamWorkspacePermissions(space);
  const addWorkspaceMembers = useSyncAddWorkspaceMembers(context?.spaceId ?? '');
  const toasts = useMiniToastNotifications();

  // Reaching the member limit has a notification of its own; any other error is described by
  // `RequestErrorMessage`.
  function showError(error: unknown): void {
    toasts.set(
      isMemberLimitError(error)
        ? memberLimitNotification(error)
        : errorNotification(<RequestErrorMessage error={error} />),
    );
  }

  // `action` completes the message, as in "could not add board member". The original error is kept
  // as the `cause`.
  async function attempt<Result>(action: string, request: () => Promise<Result>): Promise<Result> {
    try {
      return await request();
    } catch (cause) {
      showError(cause);
      throw new Error(`useAddBoardMember: could not ${action}`, { cause });
    }
  }

  // Called inside the callbacks given to `attempt`, so that a missing provider also ends in a
  // toast and a rejection.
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
      // Each step has its own `attempt`. If the first one fails, the board isn't touched; if the
      // second one fails, the first isn't undone here.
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
