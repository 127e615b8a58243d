/*
 * Draws the floating element, places it next to its anchor and connects it to focus, tab order and
 * keyboard shortcuts. Two flags from the parent act at different times: `isKeptOpen` controls
 * focus and shortcuts, while `shouldUpdate` freezes the content and makes it inert. The animation
 * phase picks the CSS classes and tells the positioning when the popover is leaving. Hover is
 * reported upwards, where it can keep the popover open.
 */
import {
  type CSSProperties,
  type ReactNode,
  type Ref,
  useContext,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
} from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';
import type { AnimatedInOutRenderArgument } from '../animation/AnimatedInOut';
import { useEndIfNotAnimated } from '../animation/useEndIfNotAnimated';
import { CLOSING_ATTRIBUTE, useReturnFocus } from '../focus/useReturnFocus';
import { useTabOrder } from '../focus/useTabOrder';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { KeyboardShortcutsPausedContext } from '../keys/KeyboardShortcutsContext';
import { classNames } from '../utils/classNames';
import { getAnchorElement } from './tooltipAnchor';
import { type TooltipPositionOptions, useTooltipPosition } from './useTooltipPosition';
import './TooltipPopover.css';

/**
 * The two omitted options are not for the caller to set: one comes from the language context, the
 * other from `phase`.
 */
export interface TooltipPopoverProps extends Omit<TooltipPositionOptions, 'isRightToLeft' | 'isLeaving'> {
  children: ReactNode | (() => ReactNode);
  phase: AnimatedInOutRenderArgument;
  /** Mounts new content, which takes the focus, if the tooltip opens again while it is still closing. */
  openCount: number;
  /** Turns false as soon as the tooltip is about to hide, before the delay and the leave animation. */
  isKeptOpen: boolean;
  /** If false, the content is not re-rendered and takes no input. */
  shouldUpdate: boolean;
  /**
   * Only "fade" adds a class; "fade-and-drop" is what the stylesheet gets without one.
   */
  animation: 'fade-and-drop' | 'fade';
  theme: 'DARK' | undefined;
  isContainerTiny: boolean;
  style: CSSProperties | undefined;
  className: string | undefined;
  innerClassName: string | undefined;
  updatePositionRef: Ref<() => void>;
  onPointerOverChange: (isPointerOver: boolean) => void;
}

/**
 * As a component of its own, it calls a function child during its own render, below
 * `ShouldUpdate`, and not each time the popover renders.
 */
function TooltipContent({ children }: Pick<TooltipPopoverProps, 'children'>) {
  return typeof children === 'function' ? children() : children;
}

/** The floating element of `Tooltip2`. */
export function TooltipPopover({
  children,
  phase,
  openCount,
  isKeptOpen,
  shouldUpdate,
  animation,
  theme,
  isContainerTiny,
  style,
  className,
  innerClassName,
  updatePositionRef,
  onPointerOverChange,
  ...options
}: TooltipPopoverProps) {
  const popover = useRef<HTMLDivElement>(null);
  const isOuterPaused = useContext(KeyboardShortcutsPausedContext);
  const isRightToLeft = useContext(I18nFormatsContext)?.direction === 'rtl';
  // Resolves the anchor when called, so a ref that is filled after this render still gives its
  // element.
  const getOpener = () => getAnchorElement(options.from);
  useEndIfNotAnimated(popover, phase);
  useReturnFocus(popover, isKeptOpen, getOpener);
  useTabOrder(popover, isKeptOpen, getOpener);

  const updatePosition = useTooltipPosition(popover, {
    ...options,
    isRightToLeft,
    isLeaving: phase.isLeaving,
  });
  // Hands the function up to the parent, whose own handle calls it through this ref. The ref is
  // empty while no popover is mounted.
  useImperativeHandle(updatePositionRef, () => updatePosition, [updatePosition]);
  const isOnTop = options.position.startsWith('top');
  // biome-ignore lint/correctness/useExhaustiveDependencies: growing content would cover the anchor
  useLayoutEffect(() => {
    // Content that grows extends downwards, away from the anchor, for other positions. `children`
    // is a dependency only to trigger this: new children move a top popover again before the
    // paint.
    if (isOnTop) updatePosition();
  }, [isOnTop, children, updatePosition]);

  // Built once for both branches below. Switching `keepHeightInViewportBounds` while open changes
  // the element around it, so React mounts the content anew and its state is lost.
  const content = (
    <ShouldUpdate shouldUpdate={shouldUpdate}>
      <TooltipContent key={openCount}>{children}</TooltipContent>
    </ShouldUpdate>
  );
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the handlers only track hover
    <div
      {...phase.props}
      ref={popover}
      style={style}
      className={classNames(
        'Tooltip2',
        className,
        phase.isPreEntering && 'Tooltip2--animation-pre',
        phase.isEntering && 'Tooltip2--animation-in',
        phase.isLeaving && 'Tooltip2--animation-out',
        isOnTop && 'Tooltip2--top-position',
        theme === 'DARK' && 'Tooltip2--theme-dark',
        animation === 'fade' && 'Tooltip2--animation-fade',
        isContainerTiny && 'Tooltip2--tiny',
        options.keepHeightInViewportBounds && 'Tooltip2--keepHeight',
      )}
      inert={!shouldUpdate}
      {...{ [CLOSING_ATTRIBUTE]: isKeptOpen ? undefined : '' }}
      onMouseEnter={() => onPointerOverChange(true)}
      onMouseLeave={() => onPointerOverChange(false)}
    >
      <KeyboardShortcutsPausedContext value={isOuterPaused || !isKeptOpen}>
        {options.keepHeightInViewportBounds ? <div className={innerClassName}>{content}</div> : content}
      </KeyboardShortcutsPausedContext>
    </div>
  );
}
