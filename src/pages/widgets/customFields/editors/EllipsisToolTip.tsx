import { type ReactNode, useState } from 'react';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import './EllipsisToolTip.css';

const OPEN_DELAY = 100;
const OFFSET = 7;

interface EllipsisToolTipProps {
  /** The element whose text may be cut off. */
  children: ReactNode;
  /** The whole text. */
  content: ReactNode;
  disabled?: boolean | undefined;
}

/** Shows the whole text on hover if the element is too narrow for it. */
export function EllipsisToolTip({ children, content, disabled = false }: EllipsisToolTipProps) {
  const [isCut, setIsCut] = useState(false);
  if (disabled) return children;
  return (
    <TooltipSmallInfo
      text={content}
      isActive={isCut}
      delay={OPEN_DELAY}
      offset={OFFSET}
      className="EllipsisToolTip"
    >
      <span
        className="EllipsisToolTip__content"
        onPointerEnter={({ currentTarget: { firstElementChild: element } }) =>
          // One pixel is allowed for rounding.
          setIsCut(!!element && element.clientWidth + 1 < element.scrollWidth)
        }
      >
        {children}
      </span>
    </TooltipSmallInfo>
  );
}
