import { type CSSProperties, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { createPortal } from 'react-dom';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { listTabStops } from '../../kit/focus/tabStops';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { ignoreDoubleClick } from '../../kit/utils/ignoreDoubleClick';
import { preventDefault } from '../../kit/utils/preventDefault';
import { type TourStep, useOnboardingTour } from './OnboardingTourContext';
import { placeTourPopover, type TourPopoverPlace } from './placeTourPopover';
import './TourOverlay.css';

/** How far the cut-out reaches beyond a target that can't be used, in pixels. */
const PADDING = { x: 10, y: -5 };

interface Rectangle {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

/** Follows the element on the page, which may appear later, move and change its size. */
function useTargetRectangle(selector: string, onFound: (target: HTMLElement) => void): Rectangle | null {
  const [rectangle, setRectangle] = useState<Rectangle | null>(null);
  const handleFound = useStableCallback(onFound);
  useEffect(() => {
    let frame = 0;
    let found: Element | null = null;
    let last = '';
    const follow = () => {
      const target = document.querySelector<HTMLElement>(selector);
      if (target && !found) {
        target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
        handleFound(target);
      }
      found = target;
      const { left, top, right, bottom } = target?.getBoundingClientRect() ?? {};
      const current = [left, top, right, bottom].join();
      if (current !== last) {
        last = current;
        setRectangle(
          left === undefined || top === undefined || right === undefined || bottom === undefined
            ? null
            : { left, top, right, bottom },
        );
      }
      frame = requestAnimationFrame(follow);
    };
    follow();
    return () => cancelAnimationFrame(frame);
  }, [selector, handleFound]);
  return rectangle;
}

/** Dims the window except for the step's target, and explains the target beside it. */
export function TourOverlay({ step }: { step: TourStep }) {
  const { steps, currentStep, setIsOpen } = useOnboardingTour();
  const { stepInteraction = false } = step;
  const target = useTargetRectangle(step.selector, (element) => step.action?.(element));
  const leave = useStableCallback(() => step.actionAfter?.());
  useEffect(() => leave, [leave]);

  const popover = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState<TourPopoverPlace | null>(null);
  useLayoutEffect(() => {
    if (!target || !popover.current) return;
    const { offsetWidth: width, offsetHeight: height } = popover.current;
    const viewport = { width: innerWidth, height: innerHeight };
    const isRightToLeft = getComputedStyle(popover.current).direction === 'rtl';
    setPlace(placeTourPopover(target, { width, height }, viewport, isRightToLeft));
  }, [target]);

  // Until the next step has found its target, a second click on the button would reach the page.
  useLayoutEffect(() => {
    ignoreDoubleClick();
    return ignoreDoubleClick;
  }, []);

  const isShown = place !== null && target !== null;
  useEffect(() => {
    // What can be used has taken the focus in the step's action.
    if (isShown && !stepInteraction) popover.current?.querySelector('button')?.focus({ preventScroll: true });
  }, [isShown, stepInteraction]);

  const leaveTour = useStableCallback(() => {
    step.onEscape?.();
    setIsOpen(false);
  });
  useEffect(() => {
    if (!isShown || !stepInteraction) return;
    const handleKeyDown = (event: KeyboardEvent) => {
      const button = popover.current?.querySelector('button');
      const element = document.querySelector(step.selector);
      // The field of the step keeps this key to itself while it holds a text.
      if (event.key === 'Escape' && !event.isComposing && element?.contains(event.target as Node)) {
        event.preventDefault();
        event.stopPropagation();
        leaveTour();
        return;
      }
      // The button follows what the step lets the user do, although it is at the end of the page.
      const last = element && listTabStops(element).at(-1);
      const [from, to] = event.shiftKey ? [button, last] : [last, button];
      if (event.key !== 'Tab' || !from || !to || document.activeElement !== from) return;
      event.preventDefault();
      event.stopPropagation();
      to.focus();
    };
    document.addEventListener('keydown', handleKeyDown, { capture: true });
    return () => document.removeEventListener('keydown', handleKeyDown, { capture: true });
  }, [isShown, stepInteraction, step.selector, leaveTour]);

  const escapeShortcut = useKeyboardShortcut(
    KEYBOARD_SHORTCUT_CLOSE_MODAL,
    useStableCallback(() => {
      if (!isShown) return 'not-handled';
      leaveTour();
    }),
  );
  const shortcuts = useMemo(() => [escapeShortcut], [escapeShortcut]);

  const padding = stepInteraction ? { x: 0, y: 0 } : PADDING;
  const hole = target && {
    left: target.left - padding.x,
    top: target.top - padding.y,
    right: target.right + padding.x,
    bottom: target.bottom + padding.y,
  };
  return createPortal(
    // Without its target a step can't be finished, so it must not block the window.
    <div className="TourOverlay" hidden={!target}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the handlers only keep the step's field open */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the handlers only keep the step's field open */}
      <div
        className="TourOverlay__blocker"
        onMouseDown={preventDefault}
        onClick={(event) => event.stopPropagation()}
        // Clicks reach the target through a hole in the element that blocks all others.
        style={stepInteraction && hole ? { clipPath: getClipPath(hole) } : undefined}
      />
      <div
        className="TourOverlay__hole"
        style={
          hole
            ? {
                left: hole.left,
                top: hole.top,
                width: hole.right - hole.left,
                height: hole.bottom - hole.top,
              }
            : undefined
        }
      />
      <div
        ref={popover}
        className="TourOverlay__popover"
        role="dialog"
        style={
          {
            visibility: isShown ? undefined : 'hidden',
            transform: place ? `translate(${place.x}px, ${place.y}px)` : undefined,
          } as CSSProperties
        }
        data-vertical={place?.vertical}
        data-horizontal={place?.horizontal}
      >
        <svg className="TourOverlay__arrow" viewBox="0 0 44 36" aria-hidden="true">
          <path d="M40 34C38 16 24 6 6 8m8-7L5 8l8 9" />
        </svg>
        <p className="TourOverlay__counter">
          <FormattedMessage id="_.x_of_y" values={{ x: currentStep + 1, y: steps.length }} />
        </p>
        <KeyboardShortcutsGlobal shortcuts={shortcuts}>{step.content}</KeyboardShortcutsGlobal>
      </div>
    </div>,
    document.body,
  );
}

function getClipPath({ left, top, right, bottom }: Rectangle): string {
  return `path(evenodd, "M0 0H${innerWidth}V${innerHeight}H0zM${left} ${top}H${right}V${bottom}H${left}z")`;
}
