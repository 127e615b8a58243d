import { keyOf, type RecordData } from '../kinds/RecordKind';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

export interface Member {
  /** Holds the e-mail address until the invited user has an account. */
  readonly publicUserId: string;
  readonly email: string;
  readonly name: string | null;
  readonly profilePicture: string | null;
  readonly permissionLevel: string;
  readonly creationDate: number;
}

/** Keyed by `publicUserId`, in the order in which the members joined. */
export type Members = Readonly<Record<string, Member>>;

export function membersOf({ members }: RecordData): Members {
  return (members ?? {}) as Members;
}

/** Returns the owners who belong to the board. Nobody would find what is only assigned to the others. */
export function withoutStrangers(owners: unknown, board: StoredRecord | null): string[] {
  const members = membersOf(board?.data ?? {});
  return (owners as string[]).filter((owner) => members[owner]);
}

export function adminsOf(record: RecordData): Member[] {
  return Object.values(membersOf(record)).filter(({ permissionLevel }) => permissionLevel === 'ADMIN');
}

/** All levels of workspaces and boards, from the highest to the lowest. */
const LEVELS = ['ADMIN', 'MEMBER', 'GUEST', 'VIEWER'];

export function lowerLevel(a: string, b: string): string {
  return LEVELS.indexOf(a) > LEVELS.indexOf(b) ? a : b;
}

export function higherLevel(a: string, b: string): string {
  return LEVELS.indexOf(a) < LEVELS.indexOf(b) ? a : b;
}

export function isOnlyAdmin(record: RecordData, user: string): boolean {
  const admins = adminsOf(record);
  return admins.length === 1 && admins[0]?.publicUserId === user;
}

/** Whether the members who are listed have these permission levels. */
export function hasLevels(
  { data }: StoredRecord,
  levels: readonly { readonly memberPuid: string; readonly permission: string }[],
): boolean {
  const members = membersOf(data);
  return levels.every(({ memberPuid, permission }) => members[memberPuid]?.permissionLevel === permission);
}

export function createMember(changes: RecordChanges, user: string, permissionLevel: string): Member {
  const { email = user, name = null, profilePicture = null } = changes.find('user', user)?.data ?? {};
  return {
    publicUserId: user,
    email: email as string,
    name: name as string | null,
    profilePicture: profilePicture as string | null,
    permissionLevel,
    creationDate: changes.time,
  };
}

export function addMembers(changes: RecordChanges, record: StoredRecord, added: readonly Member[]): void {
  const members = { ...membersOf(record.data) };
  for (const member of added) members[member.publicUserId] ??= member;
  changes.set(record, { members });
}

export function removeMembers(changes: RecordChanges, record: StoredRecord, users: readonly string[]): void {
  const remaining = Object.entries(membersOf(record.data)).filter(([user]) => !users.includes(user));
  changes.set(record, { members: Object.fromEntries(remaining) });
}

/** The workspaces, boards and grocery boards that a user belongs to. */
export function membershipsOf(changes: RecordChanges, user: string): StoredRecord[] {
  return changes.scopesOf(user).flatMap((scope) => {
    const record = scope === keyOf('user', user) ? null : changes.findByKey(scope);
    return record ?? [];
  });
}
