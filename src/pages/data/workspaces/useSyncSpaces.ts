/*
 * Turns the first user record's `currentUserSpaces` into a map of workspaces, with one selector
 * for all uses of the hook.
 */
import type { SpaceRecord } from '../../../model/records/SpaceRecord';
import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

const spacesSubscription = createDerivedSelector<ReadonlyMap<string, SpaceRecord>>(
  ['user', 'space'],
  ({ user: [first], space }) => {
    // An ID whose workspace isn't in the store adds nothing: for IDs a and b with only b stored,
    // the result has just b. Without a user, it is undefined and the map is empty.
    const spaces = first?.[1].currentUserSpaces.flatMap((id) => space.get(id) ?? []);
    return new Map(spaces?.map((record) => [record.id, record]));
  },
  areMapsEqual,
);

/** Returns the user's workspaces by ID, in the order of the user's `currentUserSpaces`. */
export function useSyncSpaces(): ReadonlyMap<string, SpaceRecord> {
  return useSyncStoreSubscription(spacesSubscription);
}
