import type { StoredRecord } from './RecordChanges';

/** The place right after another one; without one, the first place. */
export function positionAfter(position: string | null): string {
  if (position === null) return '8000';
  const last = Number.parseInt(position.slice(-4), 16);
  // Nothing fits behind the last value of four digits, but four more make a later place.
  return last < 0xffff ? position.slice(0, -4) + (last + 1).toString(16).padStart(4, '0') : `${position}8000`;
}

/** Shorter positions count as filled up with zeros. */
function comparePositions(a: string, b: string): number {
  const length = Math.max(a.length, b.length);
  const [first, second] = [a.padEnd(length, '0'), b.padEnd(length, '0')];
  return first === second ? 0 : first < second ? -1 : 1;
}

/** Sorts records as clients show them; those without a place come first. */
export function byPosition(a: StoredRecord, b: StoredRecord): number {
  return comparePositions(String(a.data.position ?? ''), String(b.data.position ?? ''));
}

/** The place behind all the given records. */
export function positionAfterAll(records: readonly StoredRecord[]): string {
  const last = [...records].sort(byPosition).at(-1)?.data.position;
  return positionAfter(typeof last === 'string' ? last : null);
}
