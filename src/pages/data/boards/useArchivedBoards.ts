import { groupBy, sortBy } from 'es-toolkit';
import { useEffect, useMemo, useState } from 'react';
import { stringSearch } from '../../../base/stringSearch';
import { captureException } from '../../../model/utils/captureException';
import { useServiceRequest } from '../rest/useServiceRequest';
import { useSyncSpaces } from '../workspaces/useSyncSpaces';
import type { BoardKind } from './activeBoards';
import { type ArchivedBoard, type ArchivedBoards, fetchSyncHttpArchivedBoards } from './boardRequests';

export interface ArchivedBoardItem {
  readonly kind: BoardKind;
  readonly board: ArchivedBoard;
}

/**
 * Loads the archived boards once; the store doesn't keep them. Returns a function that lists the boards whose
 * name contains a text, by workspace and from the first archived to the last.
 */
export function useArchivedBoards() {
  const spaces = useSyncSpaces();
  const fetchBoards = useServiceRequest(fetchSyncHttpArchivedBoards);
  const [boards, setBoards] = useState<ArchivedBoards | null>(null);
  const [error, setError] = useState<unknown>(null);

  useEffect(() => {
    if (error) return;
    const controller = new AbortController();
    fetchBoards(controller.signal).then(setBoards, (failure) => {
      if (controller.signal.aborted) return;
      captureException(failure);
      setError(failure);
    });
    return () => controller.abort();
  }, [fetchBoards, error]);

  const items = useMemo(() => {
    if (!boards) return null;
    const all = (['board', 'groceryBoard'] as const).flatMap((kind) =>
      boards[kind].map((board): ArchivedBoardItem => ({ kind, board })),
    );
    return sortBy(all, [({ board }) => board.statusUpdateTime ?? 0]);
  }, [boards]);

  const findBySpace = (search: string) => {
    const matches = stringSearch(search.trim(), items ?? [], 'board.name');
    const bySpace = groupBy(matches, ({ board }) => board.spaceId);
    return [...spaces.values()].flatMap((space) => {
      const found = bySpace[space.id];
      return found ? [{ space, items: found }] : [];
    });
  };
  return {
    isLoading: !boards && !error,
    error,
    retry: () => setError(null),
    isEmpty: items?.length === 0,
    findBySpace,
  };
}
