import { type PointerEvent, type ReactNode, type RefObject, useEffect, useRef, useState } from 'react';
import { useApproach } from '../../kit/hooks/useApproach';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { KEYBOARD_SHORTCUT_CLOSE_MODAL } from '../../kit/keys/closeModalShortcut';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { DropdownMenu } from '../../kit/menus/dropdown/DropdownMenu';
import { useMenuArrowKey } from '../../kit/menus/useMenuArrowKey';
import { type Point, waitForPointer } from '../../kit/menus/waitForPointer';
import { preventParentDrag } from '../../kit/overlays/preventParentDrag';
import { useOutSideEvent } from '../../kit/overlays/useOutSideEvent';
import { INVISIBLE_DELAY } from '../../kit/tooltips/Tooltip2';

/**
 * A dropdown opened by hovering leaves the focus and clicks elsewhere alone. It doesn't open while the pointer only
 * crosses the row ("entered"). After the pointer has left, it stays for a moment, and for as long as the pointer is on
 * its way to it. One opened by a click or a key takes the focus and, like any other menu, stays until the user chooses or
 * dismisses it.
 */
type DropdownState = 'closed' | 'entered' | 'left' | 'hovered' | 'focused';

/** Milliseconds that the pointer must stay on the row before the dropdown opens. */
const OPEN_DELAY = 250;

const DISMISS_EVENTS = ['pointerdown', 'focusin'] as const;
const FALLBACK_PLACEMENTS = ['right-end'] as const;

/** The dropdown of a sidebar row and the props that connect the row to it, or null if there is no content. */
export function useSidebarDropdown(control: RefObject<HTMLElement | null>, content: ReactNode) {
  const [state, setState] = useState<DropdownState>('closed');
  // A menu that is still fading out does not take the focus again, so reopening mounts a new one.
  const [menuKey, setMenuKey] = useState(0);
  if (!content && state !== 'closed') setState('closed');
  const isOpen = state !== 'closed' && state !== 'entered';

  const close = useStableCallback(() => setState('closed'));
  const openWithFocus = () => {
    if (!isOpen) setMenuKey(menuKey + 1);
    setState('focused');
  };
  const openWithArrow = useMenuArrowKey('in', openWithFocus);
  const closeWithArrow = useMenuArrowKey('out', close);
  const closeShortcut = useKeyboardShortcut(KEYBOARD_SHORTCUT_CLOSE_MODAL, close);
  useOutSideEvent(DISMISS_EVENTS, control, state === 'focused' ? close : undefined);

  const isEntered = state === 'entered';
  useEffect(() => {
    if (!isEntered) return;
    const timer = setTimeout(() => setState('hovered'), OPEN_DELAY);
    return () => clearTimeout(timer);
  }, [isEntered]);

  const menu = useRef<HTMLDivElement>(null);
  const leftAt = useRef<Point>({ x: 0, y: 0 });
  const isLeft = state === 'left';
  useEffect(
    () => (isLeft ? waitForPointer(leftAt.current, menu, INVISIBLE_DELAY, close) : undefined),
    [isLeft, close],
  );

  const approach = useApproach();
  if (!content) return null;
  return {
    openWithFocus,
    controlProps: { 'aria-expanded': isOpen, onKeyDown: openWithArrow },
    // React treats the dropdown's portal as part of the list item, so hovering the dropdown keeps it open.
    itemProps: {
      ...approach(() => state === 'closed' && setState('entered')),
      onPointerEnter: () => state === 'left' && setState('hovered'),
      onPointerLeave({ clientX: x, clientY: y }: PointerEvent) {
        leftAt.current = { x, y };
        if (state === 'entered') close();
        if (state === 'hovered') setState('left');
      },
    },
    element: (
      <DropdownMenu
        key={menuKey}
        from={control}
        isVisible={isOpen}
        position="right-start"
        fallbackPlacements={FALLBACK_PLACEMENTS}
        persistOnMouseOver={state === 'hovered' || state === 'left'}
        animationDelay={0}
      >
        <KeyboardShortcutsGlobal shortcuts={[closeShortcut]}>
          {/* biome-ignore lint/a11y/noStaticElementInteractions: the items are the controls. */}
          <div ref={menu} onClick={close} onKeyDown={closeWithArrow} onPointerDown={preventParentDrag}>
            {content}
          </div>
        </KeyboardShortcutsGlobal>
      </DropdownMenu>
    ),
  };
}
