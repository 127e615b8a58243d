/**
 * Text is blank when it's empty or holds only whitespace.
 */
export function isBlankString(text: string): boolean {
  return text.trim() === '';
}
