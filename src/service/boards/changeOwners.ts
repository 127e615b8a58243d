import type { RecordChanges, StoredRecord } from '../storage/RecordChanges';

/** Applies `change` to the owners of every assigned card and checklist item on the board, also in its archive. */
export function changeOwners(
  changes: RecordChanges,
  board: StoredRecord,
  change: (owners: readonly string[]) => readonly string[],
): void {
  for (const kind of ['card', 'checklistItem'] as const) {
    for (const record of changes.allInScope(board.key, kind)) {
      const owners = record.data.owners as readonly string[] | null;
      if (owners?.length) changes.set(record, { owners: change(owners) });
    }
  }
}
