/*
 * Stores a board's table columns after a field was added and, on request, makes the table its
 * preferred view. The columns are resolved from the board's present configuration and its active
 * fields, then written as ordinary board edits through updateBoards. The returned function
 * switches the visible view before it writes to the store.
 */
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { CustomFieldStatus } from '../../../model/enums/CustomFieldStatus';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateBoards } from '../boards/boardUpdates';
import { useShowBoardView } from '../boards/useBoardPreferredView';
import { resolveTableViewConfig } from '../boards/useBoardTableViewConfig';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';

interface NewColumn {
  boardId: string;
  /** Also switches the board to the table view. */
  shouldOpenTable: boolean;
}

function showColumn(
  { board: boards, customField, clientSyncCounter }: SyncStoreSnapshot,
  { boardId: id, shouldOpenTable }: NewColumn,
): SyncUpdates | undefined {
  const board: BoardRecord | undefined = boards.get(id);
  // Without the board in the store there is nothing to edit, so no updates are returned.
  if (!board) return undefined;
  // Deleted fields can remain in the store, hence the status filter. Sorting by creation date puts
  // a field created at 300 after one created at 100, whatever their order in the map.
  const fields = [...customField.values()]
    .filter(({ boardId, status }) => boardId === id && status === CustomFieldStatus.ACTIVE)
    .sort((a, b) => a.creationDate - b.creationDate);
  const updates: RecordEdit<'board'>[] = [
    { id, key: 'tableViewConfig', value: resolveTableViewConfig(board.tableViewConfig, fields) },
  ];
  // A board that already prefers the table gets only the column edit.
  if (shouldOpenTable && board.webPreferredView !== BoardViewType.Table)
    updates.push({ id, key: 'webPreferredView', value: BoardViewType.Table });
  return { board: [...updateBoards({ boards, updates, clientSyncCounter }).boards.values()] };
}

/** Stores the columns of a board's table view after a field was added, so that the new one keeps its place. */
export function useSyncShowNewCustomField(): (column: NewColumn) => void {
  const storeColumn = useStoreWriter(showColumn);
  const showBoardView = useShowBoardView();
  return (column) => {
    if (column.shouldOpenTable) showBoardView({ boardId: column.boardId, view: BoardViewType.Table });
    storeColumn(column);
  };
}
