import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

const membersSelector = createDerivedSelector(
  ['space'],
  ({ space }) => {
    const members = [...space.values()].flatMap((record) => Object.values(record.members));
    return new Map(members.map((member) => [member.email.toLowerCase(), member]));
  },
  areMapsEqual,
);

/** Returns the members of all the user's workspaces, keyed by lower-case e-mail address. */
export function useSyncAllWorkspacesMembersByEmail() {
  return { membersByEmail: useSyncStoreSubscription(membersSelector) };
}
