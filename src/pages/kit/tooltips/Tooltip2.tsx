import type { Placement } from '@floating-ui/react-dom';
import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { AnimatedInOut } from '../animation/AnimatedInOut';
import { Portal } from '../overlays/Portal';
import { TooltipPopover } from './TooltipPopover';
import { getAnchorElement, type TooltipAnchor } from './tooltipAnchor';
import type { TooltipPosition } from './tooltipPosition';

/** Pixels between the anchor and the tooltip. */
export const DEFAULT_OFFSET_LEFT = 10;
/** Milliseconds that a tooltip stays after it was asked to hide: the pointer may be on its way to it. */
export const INVISIBLE_DELAY = 300;

export const TooltipTheme = { DARK: 'DARK' } as const;

export interface Tooltip2Handle {
  /** Hides it without delay, unless `isVisible` still holds it, and calls `onClose`. */
  hide(): void;
  /** For when the size of the content or the anchor has changed. */
  updatePosition(): void;
}

export interface Tooltip2Props {
  ref?: Ref<Tooltip2Handle> | undefined;
  from?: TooltipAnchor | null | undefined;
  isVisible: boolean;
  children?: ReactNode | (() => ReactNode);
  position?: TooltipPosition | undefined;
  /** Positions to try when the wanted one does not fit. */
  fallbackPlacements?: readonly Placement[] | undefined;
  animation?: 'fade-and-drop' | 'fade' | undefined;
  /** Milliseconds between `isVisible` turning false and the leave animation. */
  animationDelay?: number | undefined;
  offset?: number | undefined;
  style?: CSSProperties | undefined;
  className?: string | undefined;
  /** Of the wrapper that `keepHeightInViewportBounds` puts around the content. */
  innerClassName?: string | undefined;
  onClose?: (() => void) | undefined;
  /** The leave animation has ended. */
  onLeave?: (() => void) | undefined;
  theme?: keyof typeof TooltipTheme | undefined;
  /** Stays while the pointer is over it, even when `isVisible` is false. */
  persistOnMouseOver?: boolean | undefined;
  /** Takes no more height than the window has and scrolls inside. */
  keepHeightInViewportBounds?: boolean | undefined;
  /** One pixel large; its content overflows it. */
  isContainerTiny?: boolean | undefined;
  isScrollListenerDisabled?: boolean | undefined;
}

/** A popover beside an element or at a point of the window. */
export function Tooltip2({
  ref,
  from,
  isVisible,
  children,
  position = 'bottom',
  fallbackPlacements,
  animation = 'fade-and-drop',
  animationDelay = INVISIBLE_DELAY,
  offset = DEFAULT_OFFSET_LEFT,
  style,
  className,
  innerClassName,
  onClose,
  onLeave,
  theme,
  persistOnMouseOver = false,
  keepHeightInViewportBounds = false,
  isContainerTiny = false,
  isScrollListenerDisabled = false,
}: Tooltip2Props) {
  const [isShown, setIsShown] = useState(isVisible);
  const [isPointerOver, setIsPointerOver] = useState(false);
  if (isVisible && !isShown) setIsShown(true);

  const isHeld = isVisible || (persistOnMouseOver && isPointerOver);
  useEffect(() => {
    if (isHeld || !isShown) return;
    const timer = setTimeout(() => setIsShown(false), animationDelay);
    return () => clearTimeout(timer);
  }, [isHeld, isShown, animationDelay]);

  const updatePosition = useRef<() => void>(null);
  useImperativeHandle(ref, () => ({
    hide() {
      setIsPointerOver(false);
      setIsShown(false);
      onClose?.();
    },
    updatePosition: () => updatePosition.current?.(),
  }));

  return (
    <AnimatedInOut
      isVisible={isShown}
      hasPreEntering
      onLeave={onLeave}
      render={(phase) => (
        <Portal getOpener={() => getAnchorElement(from)}>
          <TooltipPopover
            from={from}
            phase={phase}
            isHeld={isHeld && isShown}
            shouldUpdate={!phase.isLeaving && (isVisible || persistOnMouseOver)}
            position={position}
            fallbackPlacements={fallbackPlacements}
            animation={animation}
            offset={offset}
            style={style}
            className={className}
            innerClassName={innerClassName}
            theme={theme}
            keepHeightInViewportBounds={keepHeightInViewportBounds}
            isContainerTiny={isContainerTiny}
            isScrollListenerDisabled={isScrollListenerDisabled}
            updatePositionRef={updatePosition}
            onPointerOverChange={setIsPointerOver}
          >
            {children}
          </TooltipPopover>
        </Portal>
      )}
    />
  );
}
