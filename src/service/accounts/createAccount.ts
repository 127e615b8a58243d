import { randomUUID } from 'node:crypto';
import { keyOf } from '../kinds/RecordKind';
import type { Service } from '../Service';
import { positionAfter } from '../storage/positions';
import type { RecordChanges } from '../storage/RecordChanges';
import { claimInvites } from './claimInvites';

export interface NewAccount {
  readonly email: string;
  readonly name: string;
  readonly passwordHash?: string | undefined;
  readonly onBoardingPending?: boolean | undefined;
  readonly language?: string | undefined;
}

/**
 * Returns the new user's ID. The account gets all invitations that were sent to its address. Every account starts with
 * a default list, because clients drop tasks that have no list.
 */
export function createAccount(service: Service, changes: RecordChanges, account: NewAccount): string {
  const user = randomUUID();
  const scope = keyOf('user', user);
  const { email, name, passwordHash = null, onBoardingPending = false } = account;
  service.database.run('INSERT INTO account VALUES (?, ?, ?)', user, email.toLowerCase(), passwordHash);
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
  claimInvites(service, changes, user);
  return user;
}
