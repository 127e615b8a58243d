/*
 * Follows the members of one workspace; an unknown workspace gives an empty map.
 */
import { useMemo } from 'react';
import { areMapsEqual } from './areMapsEqual';
import { createDerivedSelector } from './createDerivedSelector';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

/** By public user id. */
export function useSyncSpaceMembers(spaceId: string | null) {
  // Without the memo, each render would create a new selector; now only another spaceId does.
  const selector = useMemo(
    () =>
      createDerivedSelector(
        ['space'],
        ({ space }) => new Map(Object.entries(space.get(spaceId ?? '')?.members ?? {})),
        areMapsEqual,
      ),
    [spaceId],
  );
  return { members: useSyncStoreSubscription(selector) };
}
