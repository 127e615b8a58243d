import { useMemo } from 'react';
import { useSyncSpaces } from './useSyncSpaces';

/** Returns the names of the user's workspaces, by ID. */
export function useSyncSpaceNames(): ReadonlyMap<string, string> {
  const spaces = useSyncSpaces();
  return useMemo(() => new Map(Array.from(spaces, ([id, { name }]) => [id, name])), [spaces]);
}
