import {
  type Alignment,
  autoPlacement,
  computePosition,
  flip,
  offset,
  type Placement,
  platform,
  shift,
  size,
} from '@floating-ui/react-dom';
import { resolveAnchor } from './tooltipAnchor';
import { mapPosition } from './tooltipPosition';
import type { TooltipPositionOptions } from './useTooltipPosition';

export { autoUpdate } from '@floating-ui/react-dom';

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

/** Moves the popover next to its anchor. */
export async function placePopover(popover: HTMLElement, options: TooltipPositionOptions): Promise<void> {
  const anchor = resolveAnchor(options.from);
  if (!anchor) return;
  const { fitting, ...placement } = getPlacementOptions(options);
  const { keepHeightInViewportBounds } = options;
  const sizing = size({
    padding: WINDOW_MARGIN,
    apply({ availableHeight, rects }) {
      popover.style.setProperty('--tooltip-reference-width', `${rects.reference.width}px`);
      // For content that scrolls itself.
      popover.style.setProperty('--tooltip-available-height', `${Math.max(0, availableHeight)}px`);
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
