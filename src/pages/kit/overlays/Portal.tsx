import { createContext, type ReactNode, type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useLatest } from '../hooks/useLatest';
import { classNames } from '../utils/classNames';
import { LAYER_CLASSNAME, setLayerOrigin } from './layerOrigins';
import './Portal.css';

export const PortalTypes = {
  /** Above the page. Layers that open later are on top. */
  PAGE_LAYER: 'pageLayer',
  /** Above the views but below the sidebar. */
  VIEW_LAYER: 'viewLayer',
  /** For the element being dragged; above the other layers. */
  DRAG_LAYER: 'dragLayer',
} as const;

export type PortalType = (typeof PortalTypes)[keyof typeof PortalTypes];

interface PortalProps {
  type?: PortalType | undefined;
  /** Returns the element that opened this layer. Events in the layer count as inside that element. */
  getOpener?: (() => Element | null) | undefined;
  children: ReactNode;
}

/**
 * The layer in which a component is rendered, or null if it is directly in the page. Provide it for a dialog that is
 * rendered elsewhere than the control that opens it. Otherwise, a click in the dialog closes the popup with the control.
 */
export const LayerContext = createContext<RefObject<HTMLElement | null> | null>(null);

function getPortalRoot(): Element {
  const root = document.querySelector('body > .PortalRoot');
  if (root) return root;
  const newRoot = document.createElement('div');
  newRoot.className = 'PortalRoot';
  return document.body.appendChild(newRoot);
}

/** Returns an element that comes after all layers in the document. */
export function getLastRoot(): Element {
  const portalRoot = getPortalRoot();
  const root = portalRoot.nextElementSibling;
  if (root?.matches('.LastRoot')) return root;
  const newRoot = document.createElement('div');
  newRoot.className = 'LastRoot';
  portalRoot.after(newRoot);
  return newRoot;
}

/** Renders its children in a layer at the end of the page, where no ancestor can clip or cover them. */
export function Portal({ type = PortalTypes.PAGE_LAYER, getOpener, children }: PortalProps) {
  const layer = useRef<HTMLDivElement>(null);
  const outerLayer = useContext(LayerContext);
  const latestGetOpener = useLatest(getOpener);

  useLayoutEffect(() => {
    if (!layer.current) return;
    setLayerOrigin(layer.current, { getOpener: () => latestGetOpener.current?.() ?? null, outerLayer });
  }, [latestGetOpener, outerLayer]);

  return createPortal(
    <div ref={layer} className={classNames(LAYER_CLASSNAME, `Portal--${type}`)}>
      <LayerContext value={layer}>{children}</LayerContext>
    </div>,
    getPortalRoot(),
  );
}
