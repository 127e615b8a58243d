import type { Placement } from '@floating-ui/react-dom';
import { type RefObject, useCallback, useLayoutEffect } from 'react';
import { LazyModule, useLazyModule } from '../hooks/LazyModule';
import { useLatest } from '../hooks/useLatest';
import { resolveAnchor, type TooltipAnchor } from './tooltipAnchor';
import type { TooltipPosition } from './tooltipPosition';

/** Calculates positions. No popover is open when the application starts. */
export const placementModule = new LazyModule(() => import('./placePopover'), { isOnFirstScreen: true });

export interface TooltipPositionOptions {
  from: TooltipAnchor | null | undefined;
  position: TooltipPosition;
  /** Tried in order when `position` does not fit. Defaults to the opposite side. */
  fallbackPlacements: readonly Placement[] | undefined;
  offset: number;
  keepHeightInViewportBounds: boolean;
  isScrollListenerDisabled: boolean;
  isRightToLeft: boolean;
  /** Set during the leave animation. The popover then stays in its place, even if its anchor moves. */
  isLeaving: boolean;
}

/**
 * Keeps a popover next to its anchor and returns a function that repositions it. The position is written
 * directly to the element, because an extra render would delay the opening of every menu.
 */
export function useTooltipPosition(
  popover: RefObject<HTMLElement | null>,
  options: TooltipPositionOptions,
): () => void {
  const latest = useLatest(options);
  const placement = useLazyModule(placementModule, true);
  const update = useCallback(() => {
    if (popover.current && !latest.current.isLeaving)
      void placement?.placePopover(popover.current, latest.current);
  }, [popover, latest, placement]);

  useLayoutEffect(() => {
    const { current } = popover;
    if (placement || !current) return;
    // Unlike a hidden element, a clipped one can have the focus and takes what is typed.
    current.style.clipPath = 'inset(100%)';
    return () => void current.style.removeProperty('clip-path');
  }, [placement, popover]);

  const { from, position, offset, isRightToLeft, isLeaving, isScrollListenerDisabled } = options;
  const anchorKey = from && ('current' in from ? from.current : 'x' in from ? `${from.x} ${from.y}` : from);
  // biome-ignore lint/correctness/useExhaustiveDependencies: reposition when these options change
  useLayoutEffect(() => {
    const anchor = resolveAnchor(latest.current.from);
    if (!placement || !anchor || !popover.current || isLeaving) return;
    return placement.autoUpdate(anchor, popover.current, update, {
      ancestorScroll: !isScrollListenerDisabled,
      layoutShift: !isScrollListenerDisabled,
    });
  }, [
    anchorKey,
    position,
    offset,
    isRightToLeft,
    isLeaving,
    isScrollListenerDisabled,
    popover,
    placement,
    update,
    latest,
  ]);
  return update;
}
