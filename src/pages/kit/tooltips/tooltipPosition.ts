import type { Placement } from '@floating-ui/react-dom';

export type TooltipPosition = Placement | 'auto' | 'auto-start' | 'auto-end';

const MIRRORED: Partial<Record<TooltipPosition, TooltipPosition>> = {
  'auto-start': 'auto-end',
  'auto-end': 'auto-start',
  'top-start': 'top-end',
  'top-end': 'top-start',
  'bottom-start': 'bottom-end',
  'bottom-end': 'bottom-start',
  left: 'right',
  right: 'left',
  'left-start': 'right-start',
  'right-start': 'left-start',
  'left-end': 'right-end',
  'right-end': 'left-end',
};

/** Mirrors the position horizontally in RTL layouts. */
export function mapPosition(position: TooltipPosition, isRightToLeft: boolean): TooltipPosition {
  return (isRightToLeft && MIRRORED[position]) || position;
}
