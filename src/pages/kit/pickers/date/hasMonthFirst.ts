const canBeMonth = (number: string) => Number(number) <= 12;

/**
 * Whether a date that begins with these numbers, such as "12/31", has the month first. Undefined if both orders are
 * possible, or neither.
 */
export function hasMonthFirst(first: string, second: string): boolean | undefined {
  return canBeMonth(first) === canBeMonth(second) ? undefined : canBeMonth(first);
}
