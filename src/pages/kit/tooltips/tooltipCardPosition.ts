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
  /** Pixels to the anchor, and the least margin to the window's sides. */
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

/** Where a card stands in the window. Above its anchor it is held at its lower edge, from which it grows. */
export function getTooltipCardPosition(input: CardPositionInput): CardPosition {
  const { anchor, card, window, direction, offset } = input;
  const left = getLeft(input);
  if (direction.startsWith('TOP')) {
    // The card itself has to fit above its lower edge.
    const lowerEdge = Math.max(Math.floor(anchor.top - offset), Math.min(card.height, window.height));
    return { left, bottom: Math.max(0, window.height - lowerEdge) };
  }
  const highestTop = Math.floor(window.height - card.height);
  return { left, top: Math.max(0, Math.min(Math.floor(anchor.bottom + offset), highestTop)) };
}
