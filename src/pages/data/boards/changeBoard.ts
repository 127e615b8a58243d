import type { BoardRecord } from '../../../model/records/BoardRecord';
import type { ServiceAccess } from '../rest/useServiceOperation';
import { changeRecord } from '../updates/changeRecord';

/** Identifies a board. The board doesn't have to be in the store. */
export type BoardReference = Pick<BoardRecord, 'id'>;

/**
 * Writes the outcome of a successful request to a board, if it is in the store. The values are applied to the
 * current record, so overlapping operations don't undo each other.
 */
export function changeBoard(
  { read, update }: ServiceAccess,
  { id }: BoardReference,
  getValues: (board: BoardRecord) => Partial<BoardRecord>,
): void {
  const { board: boards, clientSyncCounter } = read();
  const board = boards.get(id);
  if (!board) return;
  const changed = changeRecord('board', board, getValues(board), clientSyncCounter);
  if (changed !== board) update({ board: [changed] });
}
