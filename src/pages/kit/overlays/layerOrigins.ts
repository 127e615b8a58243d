import type { RefObject } from 'react';

/** The class of each portal's root element, which is called a layer. */
export const LAYER_CLASSNAME = 'Portal';

export interface LayerOrigin {
  /** Returns the element that opened the popup, usually a button. */
  getOpener: () => Element | null;
  /** The layer in which the portal component is rendered, or null if it is directly in the page. */
  outerLayer: RefObject<HTMLElement | null> | null;
}

/** Records where each layer was opened from, because the DOM position of a portal doesn't show it. */
const origins = new WeakMap<Element, LayerOrigin>();

export function setLayerOrigin(layer: Element, origin: LayerOrigin): void {
  origins.set(layer, origin);
}

/** A layer's content takes the focus before the layer itself has mounted and recorded its origin. */
export function isLayerMounting(layer: Element): boolean {
  return !origins.has(layer);
}

export function findLayer(node: Node | null): Element | null {
  const element = node instanceof Element ? node : node?.parentElement;
  return element?.closest(`.${LAYER_CLASSNAME}`) ?? null;
}

export function getLayerOpener(layer: Element): Element | null {
  return origins.get(layer)?.getOpener() ?? null;
}

/** Whether the layer was opened from inside the element, directly or through other layers. */
export function isLayerOpenedFrom(layer: Element, element: Element): boolean {
  const opener = getLayerOpener(layer);
  if (opener) return belongsTo(opener, element);
  const outerLayer = origins.get(layer)?.outerLayer?.current;
  // The opener is unknown, so every element of the outer layer counts as a possible opener.
  return !!outerLayer && (outerLayer.contains(element) || isLayerOpenedFrom(outerLayer, element));
}

/** Whether the node is inside the element or inside a popup that was opened from it. */
export function belongsTo(node: Node, element: Element): boolean {
  if (element.contains(node)) return true;
  const layer = findLayer(node);
  return !!layer && isLayerOpenedFrom(layer, element);
}
