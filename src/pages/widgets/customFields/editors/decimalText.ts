const MAX_LENGTH = 14;

/** Removes what can't be part of a decimal number while the user types. */
export function cleanDecimalText(text: string): string {
  return text.slice(0, MAX_LENGTH).replace(/[^\d.,-]/g, '');
}

/** Reads a decimal number from the start of the text, or returns null. A comma ends the number. */
export function parseDecimal(text: string): number | null {
  const number = Number.parseFloat(text);
  return Number.isNaN(number) ? null : number;
}

/** Formats a number without an exponent, so that `parseDecimal` reads it back. */
export function toDecimalText(number: number, maximumFractionDigits = 20): string {
  return number.toLocaleString('en', { useGrouping: false, maximumFractionDigits });
}
