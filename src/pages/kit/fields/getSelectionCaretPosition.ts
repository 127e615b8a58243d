/** Returns the selection as offsets into the element's plain text, or null if it is outside the element. */
export function getSelectionCaretPosition(element: Element): [start: number, end: number] | null {
  const selection = document.getSelection();
  if (selection?.rangeCount !== 1) return null;
  const range = selection.getRangeAt(0);
  if (!element.contains(range.commonAncestorContainer)) return null;

  const textBefore = document.createRange();
  textBefore.selectNodeContents(element);
  textBefore.setEnd(range.startContainer, range.startOffset);
  const start = textBefore.toString().length;
  return [start, start + range.toString().length];
}
