import type { RefObject } from 'react';

/** Marks the element around everything that one portal draws. */
export const LAYER_CLASSNAME = 'Portal';

export interface LayerOrigin {
  /** What the popup belongs to, such as the button that opened it. */
  getOpener: () => Element | null;
  /** The layer that the opener stands in; none on the page itself. */
  outerLayer: RefObject<HTMLElement | null> | null;
}

/** Popups are drawn at the end of the page: this keeps where each was opened from. */
const origins = new WeakMap<Element, LayerOrigin>();

export function setLayerOrigin(layer: Element, origin: LayerOrigin): void {
  origins.set(layer, origin);
}

export function findLayer(node: Node | null): Element | null {
  const element = node instanceof Element ? node : node?.parentElement;
  return element?.closest(`.${LAYER_CLASSNAME}`) ?? null;
}

export function getLayerOpener(layer: Element): Element | null {
  return origins.get(layer)?.getOpener() ?? null;
}

/** Whether the layer was opened from inside the element, however deep. */
export function isLayerOpenedFrom(layer: Element, element: Element): boolean {
  const opener = getLayerOpener(layer);
  if (opener) return belongsTo(opener, element);
  const outerLayer = origins.get(layer)?.outerLayer?.current;
  // Opened at some unknown place of the outer layer: all of that layer counts.
  return !!outerLayer && (outerLayer.contains(element) || isLayerOpenedFrom(outerLayer, element));
}

/** Whether the node lies in the element, or in a popup opened from inside it. */
export function belongsTo(node: Node, element: Element): boolean {
  if (element.contains(node)) return true;
  const layer = findLayer(node);
  return !!layer && isLayerOpenedFrom(layer, element);
}
