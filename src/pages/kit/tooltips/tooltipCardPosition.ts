export const TooltipCardDirection = {
  TOP: 'TOP',
  TOP_LEFT: 'TOP_LEFT',
  BOTTOM: 'BOTTOM',
  BOTTOM_LEFT: 'BOTTOM_LEFT',
} as const;
export type TooltipCardDirection = keyof typeof TooltipCardDirection;

interface Size {
  width: number;
  height: number;
}

interface CardPositionInput {
  anchor: Pick<DOMRect, 'top' | 'bottom' | 'left' | 'right'>;
  card: Size;
  window: Size;
  direction: TooltipCardDirection;
  /**
   * The gap to the anchor, and the margin used when the card would overflow the window's sides, in pixels.
   */
  offset: number;
  isRightToLeft: boolean;
}

export type CardPosition = { left: number } & ({ top: number } | { bottom: number });

function getLeft({ anchor, card, window, direction, offset, isRightToLeft }: CardPositionInput): number {
  const isAligned = direction.endsWith('LEFT');
  const alignedLeft = isRightToLeft ? anchor.right - card.width : anchor.left;
  const left = isAligned ? alignedLeft : Math.floor((anchor.left + anchor.right - card.width) / 2);
  if (left <= 0) return offset;
  return left + card.width >= window.width ? Math.floor(window.width - offset - card.width) : left;
}

/**
 * Returns the card's position in the viewport. A card above its anchor is positioned with `bottom`, so that
 * it grows upwards.
 */
export function getTooltipCardPosition(input: CardPositionInput): CardPosition {
  const { anchor, card, window, direction, offset } = input;
  const left = getLeft(input);
  if (direction.startsWith('TOP')) {
    // Move the card down if it would otherwise overflow the top of the window.
    const lowerEdge = Math.max(Math.floor(anchor.top - offset), Math.min(card.height, window.height));
    return { left, bottom: Math.max(0, window.height - lowerEdge) };
  }
  const highestTop = Math.floor(window.height - card.height);
  return { left, top: Math.max(0, Math.min(Math.floor(anchor.bottom + offset), highestTop)) };
}
