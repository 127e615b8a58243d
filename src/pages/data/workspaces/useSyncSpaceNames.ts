import { useMemo } from 'react';
import { useSyncSpaces } from './useSyncSpaces';

/** The names of the user's workspaces by id. */
export function useSyncSpaceNames(): ReadonlyMap<string, string> {
  const spaces = useSyncSpaces();
  return useMemo(() => new Map(Array.from(spaces, ([id, { name }]) => [id, name])), [spaces]);
}
