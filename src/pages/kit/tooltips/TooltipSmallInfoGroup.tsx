/*
 * Gives each child element hover and focus handlers that record its text and element, and points
 * one shared tooltip at the recorded control. Leaving or blurring clears the record, which starts
 * the tooltip's hide delay; entering a neighbour before it ends moves the same tooltip there.
 */
import {
  Children,
  cloneElement,
  type FocusEvent,
  isValidElement,
  type MouseEvent,
  type ReactNode,
  useState,
} from 'react';
import { isFocusedByKeyboard } from './isFocusedByKeyboard';
import { INVISIBLE_DELAY, Tooltip2 } from './Tooltip2';
import { TooltipSmallInfoContent } from './TooltipSmallInfoContent';
import type { TooltipPosition } from './tooltipPosition';

interface TooltipSmallInfoGroupProps {
  /** The controls, each with its own `text`. */
  children?: ReactNode;
  isActive?: boolean | undefined;
  position?: TooltipPosition | undefined;
  excludeArrow?: boolean | undefined;
  className?: string | undefined;
}

/**
 * A control must pass these four handlers on to its element, otherwise it never triggers the
 * tooltip.
 */
interface ControlProps {
  text?: ReactNode;
  onMouseEnter?: (event: MouseEvent) => void;
  onMouseLeave?: () => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: () => void;
}

/** One tooltip shared by a row of controls. It moves to the hovered or focused control without a delay. */
export function TooltipSmallInfoGroup({
  children,
  isActive = true,
  position = 'top',
  excludeArrow = false,
  className,
}: TooltipSmallInfoGroupProps) {
  const [current, setCurrent] = useState<{ text: ReactNode; anchor: Element } | null>(null);
  // Clearing also empties the text and anchor passed below, but the tooltip does not re-render its
  // content while hidden, so the old label stays during the delay.
  const hide = () => setCurrent(null);
  // Most rows are never hovered, so the tooltip is only mounted on first use.
  const [isNeeded, setIsNeeded] = useState(false);
  if (current && !isNeeded) setIsNeeded(true);

  return (
    <div className={className}>
      {Children.map(children, (child) => {
        // Strings, null and other children that are not elements cannot take props and are
        // returned as they are.
        if (!isValidElement<ControlProps>(child)) return child;
        const show = (event: MouseEvent | FocusEvent) =>
          setCurrent({ text: child.props.text, anchor: event.currentTarget });
        const focus = (event: FocusEvent) => isFocusedByKeyboard(event) && show(event);
        // Cloning replaces handlers of the same names that the child already had; they are not
        // called.
        return cloneElement(child, {
          onMouseEnter: show,
          onMouseLeave: hide,
          onFocus: focus,
          onBlur: hide,
        });
      })}
      {isNeeded && (
        <Tooltip2
          from={current?.anchor}
          isVisible={isActive && !!current?.text}
          animationDelay={isActive ? INVISIBLE_DELAY : 0}
          position={position}
          className="TooltipSmallInfo__tooltip"
        >
          <TooltipSmallInfoContent
            text={current?.text}
            excludeArrow={excludeArrow}
            isBottomPosition={position.startsWith('bottom')}
          />
        </Tooltip2>
      )}
    </div>
  );
}
