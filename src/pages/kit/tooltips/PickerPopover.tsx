import { type ReactNode, type SyntheticEvent, useEffect, useMemo, useRef } from 'react';
import { FocusLockCombination } from '../focus/FocusLockCombination';
import { useStableCallback } from '../hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { ClickBesideContext } from '../overlays/ClickBesideContext';
import { OutsideEvents } from '../overlays/OutsideEvents';
import { useDismissingPress } from '../overlays/useDismissingPress';
import { type ElementRef, useOutSideEvent } from '../overlays/useOutSideEvent';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../utils/clickIgnore';
import { Tooltip2, type Tooltip2Props } from './Tooltip2';
import type { TooltipAnchor } from './tooltipAnchor';
import './PickerPopover.css';

const POINTER_EVENTS = ['pointerdown', 'click'] as const;
const POINTER_AND_WHEEL_EVENTS = [...POINTER_EVENTS, 'wheel'] as const;

interface PickerPopoverProps
  extends Pick<Tooltip2Props, 'isVisible' | 'position' | 'fallbackPlacements' | 'offset'> {
  /** The button that toggles the popover. Clicks on it don't count as outside. */
  from: ElementRef;
  /** What the popover is placed at, if that isn't the button. */
  placeAt?: ElementRef | undefined;
  /** The popover's accessible name. */
  label: string;
  closeOnWheel?: boolean | undefined;
  /** Called on Escape, on a click outside, and when the button is scrolled out of view. */
  onClose: () => void;
  children: ReactNode;
}

/** A popover for a picker. It traps the focus, and its clicks don't reach the row or card that opened it. */
export function PickerPopover({
  from,
  placeAt = from,
  label,
  closeOnWheel = false,
  onClose,
  children,
  position = 'bottom-start',
  ...tooltipProps
}: PickerPopoverProps) {
  const { isVisible } = tooltipProps;
  const content = useRef<HTMLDivElement>(null);
  const clickBeside = useRef<() => void>(null);
  const anchor = useSteadyAnchor(from, placeAt, isVisible);
  const events = closeOnWheel ? POINTER_AND_WHEEL_EVENTS : POINTER_EVENTS;
  useOutSideEvent(events, [from, content], isVisible ? () => (clickBeside.current ?? onClose)() : undefined);
  useDismissingPress(isVisible);
  useOnScrolledAway(placeAt, isVisible, onClose);
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, onClose)];
  const keepInside = (event: SyntheticEvent) => {
    event.stopPropagation();
    // Popups opened from this one must still learn of a click outside them.
    OutsideEvents.of(document.documentElement).handleWithin(event.currentTarget, event.nativeEvent);
  };

  return (
    <Tooltip2
      {...tooltipProps}
      from={anchor}
      position={position}
      className={`PickerPopover ${CARD_CLICK_IGNORE_CLASSNAME}`}
      animationDelay={0}
      keepHeightInViewportBounds
    >
      <KeyboardShortcutsGlobalOverride shortcuts={shortcuts}>
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation. */}
        <div
          ref={content}
          role="dialog"
          aria-label={label}
          onClick={keepInside}
          onPointerDown={keepInside}
          onContextMenu={(event) => event.stopPropagation()}
        >
          <ClickBesideContext value={clickBeside}>
            <FocusLockCombination>{children}</FocusLockCombination>
          </ClickBesideContext>
        </div>
      </KeyboardShortcutsGlobalOverride>
    </Tooltip2>
  );
}

/**
 * Follows the button but keeps the width that it had on opening. The button usually shows the picked value,
 * and the picker must not slide away under the pointer when that text changes.
 */
function useSteadyAnchor(from: ElementRef, placeAt: ElementRef, isVisible: boolean): TooltipAnchor {
  const last = useRef<TooltipAnchor>(from);
  return useMemo(() => {
    const [button, place] = [from.current, placeAt.current];
    if (!isVisible || !button || !place) return last.current;
    const { width } = place.getBoundingClientRect();
    last.current = {
      contextElement: button,
      getBoundingClientRect() {
        const { left, right, top, height } = place.getBoundingClientRect();
        return new DOMRect(place.matches(':dir(rtl)') ? right - width : left, top, width, height);
      },
    };
    return last.current;
  }, [from, placeAt, isVisible]);
}

/** Calls back when the visible anchor is scrolled out of view: its popover would float above unrelated content. */
function useOnScrolledAway(anchor: ElementRef, isActive: boolean, callback: () => void): void {
  const onScrolledAway = useStableCallback(callback);
  useEffect(() => {
    const { current } = anchor;
    if (!isActive || !current) return;
    let wasInView = false;
    const observer = new IntersectionObserver((entries) => {
      for (const { isIntersecting, boundingClientRect } of entries) {
        // A button that the picked value has replaced has no size. Its popover stays where it was.
        const isRendered = boundingClientRect.width > 0;
        if (wasInView && !isIntersecting && isRendered) onScrolledAway();
        wasInView = isIntersecting;
      }
    });
    observer.observe(current);
    return () => observer.disconnect();
  }, [anchor, isActive, onScrolledAway]);
}
