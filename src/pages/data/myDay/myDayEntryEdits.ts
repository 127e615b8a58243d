import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { getPositionInPositionableGroupAtIndex } from '../updates/getPositionInPositionableGroupAtIndex';
import type { RecordEdit } from '../updates/RecordEdit';
import { StatusPositioning } from './StatusPositioning';

const { DEFAULT, PINNED } = MyDayEntryVisibilityStatus;

/** All entries, in display order. */
type Entries = readonly MyDayEntryRecord[];
type Edits = RecordEdit<'myDayEntry'>[];

/** Pinned and checked entries are neither dragged nor displaced by a drop. */
export function isEntryMovable({ status, visibilityStatus }: MyDayEntryRecord): boolean {
  return status === MyDayEntryStatus.UNCHECKED && visibilityStatus === DEFAULT;
}

/** A checked entry goes to the end. An unchecked one stays where it is. */
export function getStatusEdits(entries: Entries, entry: MyDayEntryRecord, status: MyDayEntryStatus): Edits {
  const { id } = entry;
  const edits: Edits = [{ id, key: 'status', value: status }];
  if (status === MyDayEntryStatus.CHECKED) {
    edits.push({ id, key: 'position', value: StatusPositioning.getStatusChangeNewPosition(entries, entry) });
  }
  return edits;
}

/** Pinning or unpinning moves the entry to the boundary between the pinned and the other entries. */
export function getVisibilityEdits(
  entries: Entries,
  entry: MyDayEntryRecord,
  value: MyDayEntryVisibilityStatus,
): Edits {
  const { id, visibilityStatus } = entry;
  const edits: Edits = [{ id, key: 'visibilityStatus', value }];
  if (value === PINNED) edits.push({ id, key: 'status', value: MyDayEntryStatus.UNCHECKED });
  if (value !== visibilityStatus && (value === PINNED || value === DEFAULT)) {
    edits.push({
      id,
      key: 'position',
      value: StatusPositioning.getVisibilityChangeNewPosition(entries, entry),
    });
  }
  return edits;
}

/** Moves an entry to the place of another. Does nothing if either is no longer in the list. */
export function getRepositionEdits(entries: Entries, id: string, overId: string): Edits {
  const index = entries.findIndex((entry) => entry.id === overId);
  const others: Pick<MyDayEntryRecord, 'id' | 'position'>[] = entries.filter((entry) => entry.id !== id);
  if (index === -1 || others.length === entries.length) return [];
  // Entries that two devices added at the same time share a position, which leaves no room between them.
  const { updated } = Positioning2.healPositionsArray(
    others,
    (entry, position) => ({ id: entry.id, position }),
    {
      withoutSort: true,
    },
  );
  const moved = { id, position: getPositionInPositionableGroupAtIndex(others, index) };
  return [...updated, moved].map((entry) => ({ id: entry.id, key: 'position', value: entry.position }));
}
