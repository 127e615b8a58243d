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
  /** The same picture in the other theme. It is loaded in advance, so that it changes together with the theme. */
  readonly otherThemeUrl?: string;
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
  // The theme also changes the current layer.
  const layers = current.id === selected.id ? [selected] : [current, selected];
  return createPortal(
    <div className="AppImageAnimatedDom" aria-hidden>
      {layers.map((layer) => (
        <Layer
          key={layer.id}
          layer={layer}
          isIncoming={layer.id !== current.id}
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

function Layer({ layer: { kind, url, otherThemeUrl, photo }, isIncoming, onEnter }: LayerProps) {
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
      {status !== 'failed' &&
        [url, otherThemeUrl].map(
          (src) =>
            src && (
              <img
                key={src}
                src={src}
                srcSet={photo?.srcSet}
                sizes="100vw"
                alt=""
                hidden={src !== url}
                draggable={false}
                onLoad={() => setStatus('loaded')}
                onError={() => setStatus('failed')}
              />
            ),
        )}
    </div>
  );
}
