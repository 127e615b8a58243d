/*
 * Shows a member's level on a button and runs the requests that its menu starts. A new level is
 * requested at once and shown while the request is pending, whereas removing and leaving first go
 * through a confirmation. Which items appear follows from the permissions and from whether the
 * member is the current user; with no items left, only a read-only label remains. Failed requests
 * end up in `reportError`, and the button then shows the stored level again.
 */
import { useEffect, useRef, useState } from 'react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { Member } from '../../../model/records/Member';
import type { BoardPermissions } from '../../data/boards/boardPermissions';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useContextMenu } from '../../kit/menus/useContextMenu';
import { SideSpinner } from '../../kit/placeholders/SideSpinner';
import { attachScrollEvent } from '../../kit/scroll/attachScrollEvent';
import { SelectButton } from '../../kit/selects/SelectButton';
import { LeaveBoardModal, RemoveBoardMemberConfirmationModal } from './memberConfirmations';
import { getMemberName } from './memberSearch';
import { useReportMemberError } from './useReportMemberError';

/**
 * Typed as a full record, so a level added to the enum doesn't compile until it has a label here.
 */
const LEVEL_LABELS: Readonly<Record<BoardPermissionLevel, MessageId>> = {
  ADMIN: '_.permission.admin',
  MEMBER: '_.permission.member',
  VIEWER: '_.permission.viewer',
};

export type MemberPermissions = Pick<
  BoardPermissions,
  'canEditMemberPermissions' | 'canUserRemoveMembersFromBoard' | 'canMemberBeRemovedFromBoard'
> & {
  /** Shown if the user may not leave. By default, it says that they are the only admin. */
  cannotLeaveReason?: MessageId;
};

interface BoardMemberPickerProps {
  member: Member<BoardPermissionLevel>;
  isCurrentUser: boolean;
  boardPermissions: MemberPermissions;
  /**
   * Disables the level items but keeps them visible. Removing and leaving are not affected.
   */
  permissionPickerDisabled?: boolean | undefined;
  /**
   * Lets the current user change their own level, provided that `canEditMemberPermissions` is true
   * as well.
   */
  canEditSelfPermissions?: boolean | undefined;
  updatePermission: (level: BoardPermissionLevel) => Promise<unknown>;
  removeMember: () => Promise<unknown>;
  leaveBoard: () => Promise<unknown>;
  /** Reports whether the confirmation is open, so that a surrounding popover can stay open. */
  setModalOpen?: ((isOpen: boolean) => void) | undefined;
}

/** Shows a member's level, with a menu to change it, remove the member or leave the board. */
export function BoardMemberPicker({
  member,
  isCurrentUser,
  boardPermissions,
  permissionPickerDisabled = false,
  canEditSelfPermissions = false,
  updatePermission,
  removeMember,
  leaveBoard,
  setModalOpen,
}: BoardMemberPickerProps) {
  const { formatMessage } = useI18n();
  const menu = useContextMenu({ enabled: false });
  const reportError = useReportMemberError();
  // Used twice: to notice that the button has moved, and as the origin of the confirmation.
  const button = useRef<HTMLButtonElement>(null);
  // The level being requested, or null if none is.
  const [pendingLevel, setPendingLevel] = useState<BoardPermissionLevel | null>(null);
  const [isGoing, setIsGoing] = useState(false);
  const [isConfirming, setIsConfirming] = useState(false);

  const reportModal = useStableCallback((isOpen: boolean) => setModalOpen?.(isOpen));
  useEffect(() => {
    if (!isConfirming) return;
    reportModal(true);
    // Runs when the confirmation closes and also if the row is removed while it is open, so the
    // popover around it isn't held open for good.
    return () => reportModal(false);
  }, [isConfirming, reportModal]);

  const closeMenu = useStableCallback(menu.close);
  useEffect(() => {
    if (!menu.isOpen) return;
    const getTop = () => button.current?.getBoundingClientRect().top;
    // Scrolling matters only if it moves the button. If its top was at 240 and another list
    // scrolls, it is still at 240 and the menu stays; if its own list scrolls by 10, it is at 230
    // and the menu closes.
    const openedAt = getTop();
    return attachScrollEvent(window, () => {
      if (getTop() !== openedAt) closeMenu();
    });
  }, [menu.isOpen, closeMenu]);

  function changeLevel(chosen: BoardPermissionLevel) {
    menu.close();
    // Choosing the current level just closes the menu, without a request.
    if (chosen === member.permissionLevel) return;
    setPendingLevel(chosen);
    updatePermission(chosen)
      .catch(reportError)
      .finally(() => setPendingLevel(null));
  }

  /** On success the spinner keeps running until the row is removed. */
  function go(request: () => Promise<unknown>) {
    setIsGoing(true);
    // There is no `finally` here on purpose of the spinner: only a failure makes the button usable
    // again.
    request().catch((error) => {
      setIsGoing(false);
      reportError(error);
    });
  }

  const Confirmation = isCurrentUser ? LeaveBoardModal : RemoveBoardMemberConfirmationModal;
  const level = pendingLevel ?? member.permissionLevel;
  const label = formatMessage(LEVEL_LABELS[level]);
  // While busy, the button has no click handler, so a second request can't be started from the
  // menu.
  const isBusy = pendingLevel !== null || isGoing;
  // For the current user with `canEditMemberPermissions` but without `canEditSelfPermissions`,
  // this is false and the menu holds only the item for leaving.
  const showLevels = boardPermissions.canEditMemberPermissions && (!isCurrentUser || canEditSelfPermissions);
  // The current user gets the item for leaving even without the right to remove others.
  // `canMemberBeRemovedFromBoard` may still disable it.
  const showRemove = boardPermissions.canUserRemoveMembersFromBoard || isCurrentUser;
  // Must stay below all hooks, because React needs them to run in the same order on every render.
  if (!showLevels && !showRemove) return <SelectButton readonly theme="modern" value={label} />;

  return (
    <>
      <SelectButton
        ref={button}
        theme="modern"
        active={menu.isOpen}
        aria-label={`${getMemberName(member)}: ${label}`}
        aria-expanded={menu.isOpen}
        aria-busy={isBusy}
        onClick={isBusy ? undefined : menu.open}
      >
        <SideSpinner isVisible={isBusy}>{label}</SideSpinner>
      </SelectButton>
      {menu.renderMenu(
        <>
          {showLevels &&
            Object.values(BoardPermissionLevel).map((option) => (
              <DropdownMenu.Item
                key={option}
                isClickable
                selected={option === level}
                disabled={permissionPickerDisabled}
                onClick={() => changeLevel(option)}
              >
                {formatMessage(LEVEL_LABELS[option])}
              </DropdownMenu.Item>
            ))}
          {showRemove && (
            <DropdownMenu.Item
              isClickable
              withDivider={showLevels}
              disabled={!boardPermissions.canMemberBeRemovedFromBoard(member)}
              disabledReason={formatMessage(
                isCurrentUser
                  ? (boardPermissions.cannotLeaveReason ?? 'BrowseBoardItem.error-sole-admin')
                  : 'WorkspaceMemberRow.cant-remove-user-sole-message',
              )}
              onClick={() => {
                // The menu closes before the confirmation opens, so the two are never shown
                // together.
                menu.close();
                setIsConfirming(true);
              }}
            >
              {formatMessage(isCurrentUser ? '_.buttons.leave' : '_.buttons.remove')}
            </DropdownMenu.Item>
          )}
        </>,
      )}
      <Confirmation
        isVisible={isConfirming}
        fromRef={button}
        onCancel={() => setIsConfirming(false)}
        onConfirm={() => {
          // Closes the dialog before the request starts; from here on, the spinner on the button
          // shows the progress.
          setIsConfirming(false);
          go(isCurrentUser ? leaveBoard : removeMember);
        }}
      />
    </>
  );
}
