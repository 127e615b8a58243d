import type { Placement } from '@floating-ui/react-dom';
import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { AnimatedInOut } from '../animation/AnimatedInOut';
import { Portal } from '../overlays/Portal';
import { ignoreDoubleClick } from '../utils/ignoreDoubleClick';
import { TooltipPopover } from './TooltipPopover';
import { getAnchorElement, type TooltipAnchor } from './tooltipAnchor';
import type { TooltipPosition } from './tooltipPosition';

/** Pixels between the anchor and the tooltip. */
export const DEFAULT_OFFSET_LEFT = 10;
/** Milliseconds that a tooltip stays after `isVisible` turns false, so that the pointer can move onto it. */
export const INVISIBLE_DELAY = 300;

export const TooltipTheme = { DARK: 'DARK' } as const;

export interface Tooltip2Handle {
  /** Calls `onClose` and hides the tooltip without the delay, unless `isVisible` is still true. */
  hide(): void;
  /** Call this after the size of the content or the anchor has changed. */
  updatePosition(): void;
}

export interface Tooltip2Props {
  ref?: Ref<Tooltip2Handle> | undefined;
  from?: TooltipAnchor | null | undefined;
  isVisible: boolean;
  children?: ReactNode | (() => ReactNode);
  position?: TooltipPosition | undefined;
  /** The positions to try when `position` does not fit. */
  fallbackPlacements?: readonly Placement[] | undefined;
  animation?: 'fade-and-drop' | 'fade' | undefined;
  /** Milliseconds between `isVisible` turning false and the leave animation. */
  animationDelay?: number | undefined;
  offset?: number | undefined;
  style?: CSSProperties | undefined;
  className?: string | undefined;
  /** Applied to the wrapper that `keepHeightInViewportBounds` adds around the content. */
  innerClassName?: string | undefined;
  onClose?: (() => void) | undefined;
  /** Called when the leave animation has ended. */
  onLeave?: (() => void) | undefined;
  theme?: keyof typeof TooltipTheme | undefined;
  /** Keeps the tooltip open while it is hovered, even when `isVisible` is false. */
  persistOnMouseOver?: boolean | undefined;
  /** Limits the height to the viewport and makes the content scrollable. */
  keepHeightInViewportBounds?: boolean | undefined;
  /** Makes the container 1 px square and lets the content overflow it. */
  isContainerTiny?: boolean | undefined;
  isScrollListenerDisabled?: boolean | undefined;
}

/**
 * The default popover. It follows an element or a point, and flips to stay in the viewport. The caller styles
 * it and closes it. For a hover label use `TooltipSmallInfo`, and for a menu use `DropdownMenu`.
 */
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
  const [wasVisible, setWasVisible] = useState(isVisible);
  const [openCount, setOpenCount] = useState(0);
  if (isVisible !== wasVisible) {
    setWasVisible(isVisible);
    // While the pointer keeps the content open, it must also keep its state.
    if (isVisible && !persistOnMouseOver) setOpenCount(openCount + 1);
  }

  const isKeptOpen = isVisible || (persistOnMouseOver && isPointerOver);
  // A timer would wait until the browser has also painted whatever else the same click or key has changed.
  if (!isKeptOpen && isShown && animationDelay === 0) setIsShown(false);
  useEffect(() => {
    if (isKeptOpen || !isShown) return;
    const timer = setTimeout(() => setIsShown(false), animationDelay);
    return () => clearTimeout(timer);
  }, [isKeptOpen, isShown, animationDelay]);

  // The second half of a double click on a choice that closes the popover must not reach what was below it.
  useLayoutEffect(() => {
    if (isPointerOver && !isKeptOpen) ignoreDoubleClick();
  }, [isPointerOver, isKeptOpen]);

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
            openCount={openCount}
            isKeptOpen={isKeptOpen && isShown}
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
