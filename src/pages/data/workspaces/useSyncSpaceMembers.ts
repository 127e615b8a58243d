/*
 * Derives a map of a workspace's members from the store, with a selector that is created again
 * when the workspace ID changes. A workspace that isn't in the store gives an empty map.
 */
import { useMemo } from 'react';
import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

/** Returns the members keyed by public user ID. */
export function useSyncSpaceMembers(spaceId: string | null) {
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
