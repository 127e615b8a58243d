import { useCallback, useMemo, useRef, useState } from 'react';
import { logError } from '../../../../base/logError';
import type { MessageId } from '../../../../i18n/MessageId';
import type { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import type { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { isMemberLimitError, memberLimitNotification } from '../../../data/members/memberLimitNotification';
import { isHttpError } from '../../../data/rest/createHttpError';
import { isConnectionError, RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { ERROR_SOLE_BOARD_ADMIN, ERROR_SOLE_BOARD_MEMBER } from '../../../data/rest/serviceErrorCodes';
import { useSyncAddWorkspaceMembers } from '../../../data/workspaces/useSyncAddWorkspaceMembers';
import { useSyncRemoveWorkspaceMember } from '../../../data/workspaces/useSyncRemoveWorkspaceMember';
import { useSyncUpdateWorkspaceMembers } from '../../../data/workspaces/useSyncUpdateWorkspaceMembers';
import { errorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import {
  addEmail,
  applyChanges,
  changeLevel,
  hasChanges,
  markRemoved,
  NO_CHANGES,
  type WorkspaceMember,
} from './memberChanges';

const REFUSAL_MESSAGES: Readonly<Record<number, MessageId>> = {
  [ERROR_SOLE_BOARD_MEMBER]: 'WorkspaceManagement.error.sole-board-member-remove',
  [ERROR_SOLE_BOARD_ADMIN]: 'WorkspaceManagement.error.member-remove',
};

/** Collects changes to the members of one workspace until they are saved. */
export function useWorkspaceMembers({ id: spaceId, members: stored }: SpaceRecord) {
  const toasts = useMiniToastNotifications();
  const requestRemoval = useSyncRemoveWorkspaceMember(spaceId);
  const requestAdditions = useSyncAddWorkspaceMembers(spaceId);
  const requestLevels = useSyncUpdateWorkspaceMembers(spaceId);
  const [changes, setChanges] = useState(NO_CHANGES);
  const [isSubmitting, setIsSubmitting] = useState(false);
  const isSaving = useRef(false);

  async function sendRemovals() {
    for (const email of changes.removals) {
      // The member may have left in the meantime.
      const member = Object.values(stored).find((other) => other.email === email);
      if (member) await requestRemoval(member.publicUserId);
      setChanges((last) => ({ ...last, removals: last.removals.filter((other) => other !== email) }));
    }
  }

  async function sendAdditions() {
    if (changes.additions.length === 0) return;
    try {
      await requestAdditions(
        changes.additions.map(({ email, permissionLevel }) => ({
          memberEmail: email,
          permission: permissionLevel,
        })),
      );
    } catch (error) {
      if (!isMemberLimitError(error)) throw error;
      toasts.set(memberLimitNotification(error));
    }
    setChanges((last) => ({ ...last, additions: [] }));
  }

  async function sendLevels() {
    if (Object.keys(changes.levels).length === 0) return;
    await requestLevels(changes.levels);
    setChanges((last) => ({ ...last, levels: {} }));
  }

  /**
   * Shows failures in a toast and never rejects. Resolves to whether the service has responded, which includes
   * refusing a change. Changes that were not accepted stay pending.
   */
  async function saveChanges(): Promise<boolean> {
    if (isSaving.current) return false;
    isSaving.current = true;
    setIsSubmitting(true);
    toasts.deleteAll();
    try {
      // Removals go first, because they make room below the member limit.
      await sendRemovals();
      await sendAdditions();
      await sendLevels();
      return true;
    } catch (error) {
      const messageId = isHttpError(error) ? REFUSAL_MESSAGES[error.errorCode] : undefined;
      if (!messageId && !isConnectionError(error)) logError(error, 'useWorkspaceMembers()');
      toasts.set(errorNotification(<RequestErrorMessage error={error} fallback={messageId} />));
      return !isConnectionError(error);
    } finally {
      isSaving.current = false;
      setIsSubmitting(false);
    }
  }

  return {
    spaceMembers: useMemo(() => applyChanges(stored, changes), [stored, changes]),
    hasUnsavedChanges: hasChanges(changes),
    isSubmitting,
    addMembers: (emails: readonly string[]) =>
      setChanges((last) => emails.reduce((result, email) => addEmail(result, stored, email), last)),
    updatePermissions: useCallback(
      (member: WorkspaceMember, level: WorkspacePermissionLevel) =>
        setChanges((last) => changeLevel(last, stored, member, level)),
      [stored],
    ),
    removeMember: useCallback(
      (member: WorkspaceMember) => {
        toasts.deleteAll();
        setChanges((last) => markRemoved(last, member));
      },
      [toasts],
    ),
    saveChanges,
  };
}
