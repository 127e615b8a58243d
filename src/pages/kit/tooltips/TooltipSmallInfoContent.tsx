import type { ReactNode } from 'react';
import { classNames } from '../utils/classNames';
import './TooltipSmallInfoContent.css';

interface TooltipSmallInfoContentProps {
  text: ReactNode;
  excludeArrow?: boolean | undefined;
  /** Below its anchor: the arrow points up. */
  isBottomPosition?: boolean | undefined;
}

/** The label of a small tooltip. Screen readers have the control's own name. */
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
      {text}
    </div>
  );
}
