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
  type MemberChanges,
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
  const hasChangedWhileSaving = useRef(false);
  const change = useCallback((update: (last: MemberChanges) => MemberChanges) => {
    hasChangedWhileSaving.current = true;
    setChanges(update);
  }, []);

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
    const isSent = ({ email }: WorkspaceMember) => changes.additions.some((sent) => sent.email === email);
    setChanges((last) => ({ ...last, additions: last.additions.filter((member) => !isSent(member)) }));
  }

  async function sendLevels() {
    if (Object.keys(changes.levels).length === 0) return;
    await requestLevels(changes.levels);
    const isUnsent = ([id, level]: [string, WorkspacePermissionLevel]) => level !== changes.levels[id];
    setChanges((last) => ({
      ...last,
      levels: Object.fromEntries(Object.entries(last.levels).filter(isUnsent)),
    }));
  }

  /**
   * Shows failures in a toast and never rejects. Resolves to whether the dialog can close: the service has
   * responded, which includes refusing a change, and the user hasn't changed anything in the meantime. Changes that
   * were not accepted stay pending.
   */
  async function saveChanges(): Promise<boolean> {
    if (isSaving.current) return false;
    isSaving.current = true;
    hasChangedWhileSaving.current = false;
    setIsSubmitting(true);
    toasts.deleteAll();
    try {
      // Removals go first, because they make room below the member limit.
      await sendRemovals();
      await sendAdditions();
      await sendLevels();
      return !hasChangedWhileSaving.current;
    } catch (error) {
      const messageId = isHttpError(error) ? REFUSAL_MESSAGES[error.errorCode] : undefined;
      if (!messageId && !isConnectionError(error)) logError(error, 'useWorkspaceMembers()');
      toasts.set(errorNotification(<RequestErrorMessage error={error} fallback={messageId} />));
      return !isConnectionError(error) && !hasChangedWhileSaving.current;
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
      change((last) => emails.reduce((result, email) => addEmail(result, stored, email), last)),
    updatePermissions: useCallback(
      (member: WorkspaceMember, level: WorkspacePermissionLevel) =>
        change((last) => changeLevel(last, stored, member, level)),
      [stored, change],
    ),
    removeMember: useCallback(
      (member: WorkspaceMember) => {
        toasts.deleteAll();
        change((last) => markRemoved(last, member));
      },
      [toasts, change],
    ),
    saveChanges,
  };
}
