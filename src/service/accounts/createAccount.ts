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

/** Answers the new user's id. Nobody is without a default list: clients drop tasks that have none. */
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
  takeInvites(changes, email.toLowerCase(), user);
  return user;
}

/** Those who were invited before they had an account stand everywhere under their e-mail. */
function takeInvites(changes: RecordChanges, email: string, user: string): void {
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
