/** Anything with a start and an end in milliseconds. */
export interface TimeInterval {
  readonly startDateTime: number;
  readonly endDateTime: number;
}

/** Where an item stands in its day column. The first four values are fractions of the column. */
export interface BoxPosition {
  top: number;
  height: number;
  left: number;
  width: number;
  /** Higher boxes are drawn above lower ones. */
  zIndex: number;
}

export type SlottedBox<Item> = Item & BoxPosition;

export const myCalendarConfig = {
  /** Pixels per hour. */
  cellHeight: 48,
  /** Milliseconds below which an item's time and title share one line. */
  shortEventDurationThreshold: 45 * 60_000,
} as const;

/** Items of neighbouring columns that start within this many milliseconds stand side by side. */
export const intersectionThreshold = 45 * 60_000;

/**
 * An item that starts later than this after another one leaves the first line of that one's text visible. A fraction of
 * the column.
 */
const TITLE_HEIGHT = 22 / (24 * 60);

/** How much of the column remains visible with each further item in front. */
const SHRINKING = Math.exp(-0.1631);

/** The indentation of an item that is drawn over the start of a longer one. */
const CASCADE = 0.05;

/** Intervals that only touch don't overlap. */
export function isOverlapping(a: TimeInterval, b: TimeInterval): boolean {
  return Math.max(a.startDateTime, b.startDateTime) < Math.min(a.endDateTime, b.endDateTime);
}

/** Of two items that start together, the longer one comes first. */
export function sortIntervalsByStart<Item extends TimeInterval>(items: readonly Item[]): Item[] {
  return [...items].sort((a, b) => a.startDateTime - b.startDateTime || b.endDateTime - a.endDateTime);
}

/** Splits the items into runs that are chained by overlaps. */
export function groupIntervals<Item extends TimeInterval>(items: readonly Item[]): Item[][] {
  const groups: Item[][] = [];
  let latestEnd = Number.NEGATIVE_INFINITY;
  for (const item of sortIntervalsByStart(items)) {
    if (item.startDateTime >= latestEnd) groups.push([]);
    groups.at(-1)?.push(item);
    latestEnd = Math.max(latestEnd, item.endDateTime);
  }
  return groups;
}

/** Puts each item of a sorted group into the first column where it overlaps nothing. */
export function putIntervalsIntoColumns<Item extends TimeInterval>(group: readonly Item[]): Item[][] {
  const columns: Item[][] = [];
  for (const item of group) {
    const free = columns.find((column) => !column.some((other) => isOverlapping(item, other)));
    if (free) free.push(item);
    else columns.push([item]);
  }
  return columns;
}

/** Returns the share of the column that the item with this number (from 1) in a pile of items takes. */
export function getNumberInSequence(position: number): number {
  if (position <= 0) throw new Error('Position in the sequence must be a positive integer.');
  return SHRINKING ** (position - 1);
}

/** Whether the second item starts during the first one, and too soon after its start to leave its title visible. */
function collides(first: TimeInterval, second: TimeInterval): boolean {
  return (
    second.startDateTime < first.endDateTime &&
    second.startDateTime - first.startDateTime < intersectionThreshold
  );
}

/** Places the columns of one group of overlapping items. `bounds` is the day that the column shows. */
export function makeBoxes<Item extends TimeInterval>(
  columns: readonly (readonly Item[])[],
  bounds: TimeInterval,
): SlottedBox<Item>[] {
  const length = bounds.endDateTime - bounds.startDateTime;
  /** An item that began on the day before has its title at midnight, beside those that start then. */
  const clip = ({ startDateTime, endDateTime }: Item): TimeInterval => ({
    startDateTime: Math.max(startDateTime, bounds.startDateTime),
    endDateTime,
  });
  const lefts = new Map<Item, number>();
  return columns.flatMap((column, index) => {
    const previous = columns[index - 1] ?? [];
    const next = columns[index + 1] ?? [];
    const [onlyPrevious] = previous;
    return column.map((item, place) => {
      const visible = clip(item);
      let left = index / columns.length;
      if (onlyPrevious && previous.length === 1 && !collides(clip(onlyPrevious), visible)) {
        left = (lefts.get(onlyPrevious) ?? 0) + CASCADE;
      }
      lefts.set(item, left);
      return {
        ...item,
        top: (visible.startDateTime - bounds.startDateTime) / length,
        height: (visible.endDateTime - visible.startDateTime) / length,
        left,
        width: next.some((other) => collides(visible, clip(other)))
          ? getNumberInSequence(index + columns.length)
          : 1 - left,
        zIndex: (index + 1) * 10 + place + 1,
      };
    });
  });
}

/** Returns the fraction of the column in which other items cover the end of this item's title. */
export function getCoveredWidth<Item extends TimeInterval>(
  box: SlottedBox<Item>,
  boxes: readonly SlottedBox<Item>[],
): number {
  const end = box.left + box.width;
  let visibleEnd = end;
  for (const other of boxes) {
    const isAtTitle = other.top - box.top < TITLE_HEIGHT && isOverlapping(box, other);
    if (isAtTitle && other.left > box.left) visibleEnd = Math.min(visibleEnd, other.left);
  }
  return end - visibleEnd;
}

/** Places the timed items of one day side by side. */
export function computeSlottedBoxes<Item extends TimeInterval>(
  items: readonly Item[],
  bounds: TimeInterval,
): SlottedBox<Item>[] {
  return groupIntervals(items).flatMap((group) => makeBoxes(putIntervalsIntoColumns(group), bounds));
}
