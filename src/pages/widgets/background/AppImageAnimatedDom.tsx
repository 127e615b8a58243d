import { useEffect, useState } from 'react';
import { createPortal } from 'react-dom';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { classNames } from '../../kit/utils/classNames';
import './AppImageAnimatedDom.css';

/** Milliseconds after which a layer counts as entered even if its animation never ends. */
const ENTER_TIMEOUT = 5000;
const ELEMENT = 'AppImageAnimatedDom__element';

export interface BackgroundLayer {
  readonly id: string;
  readonly kind: 'none' | 'blank' | 'image';
  readonly url?: string;
  readonly photo?: {
    readonly srcSet: string;
    readonly color: string;
    readonly isDark: boolean;
    /** True for a light photo in the dark theme. */
    readonly isDimmed: boolean;
  };
}

/** Draws a layer behind the whole page. A new layer fades in over the previous one once it has loaded. */
export function AppImageAnimatedDom({ selected }: { selected: BackgroundLayer }) {
  const [current, setCurrent] = useState(selected);
  const layers = current.id === selected.id ? [current] : [current, selected];
  return createPortal(
    <div className="AppImageAnimatedDom" aria-hidden>
      {layers.map((layer) => (
        <Layer
          key={layer.id}
          layer={layer}
          isIncoming={layer !== current}
          onEnter={() => setCurrent(layer)}
        />
      ))}
      {layers.some(({ photo }) => photo?.isDimmed) && <div className={`${ELEMENT} ${ELEMENT}--dimmed`} />}
    </div>,
    document.body,
  );
}

interface LayerProps {
  layer: BackgroundLayer;
  isIncoming: boolean;
  onEnter: () => void;
}

function Layer({ layer: { kind, url, photo }, isIncoming, onEnter }: LayerProps) {
  const [status, setStatus] = useState<'loading' | 'loaded' | 'failed'>(url ? 'loading' : 'loaded');
  const isEntering = isIncoming && status !== 'loading';
  const enter = useStableCallback(onEnter);
  useEffect(() => {
    if (!isEntering) return;
    const timer = setTimeout(enter, ENTER_TIMEOUT);
    return () => clearTimeout(timer);
  }, [isEntering, enter]);

  // The text colour already suits the photo, so its colour stands in for it if it can't be loaded.
  return (
    <div
      className={classNames(
        ELEMENT,
        `${ELEMENT}--${kind}`,
        photo && !photo.isDimmed && `${ELEMENT}--${photo.isDark ? 'darkPhoto' : 'lightPhoto'}`,
        isEntering && `${ELEMENT}--in`,
      )}
      style={{ backgroundColor: photo?.color }}
      hidden={isIncoming && !isEntering}
      onAnimationEnd={() => enter()}
    >
      {url && status !== 'failed' && (
        <img
          src={url}
          srcSet={photo?.srcSet}
          sizes="100vw"
          alt=""
          draggable={false}
          onLoad={() => setStatus('loaded')}
          onError={() => setStatus('failed')}
        />
      )}
    </div>
  );
}
