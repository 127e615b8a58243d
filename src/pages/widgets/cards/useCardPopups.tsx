import { type MouseEvent, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { generateVirtualElement } from '../../kit/tooltips/tooltipAnchor';
import type { CardPopup, CardPopupsProps } from './CardPopups';

const popupsModule = new LazyModule(() => import('./CardPopups'));

/** React also bubbles events from the tile's menus and dialogs, which are in portals, to the tile. */
export function isFromTile({ currentTarget, target }: MouseEvent): boolean {
  return currentTarget.contains(target as Node);
}

interface CardPopupsOptions
  extends Omit<CardPopupsProps, 'popup' | 'assignButton' | 'menuButton' | 'onClose'> {
  /** Closes what is open. */
  isDragging: boolean;
}

/** Manages the menu and the assignee popover of a card's tile or table row. The caller must render `popups`. */
export function useCardPopups({ isDragging, title, ...props }: CardPopupsOptions) {
  const assignButton = useRef<HTMLButtonElement>(null);
  const menuButton = useRef<HTMLButtonElement>(null);
  /** Undefined until the first popup opens. */
  const [popup, setPopup] = useState<CardPopup | null>();
  if (popup && isDragging) setPopup(null);
  const popupModule = useLazyModule(popupsModule, !!popup);

  const close = () => {
    flushSync(() => setPopup(null));
    // The assign button can't take the focus back: it disappears once the card has an assignee.
    const isButtonGone = popup?.type === 'assignPopover' && !assignButton.current;
    if (isButtonGone) title.current?.focus({ preventScroll: true });
  };
  return {
    popup,
    setPopup,
    assignButton,
    menuButton,
    toggleMenu: ({ currentTarget: anchor }: MouseEvent) =>
      setPopup(popup?.type === 'menu' && popup.anchor === anchor ? null : { type: 'menu', anchor }),
    openMenuAtPointer(event: MouseEvent) {
      if (!isFromTile(event)) return;
      event.preventDefault();
      const point = generateVirtualElement({ x: event.clientX, y: event.clientY });
      setPopup({ type: 'menu', anchor: { ...point, contextElement: title.current ?? event.currentTarget } });
    },
    popups: popupModule && popup !== undefined && (
      <popupModule.CardPopups
        {...props}
        popup={popup}
        assignButton={assignButton}
        menuButton={menuButton}
        title={title}
        onClose={close}
      />
    ),
  };
}
