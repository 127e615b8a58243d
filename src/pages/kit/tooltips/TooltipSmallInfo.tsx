import { type ElementType, type FocusEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { Tooltip2, type Tooltip2Props } from './Tooltip2';
import { TooltipSmallInfoContent } from './TooltipSmallInfoContent';
import { TooltipSmallInfoGroup } from './TooltipSmallInfoGroup';
import { TooltipSmallInfoGroupItem } from './TooltipSmallInfoGroupItem';

const DEFAULT_DELAY = 700;

export interface TooltipSmallInfoProps extends Omit<Tooltip2Props, 'children' | 'isVisible' | 'className'> {
  /** Nothing is shown without it. */
  text?: ReactNode;
  /** The control that the text explains. */
  children?: ReactNode;
  /** The element around the control. */
  as?: ElementType | undefined;
  className?: string | undefined;
  /** Milliseconds that the pointer has to rest on the control. */
  delay?: number | undefined;
  isActive?: boolean | undefined;
  /** "active" shows the text exactly while `isActive` is true. */
  trigger?: 'hover' | 'active' | undefined;
  excludeArrow?: boolean | undefined;
}

/** A short text over a control on which the pointer or the keyboard rests. */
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
  const [isPointedAt, setIsPointedAt] = useState(false);
  // Most controls are never pointed at: their tooltips cost nothing.
  const [isNeeded, setIsNeeded] = useState(false);
  if (!isNeeded && (isPointedAt || trigger === 'active')) setIsNeeded(true);
  const hasRested = useHasRested(isPointedAt, delay);
  const isWanted = isActive && (trigger === 'active' || hasRested);

  const hoverProps = trigger === 'hover' && {
    onMouseEnter: () => setIsPointedAt(true),
    onMouseLeave: () => setIsPointedAt(false),
    onFocus: (event: FocusEvent) => setIsPointedAt(event.target.matches(':focus-visible')),
    onBlur: () => setIsPointedAt(false),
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
          isVisible={isWanted && !!text}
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

function useHasRested(isPointedAt: boolean, delay: number): boolean {
  const [hasRested, setHasRested] = useState(false);
  useEffect(() => {
    if (!isPointedAt) return;
    const timer = setTimeout(() => setHasRested(true), delay);
    return () => {
      clearTimeout(timer);
      setHasRested(false);
    };
  }, [isPointedAt, delay]);
  return isPointedAt && hasRested;
}
