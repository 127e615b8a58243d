import { atom, useAtomValue } from 'jotai';
import { useCallback } from 'react';

/**
 * The IDs of the boards, grocery lists and workspaces that the user has left, archived or deleted in this window, and of
 * the cards that they have moved to another board.
 */
export const ownExitsAtom = atom(() => new Set<string>());

/**
 * Marks what a request removes, so that its screen closes without telling the user why. `request` and `getId` must have
 * a stable identity.
 */
export function useOwnExit<Values extends unknown[], Result>(
  request: (...values: Values) => Promise<Result>,
  getId: (...values: Values) => string,
): (...values: Values) => Promise<Result> {
  const ownExits = useAtomValue(ownExitsAtom);
  return useCallback(
    async (...values) => {
      const id = getId(...values);
      // The service may announce the change before it responds to the request.
      ownExits.add(id);
      try {
        return await request(...values);
      } catch (error) {
        ownExits.delete(id);
        throw error;
      }
    },
    [ownExits, request, getId],
  );
}
