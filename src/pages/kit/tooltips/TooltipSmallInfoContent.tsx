import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './TooltipSmallInfoContent.css';

interface TooltipSmallInfoContentProps {
  text: ReactNode;
  excludeArrow?: boolean | undefined;
  /** Set when the tooltip is below its anchor, so that the arrow points up. */
  isBottomPosition?: boolean | undefined;
}

/** The bubble of a small tooltip. It is hidden from screen readers, which read the control's own name. */
export function TooltipSmallInfoContent({
  text,
  excludeArrow = false,
  isBottomPosition = false,
}: TooltipSmallInfoContentProps) {
  return (
    <div
      aria-hidden
      className={classNames(
        'TooltipSmallInfoContent',
        isBottomPosition && 'TooltipSmallInfoContent--isBottomPosition',
      )}
      onPointerMove={(event) => event.stopPropagation()}
    >
      {!excludeArrow && <span className="TooltipSmallInfoContent__arrow" />}
      {/* In the page's direction, the marks at the end of a name in another script would move to its beginning. */}
      <div dir="auto">{text}</div>
    </div>
  );
}
