import { createContext, type ReactNode, type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useLatest } from '../hooks/useLatest';
import { classNames } from '../utils/classNames';
import { LAYER_CLASSNAME, setLayerOrigin } from './layerOrigins';
import './Portal.css';

export const PortalTypes = {
  /** Above the page; what opens later lies on top. */
  PAGE_LAYER: 'pageLayer',
  /** Dims the views and leaves the sidebar alone. */
  VIEW_LAYER: 'viewLayer',
  /** What hangs on the pointer, above everything. */
  DRAG_LAYER: 'dragLayer',
} as const;

export type PortalType = (typeof PortalTypes)[keyof typeof PortalTypes];

interface PortalProps {
  type?: PortalType | undefined;
  /** What the content belongs to: a press in it is no press outside its opener. */
  getOpener?: (() => Element | null) | undefined;
  children: ReactNode;
}

const LayerContext = createContext<RefObject<HTMLElement | null> | null>(null);

function getPortalRoot(): Element {
  const root = document.querySelector('body > .PortalRoot');
  if (root) return root;
  const newRoot = document.createElement('div');
  newRoot.className = 'PortalRoot';
  return document.body.appendChild(newRoot);
}

/** Draws its children into a layer at the end of the page, clear of whatever cuts or covers their place. */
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
