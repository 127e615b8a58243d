import type { ReferenceElement } from '@floating-ui/react-dom';
import { type MouseEvent, type ReactNode, type RefObject, useMemo, useRef, useState } from 'react';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../keys/closeModalShortcut';
import { KeyboardShortcutsGlobalOverride } from '../keys/KeyboardShortcutsGlobalOverride';
import { useKeyboardShortcut } from '../keys/useKeyboardShortcut';
import { Backdrop } from '../overlays/Backdrop';
import { preventParentDrag } from '../overlays/preventParentDrag';
import { useOutSideEvent } from '../overlays/useOutSideEvent';
import { generateVirtualElement } from '../tooltips/tooltipAnchor';
import { DEFAULT_OFFSET, DropdownMenu, type DropdownMenuProps } from './dropdown/DropdownMenu';
import type { DropdownMenuTheme } from './dropdown/dropdownMenuTheme';

interface ContextMenuOptions extends Pick<DropdownMenuProps, 'position'> {
  /** Whether a right-click opens the menu. */
  enabled?: boolean | undefined;
  /** Called with the click event that opened the menu, or with "onContextMenu" for a right-click. */
  onOpen?: ((source: MouseEvent | 'onContextMenu') => void) | undefined;
  /** Adds a transparent backdrop, so that a click outside only closes the menu. */
  withBackdrop?: boolean | undefined;
  /** Returns what the menu follows instead of its button, if that may be replaced while the menu is open. */
  getAnchor?: ((button: Element) => ReferenceElement) | undefined;
}

export interface ContextMenu {
  isOpen: boolean;
  /** The click handler for a menu button. Opens the menu below the button, or closes it if it is open. */
  open: (event: MouseEvent) => void;
  close: () => void;
  /** Spread these onto the element that should respond to right-clicks. */
  rootProps: {
    // biome-ignore lint/suspicious/noExplicitAny: the ref can be attached to any element type
    ref: RefObject<any>;
    onContextMenu?: (event: MouseEvent) => void;
  };
  renderMenu: (content: ReactNode, theme?: DropdownMenuTheme) => ReactNode;
}

const CLOSING_EVENTS = ['pointerdown', 'wheel'] as const;

/** Manages a menu that opens at the pointer on right-click, or below a button. */
export function useContextMenu({
  enabled = true,
  onOpen,
  withBackdrop = false,
  position = 'bottom-start',
  getAnchor = (button) => button,
}: ContextMenuOptions = {}): ContextMenu {
  const root = useRef<Element>(null);
  const content = useRef<HTMLDivElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Kept after closing, because a dialog that the menu has opened returns the focus to the anchor.
  const [anchor, setAnchor] = useState<ReferenceElement | null>(null);
  const [openButton, setOpenButton] = useState<Element | null>(null);
  const openAt = (newAnchor: ReferenceElement, newButton: Element | null) => {
    setAnchor(newAnchor);
    setOpenButton(newButton);
    setIsOpen(true);
  };
  const close = () => setIsOpen(false);

  // The menu button doesn't count as outside; its click handler closes the menu.
  const button = useMemo(() => ({ current: openButton }), [openButton]);
  useOutSideEvent(CLOSING_EVENTS, [content, button], isOpen ? close : undefined);
  const shortcuts = [useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close)];

  const openAtPointer = (event: MouseEvent) => {
    event.preventDefault();
    const point = generateVirtualElement({ x: event.clientX, y: event.clientY });
    openAt({ ...point, contextElement: event.currentTarget }, null);
    onOpen?.('onContextMenu');
  };

  return {
    isOpen,
    open(event) {
      if (isOpen && openButton === event.currentTarget) return close();
      openAt(getAnchor(event.currentTarget), event.currentTarget);
      onOpen?.(event);
    },
    close,
    rootProps: { ref: root, ...(enabled && { onContextMenu: openAtPointer }) },
    renderMenu: (children, theme = 'modern') => (
      <>
        {withBackdrop && <Backdrop isVisible={isOpen} transparent />}
        <DropdownMenu
          from={anchor}
          isVisible={isOpen}
          position={position}
          theme={theme}
          animationDelay={0}
          offset={openButton ? DEFAULT_OFFSET : 0}
        >
          <KeyboardShortcutsGlobalOverride shortcuts={shortcuts}>
            <div ref={content} onPointerDown={preventParentDrag}>
              {children}
            </div>
          </KeyboardShortcutsGlobalOverride>
        </DropdownMenu>
      </>
    ),
  };
}
