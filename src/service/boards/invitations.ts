import { uniqBy } from 'es-toolkit';
import { z } from 'zod';
import { findMemberId } from '../accounts/findUser';
import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { addMembers, createMember, type Member, membershipsOf, membersOf } from './members';

export const SpaceLevel = z.enum(['ADMIN', 'MEMBER', 'GUEST']);
const BoardLevel = z.enum(['ADMIN', 'MEMBER', 'VIEWER']);

export const MemberIds = z.array(z.object({ memberPuid: z.string() }));
export const BoardMemberList = z.array(z.object({ memberPuid: z.string(), permission: BoardLevel }));

interface Invitee {
  readonly email: string;
  /** The level that an admin has chosen. Without one, the user becomes a member, or what they were before. */
  readonly level?: string;
}

/**
 * Adds users to a workspace by e-mail address, whether or not they have an account, and sends each new member
 * a welcome e-mail. Returns their member IDs.
 */
export function inviteToSpace(
  { database, mailbox, settings, origin, formerMembers, updates }: Service,
  changes: RecordChanges,
  space: StoredRecord,
  users: readonly Invitee[],
): string[] {
  const invited = users.map(({ email, level }) => ({
    email,
    level,
    user: findMemberId(database, changes, email),
  }));
  const members = membersOf(space.data);
  const newMembers = uniqBy(invited, ({ user }) => user).filter(({ user }) => !members[user]);
  if (Object.keys(members).length + newMembers.length > settings.maxMembers) {
    throw new ServiceError(403, 'The workspace is full', ErrorCode.MEMBER_LIMIT_REACHED, {
      max_members: settings.maxMembers,
    });
  }
  addMembers(
    changes,
    space,
    newMembers.map(({ user, level }) =>
      level ? createMember(changes, user, level) : formerMembers.createMember(changes, space, user, 'MEMBER'),
    ),
  );
  for (const { email, user } of newMembers) {
    updates.settleInviteRequests(space.id, email);
    const hasAccount = changes.find('user', user) !== null;
    const text = [
      `You are now a member of “${space.data.name}”: ${origin}/web/workspaces/${space.id}`,
      ...(hasAccount ? [] : [`To open it, create a Velmo account with ${email}.`]),
    ].join('\n\n');
    mailbox.send({ to: email, subject: `Welcome to ${space.data.name}`, text });
  }
  return invited.map(({ user }) => user);
}

/** Converts workspace members to board members. Throws if a user is not in the workspace. */
export function toBoardMembers(
  changes: RecordChanges,
  space: StoredRecord,
  users: readonly { readonly memberPuid: string; readonly permission: string }[],
): Member[] {
  const members = membersOf(space.data);
  return users.map(({ memberPuid, permission }) => {
    const member = members[memberPuid];
    if (!member) throw new ServiceError(400, 'Only members of the workspace can join a board');
    return { ...member, permissionLevel: permission, creationDate: changes.time };
  });
}

/** Throws if one of the users already belongs to the maximum number of shared boards. */
export function assertBelowSharedBoardLimit(
  { settings }: Service,
  changes: RecordChanges,
  users: readonly Pick<Member, 'publicUserId'>[],
): void {
  for (const { publicUserId } of users) {
    const shared = membershipsOf(changes, publicUserId).filter(
      ({ kind, data }) => kind !== 'space' && Object.keys(membersOf(data)).length > 1,
    );
    if (shared.length >= settings.maxSharedBoards)
      throw new ServiceError(403, 'Too many shared boards', ErrorCode.SHARED_BOARD_LIMIT_REACHED);
  }
}
