/*
 * Renders an anchor through the caller's function and, while visible or animating, a card in a
 * portal. The anchor element is kept in a ref that the outer component fills and the inner layer
 * reads for measuring, outside clicks and focus. Visibility belongs to the caller: outside clicks
 * and Escape merely call back. When `isVisible` turns false the card goes inert at once, but stays
 * mounted until its leave animation ends.
 */
import { type ReactNode, type RefObject, useContext, useLayoutEffect, useMemo, useRef } from 'react';
import { I18nFormatsContext } from '../../../i18n/useI18n';
import { AnimatedInOut, type AnimatedInOutRenderArgument } from '../animation/AnimatedInOut';
import { useEndIfNotAnimated } from '../animation/useEndIfNotAnimated';
import { CLOSING_ATTRIBUTE, useReturnFocus } from '../focus/useReturnFocus';
import { useTabOrder } from '../focus/useTabOrder';
import { ShouldUpdate } from '../hooks/ShouldUpdate';
import { useStableCallback } from '../hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsPausedContext } from '../keys/KeyboardShortcutsContext';
import { KeyboardShortcutsGlobal } from '../keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { Portal } from '../overlays/Portal';
import { useOutSideClick } from '../overlays/useOutSideClick';
import { classNames } from '../utils/classNames';
import { getTooltipCardPosition, TooltipCardDirection } from './tooltipCardPosition';
import './TooltipCard.css';

interface TooltipCardLayerProps {
  isVisible: boolean;
  direction?: TooltipCardDirection | undefined;
  /**
   * In pixels: the gap to the anchor, and the margin used when the card would overflow the window's sides.
   */
  offset?: number | undefined;
  /**
   * Called whenever the layer renders, even during the leave animation, when the result is handed
   * over with `shouldUpdate` false. It should therefore have no side effects.
   */
  renderTooltip: () => ReactNode;
  /** Also called on Escape. */
  onOutSideClick?: (() => void) | undefined;
  /** Removes the padding. */
  isTooltipFrameless?: boolean | undefined;
  /** Removes the background, shadow and padding. */
  isTooltipStyleless?: boolean | undefined;
  className?: string | undefined;
}

export interface TooltipCardProps extends TooltipCardLayerProps {
  /** Renders the anchor. Pass `setAnchor` as the anchor element's ref. */
  render: (setAnchor: (element: Element | null) => void) => ReactNode;
}

/**
 * A styled popover above or below an anchor that reports outside clicks and Escape itself. It is positioned
 * once and does not follow the anchor or flip; prefer `Tooltip2` unless a simple card is enough.
 */
export function TooltipCard({ render, ...layerProps }: TooltipCardProps) {
  const anchor = useRef<Element>(null);
  // React calls a ref callback with null and then with the element whenever the function changes.
  // A stable function avoids clearing and refilling the anchor on each render.
  const setAnchor = useStableCallback((element: Element | null) => {
    anchor.current = element;
  });
  return (
    <>
      {render(setAnchor)}
      <AnimatedInOut
        isVisible={layerProps.isVisible}
        hasPreEntering
        render={(phase) => (
          <Portal getOpener={() => anchor.current}>
            <TooltipCardLayer {...layerProps} anchor={anchor} phase={phase} />
          </Portal>
        )}
      />
    </>
  );
}

TooltipCard.DIRECTION = TooltipCardDirection;

/**
 * A separate component, so that its hooks mount together with the card and the layout effect finds
 * the card's element already in place.
 */
function TooltipCardLayer({
  isVisible,
  direction = TooltipCardDirection.BOTTOM,
  offset = 10,
  renderTooltip,
  onOutSideClick,
  isTooltipFrameless = false,
  isTooltipStyleless = false,
  className,
  anchor,
  phase,
}: TooltipCardLayerProps & { anchor: RefObject<Element | null>; phase: AnimatedInOutRenderArgument }) {
  const card = useRef<HTMLDivElement>(null);
  const isRightToLeft = useContext(I18nFormatsContext)?.direction === 'rtl';
  // Combined with the card's own state below, so that a card inside a paused area cannot switch
  // the shortcuts on again.
  const isOuterPaused = useContext(KeyboardShortcutsPausedContext);
  const isAnimating = phase.isPreEntering || phase.isEntering || phase.isLeaving;

  // Outside clicks count only once the card has finished entering and until it starts to close.
  // The anchor is listed beside the card, which leaves a click on it to the anchor's own handler,
  // such as a toggle.
  useOutSideClick([anchor, card], isVisible && !isAnimating ? onOutSideClick : undefined);
  useEndIfNotAnimated(card, phase);
  useReturnFocus(card, isVisible, () => anchor.current);
  useTabOrder(card, isVisible, () => anchor.current);
  // Without a callback there is nothing to close, so the shortcut reports that it was not handled
  // instead of swallowing the key.
  const closeShortcut = useKeyboardShortcut(
    KEYBOARD_SHORTCUT_CLOSE_MODAL,
    useStableCallback(() => (onOutSideClick ? onOutSideClick() : 'not-handled')),
  );
  const shortcuts = useMemo(() => [closeShortcut], [closeShortcut]);

  // Runs before the browser paints, so the card is not seen at an unset position. The measurements
  // use `offsetWidth` and `offsetHeight`, which ignore CSS transforms such as a scaling animation.
  // Content, scrolling and window size are not dependencies: a change in them leaves the card
  // where it is.
  useLayoutEffect(() => {
    if (!card.current || !anchor.current) return;
    const position = getTooltipCardPosition({
      anchor: anchor.current.getBoundingClientRect(),
      card: { width: card.current.offsetWidth, height: card.current.offsetHeight },
      window: { width: window.innerWidth, height: window.innerHeight },
      direction,
      offset,
      isRightToLeft,
    });
    // A side missing from the result is cleared, not skipped. If the last run set `top` and this
    // one returns `bottom`, the old `top` would otherwise still apply next to it.
    for (const side of ['left', 'top', 'bottom'] as const) {
      card.current.style[side] = side in position ? `${position[side as keyof typeof position]}px` : '';
    }
  }, [anchor, direction, offset, isRightToLeft]);

  return (
    <div
      {...phase.props}
      ref={card}
      className={classNames(
        'TooltipCard',
        className,
        direction.startsWith('TOP') && 'TooltipCard--top',
        !isTooltipStyleless && 'TooltipCard--styled',
        !isTooltipStyleless && !isTooltipFrameless && 'TooltipCard--framed',
        phase.isPreEntering && 'TooltipCard--preEnter',
        phase.isEntering && 'TooltipCard--enter',
        phase.isLeaving && 'TooltipCard--leave',
      )}
      inert={!isVisible}
      {...{ [CLOSING_ATTRIBUTE]: isVisible ? undefined : '' }}
    >
      <KeyboardShortcutsPausedContext value={isOuterPaused || !isVisible}>
        <KeyboardShortcutsGlobal shortcuts={shortcuts}>
          <ShouldUpdate shouldUpdate={!phase.isLeaving}>{renderTooltip()}</ShouldUpdate>
        </KeyboardShortcutsGlobal>
      </KeyboardShortcutsPausedContext>
    </div>
  );
}
