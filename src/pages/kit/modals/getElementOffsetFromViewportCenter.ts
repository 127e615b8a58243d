export interface Offset {
  x: number;
  y: number;
}

function getBox(node: Element | Text): DOMRect {
  if (node instanceof Element) return node.getBoundingClientRect();
  const range = document.createRange();
  range.selectNodeContents(node);
  return range.getBoundingClientRect();
}

/**
 * Returns the offset in whole pixels from the viewport's centre to the node's centre. Returns null for a
 * missing or detached node, and for `body` and `html`.
 */
export function getElementOffsetFromViewportCenter(node: Element | Text | null | undefined): Offset | null {
  if (!node?.isConnected || node === document.body || node === document.documentElement) return null;
  const { left, top, width, height } = getBox(node);
  return {
    x: Math.floor(left + width / 2 - window.innerWidth / 2),
    y: Math.floor(top + height / 2 - window.innerHeight / 2),
  };
}
