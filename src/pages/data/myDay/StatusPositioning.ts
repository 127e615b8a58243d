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

/**
 * Returns whether the entry leads the list and outlasts the day. Checking an entry unpins it, but two devices may
 * have checked and pinned the same entry. It counts as done then, or it would never leave My Day.
 */
export function isMyDayEntryPinned({ visibilityStatus, status, isGhost }: MyDayEntryRecord): boolean {
  return visibilityStatus === PINNED && (status === MyDayEntryStatus.UNCHECKED || isGhost === true);
}

/** Returns the visible entries in display order. Pinned entries lead, whatever another device has added. */
export function sortMyDayEntries(entries: Iterable<MyDayEntryRecord>): MyDayEntryRecord[] {
  const rank = (entry: MyDayEntryRecord) => (isMyDayEntryPinned(entry) ? 0 : 1);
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

/**
 * Returns the position at the boundary between the pinned and the unpinned entries, for a new entry or for
 * `entry`, which changes sides. `entries` must be sorted.
 */
function getVisibilityChangeNewPosition(
  entries: readonly MyDayEntryRecord[],
  entry?: MyDayEntryRecord | null,
): string {
  const others = entries.filter(({ id }) => id !== entry?.id);
  const lastPinned = others.findLast(isMyDayEntryPinned)?.position;
  const firstUnpinned = others.find((other) => !isMyDayEntryPinned(other))?.position;
  if (!lastPinned || !firstUnpinned || Positioning2.comparePositions(lastPinned, firstUnpinned) < 0) {
    return Positioning2.getPositionBetween(lastPinned, firstUnpinned);
  }
  // Two devices have pinned and added entries at the same time, which leaves no room between the groups.
  const isPinning = entry && !isMyDayEntryPinned(entry);
  return isPinning ? Positioning2.getNewLast(lastPinned) : Positioning2.getNewFirst(firstUnpinned);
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
