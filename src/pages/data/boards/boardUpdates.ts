/*
 * Applies edits to board records by combining board-specific rules with the shared `updateRecord`
 * and `updateRecords`. `updateBoards` passes `updateBoard` along as the step for a single record.
 */
import { BoardStatus } from '../../../model/enums/BoardStatus';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { updateRecord } from '../updates/changeRecord';
import { isBoardNameValid } from '../updates/nameRules';
import type { RecordEdit, RecordUpdate } from '../updates/RecordEdit';
import { updateRecords } from '../updates/updateRecords';

type Boards = ReadonlyMap<string, BoardRecord>;

interface BoardsUpdate {
  boards: Boards;
  updates: Iterable<RecordEdit<'board'>>;
  clientSyncCounter: number;
}

export function updateBoard(update: RecordUpdate<'board'>): BoardRecord {
  return updateRecord('board', update);
}

export function updateBoards({ boards, ...batch }: BoardsUpdate): { boards: Map<string, BoardRecord> } {
  const rules = {
    caller: 'updateBoards',
    noun: 'board',
    update: updateBoard,
    // Archived is the only status that freezes a board here.
    isFrozen: (board: BoardRecord) => board.status === BoardStatus.ARCHIVED,
    isNameValid: isBoardNameValid,
  };
  // `batch` holds the edits and the sync counter, which are handed on unchanged; only `boards` is
  // renamed to the generic `records`.
  return { boards: updateRecords(rules, { records: boards, ...batch }) };
}
