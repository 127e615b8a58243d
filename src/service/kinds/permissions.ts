/*
 * Works out what a person may do in a space or on a board from their level there. Admins get the
 * full list, members a part of it, and an unknown or null level gets nothing. On boards, an
 * admin's choices in `customPermissions` come before these defaults for the customisable
 * permissions.
 */
import type { RecordData } from './RecordKind';

const FOR_SPACE_ADMINS = [
  'create_board',
  'invite_member',
  'remove_member',
  'create_invitation_request',
  'toggle_ai_features',
  'import_space',
] as const;

export type SpacePermission = (typeof FOR_SPACE_ADMINS)[number];

const FOR_SPACE_MEMBERS: readonly SpacePermission[] = ['create_board', 'create_invitation_request'];

const BOARD_PERMISSIONS = [
  'remove_member_from_board',
  'edit_board',
  'archive_board',
  'add_member_to_board',
  'edit_members',
  'toggle_private',
  'toggle_public_view',
  'view_archive',
  'create_template',
  'view_automations',
  'manage_automations',
  'manage_custom_fields',
  'toggle_email_to_board',
  'archive_card',
  'delete_card',
  'track_time',
  'manage_time_trackers',
  'manage_forms',
] as const;

export type BoardPermission = (typeof BOARD_PERMISSIONS)[number];

/**
 * Members get every board permission that isn't listed here, so a new admin permission must be
 * added to both lists.
 */
const BOARD_ADMIN_ONLY: readonly string[] = [
  'remove_member_from_board',
  'archive_board',
  'edit_members',
  'toggle_private',
  'toggle_public_view',
  'manage_time_trackers',
];

/** The permissions that a board admin can grant to or revoke from members and viewers. */
const CUSTOMISABLE = ['archive_card', 'delete_card'] as const;

export function spacePermissionsOf(level: string | null): readonly SpacePermission[] {
  if (level === 'ADMIN') return FOR_SPACE_ADMINS;
  return level === 'MEMBER' ? FOR_SPACE_MEMBERS : [];
}

export function boardPermissionsOf(level: string | null, board: RecordData): readonly BoardPermission[] {
  if (level === 'ADMIN') return BOARD_PERMISSIONS;
  const custom = (board.customPermissions ?? {}) as Record<string, Record<string, boolean> | undefined>;
  return BOARD_PERMISSIONS.filter((permission) => {
    const isCustomisable = (CUSTOMISABLE as readonly string[]).includes(permission);
    // A choice is found by permission and then level: `{ delete_card: { MEMBER: false } }` takes
    // deletion from members only. Entries for permissions outside `CUSTOMISABLE` are ignored.
    const choice = isCustomisable && level !== null ? custom[permission]?.[level] : undefined;
    // Compared with `undefined` because `false` is a choice too: it revokes a permission that the
    // defaults below would grant.
    if (choice !== undefined) return choice;
    return level === 'MEMBER'
      ? !BOARD_ADMIN_ONLY.includes(permission)
      : level === 'VIEWER' && permission === 'view_archive';
  });
}
