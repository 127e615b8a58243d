import { z } from 'zod';
import { findUser } from '../accounts/findUser';
import { ErrorCode } from '../http/ErrorCode';
import { ServiceError } from '../http/ServiceError';
import type { Service } from '../Service';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';
import { addMembers, createMember, type Member, membershipsOf, membersOf } from './members';

export const SpaceLevel = z.enum(['ADMIN', 'MEMBER', 'GUEST']);
export const BoardLevel = z.enum(['ADMIN', 'MEMBER', 'VIEWER']);

export const MemberIds = z.array(z.object({ memberPuid: z.string() }));
export const BoardMemberList = z.array(z.object({ memberPuid: z.string(), permission: BoardLevel }));

interface Invited {
  readonly email: string;
  readonly level: string;
}

/** Adds people to a workspace by their e-mail, with or without an account, and writes to them. Answers their ids. */
export function inviteToSpace(
  { database, mailbox, settings, origin }: Service,
  changes: RecordChanges,
  space: StoredRecord,
  people: readonly Invited[],
): string[] {
  const invited = people.map(({ email, level }) => ({
    email,
    level,
    user: findUser(database, email) ?? email.toLowerCase(),
  }));
  const members = membersOf(space.data);
  const newcomers = invited.filter(({ user }) => !members[user]);
  if (Object.keys(members).length + newcomers.length > settings.maxMembers) {
    throw new ServiceError(403, 'The workspace is full', ErrorCode.MEMBER_LIMIT_REACHED, {
      max_members: settings.maxMembers,
    });
  }
  addMembers(
    changes,
    space,
    newcomers.map(({ user, level }) => createMember(changes, user, level)),
  );
  for (const { email } of newcomers) {
    const text = `You are now a member of “${space.data.name}”: ${origin}/web/workspaces/${space.id}`;
    mailbox.send({ to: email, subject: `Welcome to ${space.data.name}`, text });
  }
  return invited.map(({ user }) => user);
}

/** Members of the workspace, as members of one of its boards. */
export function toBoardMembers(
  changes: RecordChanges,
  space: StoredRecord,
  people: readonly { readonly memberPuid: string; readonly permission: string }[],
): Member[] {
  const members = membersOf(space.data);
  return people.map(({ memberPuid, permission }) => {
    const member = members[memberPuid];
    if (!member) throw new ServiceError(400, 'Only members of the workspace can join a board');
    return { ...member, permissionLevel: permission, creationDate: changes.time };
  });
}

/** How many boards one person can share with others has a limit. */
export function assertBelowSharedBoardLimit(
  { settings }: Service,
  changes: RecordChanges,
  people: readonly Pick<Member, 'publicUserId'>[],
): void {
  for (const { publicUserId } of people) {
    const shared = membershipsOf(changes, publicUserId).filter(
      ({ kind, data }) => kind !== 'space' && Object.keys(membersOf(data)).length > 1,
    );
    if (shared.length >= settings.maxSharedBoards)
      throw new ServiceError(403, 'Too many shared boards', ErrorCode.SHARED_BOARD_LIMIT_REACHED);
  }
}
