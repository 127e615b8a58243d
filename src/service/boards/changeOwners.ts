import { isDeleted, type RecordChanges, type StoredRecord } from '../storage/RecordChanges';

/**
 * Applies `change` to the owners of every assigned card and checklist item on the board, also in its archive. A deleted
 * card keeps its owners: if it has moved to another board, a late push for it is compared with them.
 */
export function changeOwners(
  changes: RecordChanges,
  board: StoredRecord,
  change: (owners: readonly string[]) => readonly string[],
): void {
  for (const kind of ['card', 'checklistItem'] as const) {
    for (const record of changes.allInScope(board.key, kind)) {
      const owners = record.data.owners as readonly string[] | null;
      if (owners?.length && !isDeleted(record)) changes.set(record, { owners: change(owners) });
    }
  }
}
