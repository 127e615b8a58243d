/**
 * Removes the characters with which someone else's text could disguise itself: terminal escape codes, line
 * breaks, and direction overrides that make "gpj.exe" read "exe.jpg".
 */
export function withoutControlCharacters(text: string): string {
  return text.replace(/[\p{Cc}\p{Bidi_Control}]/gu, '');
}

/** Like `withoutControlCharacters`, but keeps line feeds and tabs. */
export function toPrintableLines(text: string): string {
  return text.replace(/[^\n\t]+/g, withoutControlCharacters);
}
