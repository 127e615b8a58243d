import { MyDayEntryStatus } from '../../../model/enums/MyDayEntryStatus';
import { MyDayEntryVisibilityStatus } from '../../../model/enums/MyDayEntryVisibilityStatus';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { type Position, Positioning2 } from '../../../model/positions/Positioning2';
import type { MyDayEntryRecord } from '../../../model/records/MyDayEntryRecord';
import { getLastPosition } from '../updates/getLastPosition';

const { DEFAULT, PINNED } = MyDayEntryVisibilityStatus;

interface Sortable {
  readonly status: TaskStatus | MyDayEntryStatus;
  readonly position: Position;
}

/** Returns whether the entry is visible in My Day, pinned or not. */
export function isMyDayEntryShown({ visibilityStatus }: MyDayEntryRecord): boolean {
  return visibilityStatus === DEFAULT || visibilityStatus === PINNED;
}

/** Returns the visible entries in display order. Pinned entries lead, whatever another device has added. */
export function sortMyDayEntries(entries: Iterable<MyDayEntryRecord>): MyDayEntryRecord[] {
  const rank = ({ visibilityStatus }: MyDayEntryRecord) => (visibilityStatus === PINNED ? 0 : 1);
  return [...entries]
    .filter(isMyDayEntryShown)
    .sort(
      (a, b) => rank(a) - rank(b) || Positioning2.comparePositionProperty(a, b) || (a.id < b.id ? -1 : 1),
    );
}

function isOpen({ status }: Sortable): boolean {
  return status === TaskStatus.UNCHECKED || status === MyDayEntryStatus.UNCHECKED;
}

/** A comparator for tasks or My Day entries: open items first, then by position. */
function sortTaskList(a: Sortable, b: Sortable): number {
  return Number(isOpen(b)) - Number(isOpen(a)) || Positioning2.comparePositionProperty(a, b);
}

/** Returns the position between the pinned and the unpinned entries. `entries` must be sorted. */
function getVisibilityChangeNewPosition(
  entries: readonly MyDayEntryRecord[],
  entry?: MyDayEntryRecord | null,
): string {
  const others = entries.filter(({ id }) => id !== entry?.id);
  return Positioning2.getPositionBetween(
    others.findLast(({ visibilityStatus }) => visibilityStatus === PINNED)?.position,
    others.find(({ visibilityStatus }) => visibilityStatus === DEFAULT)?.position,
  );
}

/**
 * Returns an entry's position after its status is toggled; pass the entry as it was before. A newly checked
 * entry goes to the very end, and a reopened entry goes after the other open entries.
 */
function getStatusChangeNewPosition(entries: Iterable<MyDayEntryRecord>, entry: MyDayEntryRecord): string {
  const others = [...entries].filter((other) => other.id !== entry.id && isMyDayEntryShown(other));
  if (isOpen(entry)) return getLastPosition(others);
  const previous = Positioning2.getModelWithMaxPosition(others.filter(isOpen))?.position;
  const later = others.filter(({ position }) => Positioning2.comparePositions(position, previous) > 0);
  return Positioning2.getPositionBetween(previous, Positioning2.getModelWithMinPosition(later)?.position);
}

/** Computes the positions of items that are checked, unchecked, pinned or unpinned. */
export const StatusPositioning = { sortTaskList, getVisibilityChangeNewPosition, getStatusChangeNewPosition };
