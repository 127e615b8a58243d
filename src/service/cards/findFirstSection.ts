/*
 * Picks a board's first section by position, or undefined if it has none.
 */
import { byPosition } from '../storage/positions';
import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

export function findFirstSection(changes: RecordChanges, board: string): StoredRecord | undefined {
  return changes.inScope(board, 'section').sort(byPosition)[0];
}
