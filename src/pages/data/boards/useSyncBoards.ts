/*
 * Gathers what a view of all boards needs: the active boards, the same boards grouped by
 * workspace, their sizes, and a function that creates boards from templates. The filtered maps are
 * memoized because the grouped ones are computed from them and would otherwise be rebuilt on every
 * render.
 */
import { useCallback, useEffect, useMemo, useRef } from 'react';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import { filterActiveBoards, filterActiveGroceryBoards, groupBoardBySpace } from './activeBoards';
import { useSyncBoardsSizes } from './useSyncBoardsSizes';
import { type TemplateChoice, useSyncCreateBoardsFromTemplates } from './useSyncCreateBoardsFromTemplates';

/**
 * Returns the user's active boards and grocery boards. `syncBoards` and `syncGroceryBoards` are keyed by ID;
 * `boards` and `groceryBoards` by workspace ID and then by ID.
 */
export function useSyncBoards() {
  const spaces = useSyncSpaces();
  const allBoards = useSyncQueryAll('board');
  const allGroceryBoards = useSyncQueryAll('groceryBoard');
  const syncBoards = useMemo(() => filterActiveBoards(spaces, allBoards), [spaces, allBoards]);
  const syncGroceryBoards = useMemo(
    () => filterActiveGroceryBoards(spaces, allGroceryBoards),
    [spaces, allGroceryBoards],
  );

  const create = useSyncCreateBoardsFromTemplates();
  const lastRequest = useRef<AbortController | null>(null);
  // The ref is read during cleanup, not when the effect runs, so unmounting aborts the request
  // that was started last.
  useEffect(() => () => lastRequest.current?.abort(), []);
  const createBoardsFromTemplates = useCallback(
    (choice: Omit<TemplateChoice, 'signal'>) => {
      // An aborted controller can't be reset, so each call gets a new one.
      lastRequest.current = new AbortController();
      return create({ ...choice, signal: lastRequest.current.signal });
    },
    [create],
  );

  return {
    syncBoards,
    syncGroceryBoards,
    boards: useMemo(() => groupBoardBySpace(syncBoards), [syncBoards]),
    groceryBoards: useMemo(() => groupBoardBySpace(syncGroceryBoards), [syncGroceryBoards]),
    boardsSizes: useSyncBoardsSizes(),
    createBoardsFromTemplates,
  };
}
