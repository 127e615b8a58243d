/** A bullet, a check box or both, as in "- [x] Milk". A minus sign has no space after it. */
const BULLET = /^(?:[-*+•‣◦▪●○·–—](?:\s+|$))?(?:(?:\[[\sx]?\]|[☐☑☒✓✔])(?:\s+|$))?/i;
const NUMBER = /^(\d{1,3})[.)](?:\s+|$)/;

/**
 * Returns whether the numbers at the start of lines count up from 1. Others belong to the text, such as the days in
 * "24. December".
 */
function areNumbered(numbers: readonly number[]): boolean {
  return (
    numbers.length > 1 && numbers.every((number, index) => number === 1 || number - 1 === numbers[index - 1])
  );
}

/** Removes the bullets, numbers and check boxes of a list, of which each line becomes an entry of its own. */
export function removeListMarkers(lines: readonly string[]): string[] {
  const texts = lines.map((line) => line.trim().replace(BULLET, ''));
  const numbers = texts.flatMap((text) => NUMBER.exec(text)?.[1] ?? []).map(Number);
  return areNumbered(numbers) ? texts.map((text) => text.replace(NUMBER, '')) : texts;
}
