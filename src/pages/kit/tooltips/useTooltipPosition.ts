import {
  type Alignment,
  autoPlacement,
  autoUpdate,
  computePosition,
  flip,
  offset,
  type Placement,
  platform,
  shift,
  size,
} from '@floating-ui/react-dom';
import { type RefObject, useCallback, useLayoutEffect } from 'react';
import { useLatest } from '../hooks/useLatest';
import { resolveAnchor, type TooltipAnchor } from './tooltipAnchor';
import { mapPosition, type TooltipPosition } from './tooltipPosition';

export interface TooltipPositionOptions {
  from: TooltipAnchor | null | undefined;
  position: TooltipPosition;
  /** Tried in order when `position` does not fit. Defaults to the opposite side. */
  fallbackPlacements: readonly Placement[] | undefined;
  offset: number;
  keepHeightInViewportBounds: boolean;
  isScrollListenerDisabled: boolean;
  isRightToLeft: boolean;
}

/** The minimum distance in pixels between a popover and the edge of the window. */
const WINDOW_MARGIN = 8;

/** `mapPosition` has already mirrored the positions for RTL; Floating UI must not mirror them again. */
const UNMIRRORED_PLATFORM = { ...platform, isRTL: () => false };

function getPlacementOptions({ position, fallbackPlacements, isRightToLeft }: TooltipPositionOptions) {
  const placement = mapPosition(position, isRightToLeft);
  if (placement.startsWith('auto')) {
    const alignment = placement.split('-')[1] as Alignment | undefined;
    return { fitting: autoPlacement(alignment ? { alignment } : {}) };
  }
  const fallbacks = fallbackPlacements?.map((other) => mapPosition(other, isRightToLeft) as Placement);
  return {
    placement: placement as Placement,
    fitting: flip(fallbacks ? { fallbackPlacements: fallbacks } : {}),
  };
}

async function placePopover(popover: HTMLElement, options: TooltipPositionOptions): Promise<void> {
  const anchor = resolveAnchor(options.from);
  if (!anchor) return;
  const { fitting, ...placement } = getPlacementOptions(options);
  const { keepHeightInViewportBounds } = options;
  const sizing = size({
    apply({ availableHeight, rects }) {
      popover.style.setProperty('--tooltip-reference-width', `${rects.reference.width}px`);
      if (keepHeightInViewportBounds) popover.style.maxHeight = `${Math.max(0, availableHeight)}px`;
    },
  });
  const { x, y } = await computePosition(anchor, popover, {
    ...placement,
    strategy: 'fixed',
    platform: UNMIRRORED_PLATFORM,
    middleware: [offset(options.offset), fitting, shift({ padding: WINDOW_MARGIN }), sizing],
  });
  popover.style.left = `${Math.round(x)}px`;
  popover.style.top = `${Math.round(keepHeightInViewportBounds ? Math.max(0, y) : y)}px`;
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
  const update = useCallback(() => {
    if (popover.current) void placePopover(popover.current, latest.current);
  }, [popover, latest]);

  const { from, position, offset, isRightToLeft, isScrollListenerDisabled } = options;
  const anchorKey = from && ('current' in from ? from.current : 'x' in from ? `${from.x} ${from.y}` : from);
  // biome-ignore lint/correctness/useExhaustiveDependencies: reposition when these options change
  useLayoutEffect(() => {
    const anchor = resolveAnchor(latest.current.from);
    if (!anchor || !popover.current) return;
    return autoUpdate(anchor, popover.current, update, {
      ancestorScroll: !isScrollListenerDisabled,
      layoutShift: !isScrollListenerDisabled,
    });
  }, [anchorKey, position, offset, isRightToLeft, isScrollListenerDisabled, popover, update, latest]);
  return update;
}
