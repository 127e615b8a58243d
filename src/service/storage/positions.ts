import type { StoredRecord } from './RecordChanges';

/** Returns the position directly after the given one, or the initial position for null. */
export function positionAfter(position: string | null): string {
  if (position === null) return '8000';
  const last = Number.parseInt(position.slice(-4), 16);
  // ffff can't be incremented, but appending four more digits also produces a later position.
  return last < 0xffff ? position.slice(0, -4) + (last + 1).toString(16).padStart(4, '0') : `${position}8000`;
}

function positionBefore(position: string): string {
  const last = Number.parseInt(position.slice(-4), 16);
  // 0001 can't be decremented, because 0000 equals the shorter position without it.
  const next = Math.max(last - 1, 0)
    .toString(16)
    .padStart(4, '0');
  return position.slice(0, -4) + next + (last > 1 ? '' : '8000');
}

/** Returns a position after `previous` and before `next`, which is null at the end of the list. */
export function positionBetween(previous: string, next: string | null): string {
  const position = positionAfter(previous);
  return next === null || comparePositions(position, next) < 0 ? position : `${previous}0001`;
}

/** The shorter position is padded with trailing zeros. */
function comparePositions(a: string, b: string): number {
  const length = Math.max(a.length, b.length);
  const [first, second] = [a.padEnd(length, '0'), b.padEnd(length, '0')];
  return first === second ? 0 : first < second ? -1 : 1;
}

/** Sorts records in the order that clients show them. Records without a position come first. */
export function byPosition(a: StoredRecord, b: StoredRecord): number {
  return comparePositions(String(a.data.position ?? ''), String(b.data.position ?? ''));
}

/** Returns a position after all of the given records. */
export function positionAfterAll(records: readonly StoredRecord[]): string {
  const last = [...records].sort(byPosition).at(-1)?.data.position;
  return positionAfter(typeof last === 'string' ? last : null);
}

/** Returns a position before all of the given records, except for those without a position. */
export function positionBeforeAll(records: readonly StoredRecord[]): string {
  const first = records.filter(({ data }) => data.position).sort(byPosition)[0]?.data.position;
  return typeof first === 'string' ? positionBefore(first) : positionAfter(null);
}
