/*
 * Works out what a user may do on a board from its list of rights, its members' levels and its
 * per-level overrides. The plain flags look only at the rights. Archiving and deleting cards go
 * through `canCustomPermission`, while leaving and being removed go through `canMemberLeave`.
 * Without a board, every flag is false.
 */
import { BoardPermissionLevel } from '../../../model/enums/BoardPermissionLevel';
import type { BoardRecord } from '../../../model/records/BoardRecord';

export type BoardPermissionName =
  | 'remove_member_from_board'
  | 'edit_board'
  | 'archive_board'
  | 'add_member_to_board'
  | 'edit_members'
  | 'toggle_private'
  | 'toggle_public_view'
  | 'view_archive'
  | 'create_template'
  | 'view_automations'
  | 'manage_automations'
  | 'manage_custom_fields'
  | 'toggle_email_to_board'
  | 'archive_card'
  | 'delete_card'
  | 'track_time'
  | 'manage_time_trackers'
  | 'manage_forms';

export type BoardWithPermissions = Pick<BoardRecord, 'boardPermissions' | 'members' | 'customPermissions'>;

/** What the signed-in user may do on one board. */
export type BoardPermissions = ReturnType<typeof getBoardPermissions>;

/** Applies the board's per-level overrides to a permission. Admins have every permission. */
export function canCustomPermission(
  user: { readonly id: string },
  board: BoardWithPermissions,
  permission: BoardPermissionName,
  rights: readonly string[] = board.boardPermissions,
): boolean {
  // Someone who is not a member is refused before rights and overrides are read, even if the board
  // lists the permission.
  const level = board.members[user.id]?.permissionLevel;
  if (!level) return false;
  if (level === BoardPermissionLevel.ADMIN) return true;
  // Any level other than admin and member uses the viewers' overrides.
  const overridden = level === BoardPermissionLevel.MEMBER ? level : BoardPermissionLevel.VIEWER;
  // `??` falls through only on null or undefined, so an explicit false wins over the rights. With
  // the right `archive_card`, a member is refused by `{ MEMBER: false }` but allowed by `{}`.
  return board.customPermissions?.[permission]?.[overridden] ?? rights.includes(permission);
}

/** The last admin can neither leave nor be removed. */
export function canMemberLeave(members: BoardRecord['members'], publicUserId: string | undefined): boolean {
  const isAdmin = ({ permissionLevel }: { permissionLevel: BoardPermissionLevel }) =>
    permissionLevel === BoardPermissionLevel.ADMIN;
  const member = publicUserId === undefined ? undefined : members[publicUserId];
  // An unknown member gives false. Others may go at once, but an admin needs a second one: with
  // two admins either may leave, with one admin and five members the admin may not.
  return !!member && (!isAdmin(member) || Object.values(members).filter(isAdmin).length > 1);
}

export function getBoardPermissions(
  userId: string | undefined,
  board: BoardWithPermissions | null | undefined,
) {
  const members = board?.members ?? {};
  // This ignores `userId` and only looks in the rights on the board's record, so such a flag is
  // the same whichever user is passed.
  const has = (permission: BoardPermissionName) => board?.boardPermissions.includes(permission) ?? false;
  const hasCustom = (permission: BoardPermissionName) =>
    !!board && userId !== undefined && canCustomPermission({ id: userId }, board, permission);
  return {
    canUserRemoveMembersFromBoard: has('remove_member_from_board'),
    // This one stays a function because the answer depends on the member being removed, not on the
    // user who asks.
    canMemberBeRemovedFromBoard: (member: { readonly publicUserId: string } | null | undefined) =>
      canMemberLeave(members, member?.publicUserId),
    canUserEditBoard: has('edit_board'),
    canUserArchiveBoard: has('archive_board'),
    canUserLeaveBoard: canMemberLeave(members, userId),
    canAddMemberToBoard: has('add_member_to_board'),
    canTogglePrivateBoard: has('toggle_private'),
    canTogglePublicView: has('toggle_public_view'),
    canToggleOnPublicView: has('toggle_public_view'),
    canEditMemberPermissions: has('edit_members'),
    canEditCards: has('edit_board'),
    canViewArchive: has('view_archive'),
    canCreateTemplate: has('create_template'),
    canViewAutomations: has('view_automations'),
    canManageAutomations: has('manage_automations'),
    canToggleEmailToBoard: has('toggle_email_to_board'),
    canArchiveCards: hasCustom('archive_card'),
    canDeleteCards: hasCustom('delete_card'),
    canManageCustomFields: has('manage_custom_fields'),
    canTrackTime: has('track_time'),
    canManageTimeTrackers: has('manage_time_trackers'),
    canManageForms: has('manage_forms'),
  };
}
