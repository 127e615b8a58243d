import { randomUUID } from 'node:crypto';
import { changeOwners } from '../boards/changeOwners';
import { createMember, membershipsOf, membersOf } from '../boards/members';
import { keyOf } from '../kinds/RecordKind';
import { positionAfter } from '../storage/positions';
import type { RecordChanges } from '../storage/RecordChanges';
import type { ServiceDatabase } from '../storage/ServiceDatabase';

export interface NewAccount {
  readonly email: string;
  readonly name: string;
  readonly passwordHash?: string | undefined;
  readonly onBoardingPending?: boolean | undefined;
  readonly language?: string | undefined;
}

/**
 * Returns the new user's ID. Every account starts with a default list, because clients drop tasks that have
 * no list.
 */
export function createAccount(
  database: ServiceDatabase,
  changes: RecordChanges,
  account: NewAccount,
): string {
  const user = randomUUID();
  const scope = keyOf('user', user);
  const { email, name, passwordHash = null, onBoardingPending = false } = account;
  database.run('INSERT INTO account VALUES (?, ?, ?)', user, email.toLowerCase(), passwordHash);
  changes.grant(user, scope, 'OWNER');
  changes.create('user', user, scope, {
    creationDate: changes.time,
    email,
    name,
    idSalt: randomUUID(),
    onBoardingPending,
  });
  const first = positionAfter(null);
  changes.create('category', randomUUID(), scope, { name: 'Personal', isDefault: true, position: first });
  changes.create('category', randomUUID(), scope, { name: 'Work', position: positionAfter(first) });
  changes.create('label', randomUUID(), scope, { name: 'Priority', color: '#ff3d56', isPredefined: true });
  claimInvites(changes, email.toLowerCase(), user);
  return user;
}

/**
 * A user who was invited before signing up is listed by e-mail address as a member and card owner. Replaces
 * that address with the new user ID.
 */
function claimInvites(changes: RecordChanges, email: string, user: string): void {
  for (const record of membershipsOf(changes, email)) {
    const members = Object.values(membersOf(record.data)).map((member) =>
      member.publicUserId === email ? createMember(changes, user, member.permissionLevel) : member,
    );
    changes.set(record, {
      members: Object.fromEntries(members.map((member) => [member.publicUserId, member])),
    });
    changeOwners(changes, record, (owners) => owners.map((owner) => (owner === email ? user : owner)));
  }
}
