import type { ClipboardEvent } from 'react';

/**
 * Keeps cells apart that are pasted from a spreadsheet into a field for one number. An input drops line breaks, which
 * would make 24 of 2 and 4.
 */
export function separatePastedCells(event: ClipboardEvent<HTMLInputElement>): void {
  const cells = event.clipboardData
    .getData('text/plain')
    .trim()
    .split(/[\t\r\n]+/);
  if (cells.length === 1) return;
  event.preventDefault();
  document.execCommand('insertText', false, cells.join('; '));
}
