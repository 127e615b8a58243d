interface Box {
  readonly left: number;
  readonly right: number;
  readonly top: number;
  readonly bottom: number;
}

interface Size {
  readonly width: number;
  readonly height: number;
}

export interface TourPopoverPlace {
  readonly x: number;
  readonly y: number;
  /** On which side of the popover the arrow to the target lies. */
  readonly vertical: 'top' | 'bottom';
  readonly horizontal: 'start' | 'end';
}

/** The distance to the target, in pixels. */
const GAP = { x: 55, y: 30 };
/** The space that remains for the popover at the end of a narrow window, in pixels. */
const MIN_SPACE = 400;

/** Places the popover beside and below its target, or on the other sides where the window ends. */
export function placeTourPopover(
  target: Box,
  popover: Size,
  viewport: Size,
  isRightToLeft: boolean,
): TourPopoverPlace {
  let vertical: TourPopoverPlace['vertical'] = 'top';
  let horizontal: TourPopoverPlace['horizontal'] = 'start';
  let x = isRightToLeft ? target.left - popover.width - GAP.x : target.right + GAP.x;
  let y = target.bottom + GAP.y;
  if (y + popover.height >= viewport.height) {
    y = target.top - popover.height - GAP.y;
    vertical = 'bottom';
  }
  if (x + popover.width >= viewport.width) {
    x = target.left - popover.width;
    horizontal = 'end';
  }
  if (x < 0) {
    x = 0;
    horizontal = 'end';
  }
  return {
    x: Math.max(x, Math.min(GAP.x, viewport.width - MIN_SPACE)),
    y: Math.max(y, 0),
    vertical,
    horizontal,
  };
}
