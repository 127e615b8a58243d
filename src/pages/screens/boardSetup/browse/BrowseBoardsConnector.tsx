import { type ReactNode, useCallback, useRef, useState } from 'react';
import { BoardRecord } from '../../../../model/records/BoardRecord';
import { GroceryBoardRecord } from '../../../../model/records/GroceryBoardRecord';
import { useSyncGetBoardsBySpace } from '../../../data/boards/useSyncGetBoardsBySpace';

export interface WorkspaceBoards {
  readonly boards: readonly BoardRecord[];
  readonly groceryBoards: readonly GroceryBoardRecord[];
  /** Changes its identity with the workspace. */
  readonly fetch: () => Promise<void>;
  readonly fetching: boolean;
  /** Null unless the last request failed. */
  readonly fetchError: { readonly cause: unknown } | null;
}

interface BrowseBoardsConnectorProps {
  spaceId: string | null;
  children: (boards: WorkspaceBoards) => ReactNode;
}

/** Loads the boards and grocery lists of a workspace, including those that the user hasn't joined. */
export function BrowseBoardsConnector({ spaceId, children }: BrowseBoardsConnectorProps) {
  const { fetch: fetchBoards } = useSyncGetBoardsBySpace();
  const [state, setState] = useState<Omit<WorkspaceBoards, 'fetch'>>({
    boards: [],
    groceryBoards: [],
    fetching: false,
    fetchError: null,
  });
  const lastRequest = useRef(0);

  const fetch = useCallback(async () => {
    if (!spaceId) return;
    const request = ++lastRequest.current;
    const apply = (values: Partial<WorkspaceBoards>) => {
      if (request === lastRequest.current) setState((last) => ({ ...last, ...values }));
    };
    apply({ fetching: true, fetchError: null });
    try {
      const { board, groceryBoard } = await fetchBoards(spaceId, {
        includePrivate: false,
        includeGrocery: true,
      });
      apply({
        boards: board.map((data) => BoardRecord.create(data)),
        groceryBoards: groceryBoard.map((data) => GroceryBoardRecord.create(data)),
        fetching: false,
      });
    } catch (cause) {
      apply({ fetching: false, fetchError: { cause } });
    }
  }, [spaceId, fetchBoards]);

  return children({ ...state, fetch });
}
