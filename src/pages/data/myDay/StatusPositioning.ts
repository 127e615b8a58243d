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

/** Whether it is still in My Day. */
export function isMyDayEntryShown({ visibilityStatus }: MyDayEntryRecord): boolean {
  return visibilityStatus === DEFAULT || visibilityStatus === PINNED;
}

function isOpen({ status }: Sortable): boolean {
  return status === TaskStatus.UNCHECKED || status === MyDayEntryStatus.UNCHECKED;
}

/** Compares tasks or entries of My Day: the open ones lead, and each part is in the order of its positions. */
function sortTaskList(a: Sortable, b: Sortable): number {
  return Number(isOpen(b)) - Number(isOpen(a)) || Positioning2.comparePositionProperty(a, b);
}

/** The place behind the pinned entries, of a list that is in order. */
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

/** Takes the entry as it was: one that gets checked goes to the very end, one that opens again behind the open ones. */
function getStatusChangeNewPosition(entries: Iterable<MyDayEntryRecord>, entry: MyDayEntryRecord): string {
  const others = [...entries].filter((other) => other.id !== entry.id && isMyDayEntryShown(other));
  if (isOpen(entry)) return getLastPosition(others);
  const previous = Positioning2.getModelWithMaxPosition(others.filter(isOpen))?.position;
  const later = others.filter(({ position }) => Positioning2.comparePositions(position, previous) > 0);
  return Positioning2.getPositionBetween(previous, Positioning2.getModelWithMinPosition(later)?.position);
}

/** Where things go when they are checked or pinned. */
export const StatusPositioning = { sortTaskList, getVisibilityChangeNewPosition, getStatusChangeNewPosition };
