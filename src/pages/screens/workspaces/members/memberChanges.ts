import { WorkspacePermissionLevel } from '../../../../model/enums/WorkspacePermissionLevel';
import type { Member } from '../../../../model/records/Member';

export type WorkspaceMember = Member<WorkspacePermissionLevel>;
type StoredMembers = Readonly<Record<string, WorkspaceMember>>;

/** Changes to a workspace's members that have not been sent to the service. */
export interface MemberChanges {
  /** The people to invite. Their `publicUserId` is temporary. */
  readonly additions: readonly WorkspaceMember[];
  /** E-mail addresses, because an invited person's ID changes when they create their account. */
  readonly removals: readonly string[];
  /** Keyed by public user ID. */
  readonly levels: Readonly<Record<string, WorkspacePermissionLevel>>;
}

export const NO_CHANGES: MemberChanges = { additions: [], removals: [], levels: {} };

const PENDING_ID_PREFIX = 'pending ';

export function isPendingMember({ publicUserId }: WorkspaceMember): boolean {
  return publicUserId.startsWith(PENDING_ID_PREFIX);
}

export function hasChanges({ additions, removals, levels }: MemberChanges): boolean {
  return additions.length + removals.length + Object.keys(levels).length > 0;
}

/** Returns the members as they will be after saving, by public user ID. */
export function applyChanges(
  stored: StoredMembers,
  { additions, removals, levels }: MemberChanges,
): ReadonlyMap<string, WorkspaceMember> {
  const kept = Object.values(stored)
    .filter(({ email }) => !removals.includes(email))
    .map((member) => {
      const permissionLevel = levels[member.publicUserId];
      return permissionLevel ? { ...member, permissionLevel } : member;
    });
  return new Map([...kept, ...additions].map((member) => [member.publicUserId, member]));
}

export function addEmail(changes: MemberChanges, stored: StoredMembers, email: string): MemberChanges {
  const { additions, removals } = changes;
  if (removals.includes(email)) return { ...changes, removals: removals.filter((other) => other !== email) };
  if ([...Object.values(stored), ...additions].some((member) => member.email === email)) return changes;
  const added: WorkspaceMember = {
    publicUserId: PENDING_ID_PREFIX + email,
    creationDate: 0,
    email,
    name: email,
    profilePicture: null,
    permissionLevel: WorkspacePermissionLevel.MEMBER,
  };
  return { ...changes, additions: [...additions, added] };
}

export function changeLevel(
  changes: MemberChanges,
  stored: StoredMembers,
  member: WorkspaceMember,
  permissionLevel: WorkspacePermissionLevel,
): MemberChanges {
  const id = member.publicUserId;
  if (isPendingMember(member)) {
    const additions = changes.additions.map((other) =>
      other.publicUserId === id ? { ...other, permissionLevel } : other,
    );
    return { ...changes, additions };
  }
  const { [id]: _, ...levels } = changes.levels;
  const isUnchanged = stored[id]?.permissionLevel === permissionLevel;
  return { ...changes, levels: isUnchanged ? levels : { ...levels, [id]: permissionLevel } };
}

export function markRemoved(changes: MemberChanges, member: WorkspaceMember): MemberChanges {
  const id = member.publicUserId;
  if (isPendingMember(member))
    return { ...changes, additions: changes.additions.filter((other) => other.publicUserId !== id) };
  const { [id]: _, ...levels } = changes.levels;
  return { ...changes, levels, removals: [...changes.removals, member.email] };
}
