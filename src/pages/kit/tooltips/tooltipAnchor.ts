import type { ReferenceElement } from '@floating-ui/react-dom';
import type { RefObject } from 'react';

/** Pixels from the window's top left corner. */
export interface Point {
  x: number;
  y: number;
}

/** What a popup is placed against. */
export type TooltipAnchor = RefObject<Element | null> | ReferenceElement | Point;

/** A rectangle without size, to place a popup at a point. */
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

/** The anchor as an element of the page; none for a point. */
export function getAnchorElement(anchor: TooltipAnchor | null | undefined): Element | null {
  const resolved = resolveAnchor(anchor);
  return resolved instanceof Element ? resolved : (resolved?.contextElement ?? null);
}
