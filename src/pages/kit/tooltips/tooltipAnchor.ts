import type { ReferenceElement } from '@floating-ui/react-dom';
import type { RefObject } from 'react';

/** Pixels from the window's top left corner. */
export interface Point {
  x: number;
  y: number;
}

/** The element or point that a popup is positioned against. */
export type TooltipAnchor = RefObject<Element | null> | ReferenceElement | Point;

/** Returns a `getBoundingClientRect` function for a zero-size rectangle at the given point. */
export function generateGetBoundingClientRect(x = 0, y = 0): () => DOMRect {
  return () => new DOMRect(x, y, 0, 0);
}

export function generateVirtualElement({ x, y }: Point) {
  return { getBoundingClientRect: generateGetBoundingClientRect(x, y) };
}

export function resolveAnchor(anchor: TooltipAnchor | null | undefined): ReferenceElement | null {
  if (!anchor) return null;
  if ('current' in anchor) return anchor.current;
  return 'getBoundingClientRect' in anchor ? anchor : generateVirtualElement(anchor);
}

/** Returns the anchor's DOM element, or null if the anchor is only a point. */
export function getAnchorElement(anchor: TooltipAnchor | null | undefined): Element | null {
  const resolved = resolveAnchor(anchor);
  return resolved instanceof Element ? resolved : (resolved?.contextElement ?? null);
}
