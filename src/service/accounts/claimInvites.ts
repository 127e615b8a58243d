import { uniq } from 'es-toolkit';
import { changeOwners } from '../boards/changeOwners';
import { createMember, higherLevel, type Member, membershipsOf, membersOf } from '../boards/members';
import type { Service } from '../Service';
import type { RecordChanges } from '../storage/RecordChanges';

/**
 * A person who was invited before their account had its address is listed by that address as a member and card owner.
 * Replaces the address with the user's ID. Call this only when the user has proved that the address is theirs, because
 * anybody can sign up with it.
 */
export function claimInvites({ updates }: Service, changes: RecordChanges, user: string): void {
  const address = String(changes.get('user', user).data.email).toLowerCase();
  for (const record of membershipsOf(changes, address)) {
    const members = new Map<string, Member>();
    for (const member of Object.values(membersOf(record.data))) {
      const isInvited = member.publicUserId === address;
      const id = isInvited ? user : member.publicUserId;
      // The user may already be a member under their previous address.
      const level = higherLevel(
        members.get(id)?.permissionLevel ?? member.permissionLevel,
        member.permissionLevel,
      );
      members.set(id, isInvited ? createMember(changes, user, level) : { ...member, permissionLevel: level });
    }
    changes.set(record, { members: Object.fromEntries(members) });
    changeOwners(changes, record, (owners) =>
      uniq(owners.map((owner) => (owner === address ? user : owner))),
    );
  }
  updates.claimNotifications(changes, address, user);
  changes.claimMentions(address, user);
}
