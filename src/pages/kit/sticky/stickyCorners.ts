import type { WindowSize } from '../layout/useWindowSize';

export type StickyCorner = 'top-left' | 'top-right' | 'bottom-left' | 'bottom-right';

export interface StickySize {
  readonly width: number;
  readonly height: number;
  /** The gap to the edges of the window. All sizes are in pixels. */
  readonly distance: number;
  /** The gap to the bottom edge, if it differs. */
  readonly bottomDistance?: number | undefined;
}

interface Point {
  readonly x: number;
  readonly y: number;
}

export function getCornerPoint(corner: StickyCorner, size: StickySize, viewport: WindowSize): Point {
  const { width, height, distance, bottomDistance = distance } = size;
  return {
    x: corner.endsWith('left') ? distance : viewport.width - width - distance,
    y: corner.startsWith('top') ? distance : viewport.height - height - bottomDistance,
  };
}

export function mirrorCorner(corner: StickyCorner): StickyCorner {
  const vertical = corner.startsWith('top') ? 'top' : 'bottom';
  return corner.endsWith('left') ? `${vertical}-right` : `${vertical}-left`;
}

/** Returns the corner nearest to a thumbnail that was dropped at `point`. */
export function findNearestCorner({ x, y }: Point, size: StickySize, viewport: WindowSize): StickyCorner {
  const start = getCornerPoint('top-left', size, viewport);
  const end = getCornerPoint('bottom-right', size, viewport);
  const vertical = Math.abs(y - start.y) < Math.abs(y - end.y) ? 'top' : 'bottom';
  const horizontal = Math.abs(x - start.x) < Math.abs(x - end.x) ? 'left' : 'right';
  return `${vertical}-${horizontal}`;
}
