/*
 * Renders an image once its loader reports success, and a status with the fallback before that or
 * after a failure. The zoom is kept in state as a width in pixels, while the panned position
 * exists only as the scroll offset of the box around the image. A parent zooms through the ref,
 * and the pointer pans by scrolling the box. Zooming reads the scroll position before and after
 * the new size is rendered, then scrolls by the difference.
 */
import { clamp } from 'es-toolkit';
import { type PointerEvent, type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { getLocalSrcSet } from '../../kit/media/getLocalSrcSet';
import { ImageLoader, ImageLoaderLoadingState } from '../../kit/media/ImageLoader';
import { classNames } from '../../kit/utils/classNames';
import { FileStatus } from './FileStatus';
import './ImageView.css';

const LOADING_TIMEOUT = 60_000;
/** Percentages of the image's natural size. */
const ZOOM = { step: 20, min: 5, max: 800 };

export interface ImageViewHandle {
  zoom(direction: 1 | -1): void;
}

interface ImageViewProps {
  ref?: Ref<ImageViewHandle> | undefined;
  name: string;
  url: string;
  /** Shown if the browser can't display the image, for example a photo in the HEIC format. */
  fallback?: ReactNode;
}

/** Returns which point of the image is in the middle of the box, as fractions of the image's size. */
function getCenter(box: HTMLElement, image: HTMLElement): { x: number; y: number } {
  // Both rectangles are relative to the viewport, so the scroll offset is already part of their
  // distance. The client sizes leave scrollbars out of the visible area.
  const [outer, inner] = [box.getBoundingClientRect(), image.getBoundingClientRect()];
  return {
    x: (outer.left + box.clientWidth / 2 - inner.left) / inner.width,
    y: (outer.top + box.clientHeight / 2 - inner.top) / inner.height,
  };
}

/** An image that initially fits its container and can be zoomed and panned. */
export function ImageView({ ref, name, url, fallback }: ImageViewProps) {
  const box = useRef<HTMLDivElement>(null);
  const image = useRef<HTMLImageElement>(null);
  /** Null until the user zooms. */
  const [zoomed, setZoomed] = useState<{ width: number; isLarger: boolean } | null>(null);

  // Without a dependency list the handle is rebuilt on every render, so `zoom` sees the latest
  // `zoomed`.
  useImperativeHandle(ref, () => ({
    zoom(direction) {
      // Until the image has loaded, its natural width is 0 and no level could be calculated from
      // it.
      if (!image.current?.naturalWidth || !box.current) return;
      const { naturalWidth, naturalHeight } = image.current;
      // Before the first zoom, the level comes from the fitted size: 2000 pixels shown at a width
      // of 1000 are 50%, so one step up gives 70%, or 1400 pixels.
      const level = ((zoomed?.width ?? image.current.width) / naturalWidth) * 100;
      const scale = clamp(level + direction * ZOOM.step, ZOOM.min, ZOOM.max) / 100;
      const { offsetWidth, offsetHeight } = box.current;
      const width = naturalWidth * scale;
      const isLarger = width > offsetWidth || naturalHeight * scale > offsetHeight;
      const center = getCenter(box.current, image.current);
      // The second measurement needs the new size in the DOM. With an ordinary state update, both
      // centers would be equal and nothing would scroll.
      flushSync(() => setZoomed({ width, isLarger }));
      // What was in the middle stays there.
      const moved = getCenter(box.current, image.current);
      // The difference is a fraction of the image, so it's multiplied by the new size: 0.6 before
      // and 0.5 after, at a width of 1400, scrolls by 140 pixels.
      box.current.scrollBy(
        (center.x - moved.x) * image.current.width,
        (center.y - moved.y) * image.current.height,
      );
    },
  }));

  // The pointer is captured when it's pressed, so mere hovering doesn't pan. The signs are
  // reversed because the image follows the pointer.
  const pan = ({ currentTarget, pointerId, movementX, movementY }: PointerEvent) => {
    if (currentTarget.hasPointerCapture(pointerId)) box.current?.scrollBy(-movementX, -movementY);
  };

  return (
    <ImageLoader
      key={url}
      isOptimistic
      src={url}
      timeout={LOADING_TIMEOUT}
      render={(state) =>
        state === ImageLoaderLoadingState.SUCCESS ? (
          <div ref={box} className="ImageView">
            <img
              ref={image}
              className={classNames(
                'ImageView__image',
                !zoomed && 'ImageView__image--isFitted',
                zoomed?.isLarger && 'ImageView__image--isDraggable',
              )}
              style={{ inlineSize: zoomed?.width }}
              srcSet={getLocalSrcSet(url)}
              src={url}
              alt={name}
              draggable={false}
              onPointerDown={({ currentTarget, pointerId }) => currentTarget.setPointerCapture(pointerId)}
              onPointerMove={pan}
            />
          </div>
        ) : (
          <FileStatus hasFailed={state === ImageLoaderLoadingState.FAILURE}>{fallback}</FileStatus>
        )
      }
    />
  );
}
