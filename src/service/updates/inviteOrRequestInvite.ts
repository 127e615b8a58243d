/*
 * Puts people into a space, and onto a board if one is given, or asks the space's admins to do so,
 * depending on the caller's permissions. The direct path turns the addresses into users with
 * `inviteToSpace` and adds those users to the board. The other path changes no membership: it
 * sends the admins a notification whose accept and deny actions carry the space, address and
 * board. The notification routes read that payload later and call `invite` with it.
 */
import { findMemberId } from '../accounts/findUser';
import { levelOf } from '../boards/access';
import { inviteToSpace } from '../boards/invitations';
import { addMembers, adminsOf, membersOf } from '../boards/members';
import { forbidden } from '../http/ServiceError';
import { spacePermissionsOf } from '../kinds/permissions';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { describeActivity } from './ActivityItem';

/**
 * Adds users to a workspace and optionally a board. If the caller may only request invitations, notifies the
 * workspace's admins instead.
 */
export function inviteOrRequestInvite(
  service: Service,
  changes: RecordChanges,
  space: StoredRecord,
  emails: readonly string[],
  board: StoredRecord | null,
): void {
  // An empty list ends here, before the permission check, so it never leads to a forbidden error.
  if (emails.length === 0) return;
  const permissions = spacePermissionsOf(levelOf(changes, space));
  if (permissions.includes('invite_member')) {
    invite(service, changes, space, emails, board);
  } else if (permissions.includes('create_invitation_request')) {
    for (const email of emails) requestInvite(service, changes, space, email, board);
  } else {
    throw forbidden();
  }
}

/**
 * Checks no permission itself, so a caller has to make sure of `invite_member` first.
 */
export function invite(
  service: Service,
  changes: RecordChanges,
  space: StoredRecord,
  emails: readonly string[],
  board: StoredRecord | null,
): void {
  const invitees = emails.map((email) => ({ email }));
  const users = inviteToSpace(service, changes, space, invitees);
  if (board) {
    addMembers(
      changes,
      board,
      users.map((user) => service.formerMembers.createMember(changes, board, user, 'MEMBER')),
    );
  }
}

function requestInvite(
  { database, updates }: Service,
  changes: RecordChanges,
  space: StoredRecord,
  email: string,
  board: StoredRecord | null,
): void {
  // An admin may have added the person before the request arrives.
  const isMember = findMemberId(database, changes, email) in membersOf(space.data);
  // With a board, the request goes out even for a member of the space, who may still be missing
  // from that board.
  if (isMember && !board) return;
  const payload = { spaceId: space.id, email, boardId: board?.id ?? null };
  for (const { publicUserId } of adminsOf(space.data)) {
    // The member asks again, for example because the response was lost.
    if (updates.hasInviteRequest(publicUserId, changes.user, payload)) continue;
    updates.notify(changes, publicUserId, {
      text: describeActivity(changes, ` asks to add ${email} to “${space.data.name}”`),
      actions: ['accept_invite_request', 'deny_invite_request'].map((type) => ({ type, payload })),
    });
  }
}
