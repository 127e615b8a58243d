/*
 * Gallery examples of the small tooltip. The first three draw the bare bubble, which needs no
 * hover, and the last two show it working on a single control and on a group that shares one
 * tooltip.
 */
import { Archive, Pin } from 'lucide-react';
import { getButtonLook } from '../buttons/buttonLook';
import type { GallerySection } from '../gallery/GallerySection';
import { TooltipSmallInfo } from './TooltipSmallInfo';
import { TooltipSmallInfoContent } from './TooltipSmallInfoContent';

export default {
  title: 'TooltipSmallInfo',
  examples: {
    above: () => <TooltipSmallInfoContent text="Remove from My Day" />,
    // The flag only changes the bubble's styling. In real use it is derived from the tooltip's
    // position, and nothing is positioned here.
    below: () => <TooltipSmallInfoContent text="Remove from My Day" isBottomPosition />,
    'without an arrow': () => <TooltipSmallInfoContent text="Remove from My Day" excludeArrow />,
    'on hover': () => (
      <TooltipSmallInfo text="Archive">
        <button type="button" className={getButtonLook('plain')} aria-label="Archive">
          <Archive aria-hidden />
        </button>
      </TooltipSmallInfo>
    ),
    'in a row': () => (
      <TooltipSmallInfo.Group>
        <TooltipSmallInfo.GroupItem text="Archive" className={getButtonLook('plain')}>
          <Archive aria-hidden />
        </TooltipSmallInfo.GroupItem>
        <TooltipSmallInfo.GroupItem text="Pin" className={getButtonLook('plain')}>
          <Pin aria-hidden />
        </TooltipSmallInfo.GroupItem>
      </TooltipSmallInfo.Group>
    ),
  },
} satisfies GallerySection;
