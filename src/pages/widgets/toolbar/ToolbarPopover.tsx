/*
 * Shows a labelled dialog next to a toolbar button, at a place fixed when the panel opens.
 * Becoming visible pins an anchor to the button's current position, and `Tooltip2` is then placed
 * by that anchor instead of the button. The parent owns the visibility: Escape and outside clicks
 * just call `onClose`.
 */
import type { ReferenceElement } from '@floating-ui/react-dom';
import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../../kit/keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { useOutSideClick } from '../../kit/overlays/useOutSideClick';
import { Tooltip2 } from '../../kit/tooltips/Tooltip2';
import { pinAnchor } from './pinAnchor';
import './ToolbarPopover.css';

interface ToolbarPopoverProps {
  from: RefObject<HTMLElement | null>;
  label: string;
  isVisible: boolean;
  /** The gap to `from`, in pixels. */
  offset: number;
  ignoresOutsideClicks?: boolean | undefined;
  onClose: () => void;
  children: ReactNode;
}

/** A panel below a toolbar button. It closes on Escape and on a click outside both. */
export function ToolbarPopover({
  from,
  label,
  isVisible,
  offset,
  ignoresOutsideClicks = false,
  onClose,
  children,
}: ToolbarPopoverProps) {
  const panel = useRef<HTMLDivElement>(null);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, onClose);
  // Null until the first opening, when `from` itself serves as the anchor. Closing keeps the last
  // anchor.
  const [anchor, setAnchor] = useState<ReferenceElement | null>(null);
  // A layout effect sets the anchor before the browser paints. It runs again on each opening, so a
  // button that moved in the meantime gets a new anchor.
  useLayoutEffect(() => {
    if (isVisible && from.current) setAnchor(pinAnchor(from.current));
  }, [isVisible, from]);
  useOutSideClick([from, panel], isVisible && !ignoresOutsideClicks ? onClose : undefined);
  return (
    <Tooltip2
      from={anchor ?? from}
      isVisible={isVisible}
      position="bottom-start"
      offset={offset}
      animationDelay={0}
    >
      <KeyboardShortcutsGlobalOverride shortcuts={[closeShortcut]}>
        <div ref={panel} className="ToolbarPopover" role="dialog" aria-label={label}>
          {children}
        </div>
      </KeyboardShortcutsGlobalOverride>
    </Tooltip2>
  );
}
