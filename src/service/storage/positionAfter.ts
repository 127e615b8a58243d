/** The place right after another one; without one, the first place. */
export function positionAfter(position: string | null): string {
  if (position === null) return '8000';
  const last = Number.parseInt(position.slice(-4), 16);
  // Nothing fits behind the last value of four digits, but four more make a later place.
  return last < 0xffff ? position.slice(0, -4) + (last + 1).toString(16).padStart(4, '0') : `${position}8000`;
}
