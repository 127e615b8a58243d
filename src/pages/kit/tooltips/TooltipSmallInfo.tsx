import { type ElementType, type FocusEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { isFocusedByKeyboard } from './isFocusedByKeyboard';
import { Tooltip2, type Tooltip2Props } from './Tooltip2';
import { TooltipSmallInfoContent } from './TooltipSmallInfoContent';
import { TooltipSmallInfoGroup } from './TooltipSmallInfoGroup';
import { TooltipSmallInfoGroupItem } from './TooltipSmallInfoGroupItem';

const DEFAULT_DELAY = 700;

export interface TooltipSmallInfoProps extends Omit<Tooltip2Props, 'children' | 'isVisible' | 'className'> {
  /** No tooltip is shown if this is empty. */
  text?: ReactNode;
  /** The control that the text explains. */
  children?: ReactNode;
  /** The type of the element that wraps the control. */
  as?: ElementType | undefined;
  className?: string | undefined;
  /** Milliseconds that the control must be hovered or focused before the tooltip appears. */
  delay?: number | undefined;
  isActive?: boolean | undefined;
  /** With "active", the tooltip is shown whenever `isActive` is true, regardless of hover. */
  trigger?: 'hover' | 'active' | undefined;
  excludeArrow?: boolean | undefined;
}

/**
 * The default tooltip: a short label shown when a control is hovered or has keyboard focus. Use
 * `TooltipSmallInfo.Group` for a row of buttons, and `Tooltip2` for interactive content.
 */
export function TooltipSmallInfo({
  text,
  children,
  as: Wrapper = 'div',
  className,
  delay = DEFAULT_DELAY,
  isActive = true,
  trigger = 'hover',
  position = 'top',
  excludeArrow = false,
  from,
  ...tooltipProps
}: TooltipSmallInfoProps) {
  const wrapper = useRef<Element>(null);
  const [isHoveredOrFocused, setIsHoveredOrFocused] = useState(false);
  // Most controls are never hovered, so the tooltip is only mounted on first use.
  const [isNeeded, setIsNeeded] = useState(false);
  if (!isNeeded && (isHoveredOrFocused || trigger === 'active')) setIsNeeded(true);
  // After a menu has closed, its button's tooltip waits until the pointer or the focus enters the button again.
  if (!isActive && isHoveredOrFocused) setIsHoveredOrFocused(false);
  const hasDelayElapsed = useHasDelayElapsed(isHoveredOrFocused, delay);
  const shouldShow = isActive && (trigger === 'active' || hasDelayElapsed);

  const hoverProps = trigger === 'hover' && {
    onMouseEnter: () => setIsHoveredOrFocused(true),
    onMouseLeave: () => setIsHoveredOrFocused(false),
    onFocus: (event: FocusEvent) => setIsHoveredOrFocused(isFocusedByKeyboard(event)),
    onBlur: () => setIsHoveredOrFocused(false),
  };
  return (
    <>
      <Wrapper ref={wrapper} className={className} {...hoverProps}>
        {children}
      </Wrapper>
      {isNeeded && (
        <Tooltip2
          {...tooltipProps}
          from={from ?? wrapper}
          isVisible={shouldShow && !!text}
          position={position}
          className="TooltipSmallInfo__tooltip"
        >
          <TooltipSmallInfoContent
            text={text}
            excludeArrow={excludeArrow}
            isBottomPosition={position.startsWith('bottom')}
          />
        </Tooltip2>
      )}
    </>
  );
}

TooltipSmallInfo.Group = TooltipSmallInfoGroup;
TooltipSmallInfo.GroupItem = TooltipSmallInfoGroupItem;

function useHasDelayElapsed(isHoveredOrFocused: boolean, delay: number): boolean {
  const [hasDelayElapsed, setHasDelayElapsed] = useState(false);
  useEffect(() => {
    if (!isHoveredOrFocused) return;
    const timer = setTimeout(() => setHasDelayElapsed(true), delay);
    return () => {
      clearTimeout(timer);
      setHasDelayElapsed(false);
    };
  }, [isHoveredOrFocused, delay]);
  return isHoveredOrFocused && hasDelayElapsed;
}
