import { type MouseEvent, type RefObject, useRef, useState } from 'react';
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
  extends Omit<CardPopupsProps, 'popup' | 'assignButton' | 'menuButton' | 'onPopupChange'> {
  /** Closes what is open. */
  isDragging: boolean;
  /** The card's title button, which receives the focus when the element that opened a popup is gone. */
  title: RefObject<HTMLButtonElement | null>;
}

/** Manages the menu and the pickers of a card's tile or table row. The caller must render `popups`. */
export function useCardPopups({ isDragging, title, ...props }: CardPopupsOptions) {
  const assignButton = useRef<HTMLButtonElement>(null);
  const menuButton = useRef<HTMLButtonElement>(null);
  /** Undefined until the first popup opens. */
  const [popup, setPopup] = useState<CardPopup | null>();
  if (popup && isDragging) setPopup(null);
  const popupModule = useLazyModule(popupsModule, !!popup);

  const changePopup = (next: CardPopup | null) => {
    const focusTitle = () => title.current?.focus({ preventScroll: true });
    // A dialog returns the focus to where it was, and by then the menu item is gone.
    if (next) focusTitle();
    flushSync(() => setPopup(next));
    // The assign button can't take the focus back either: it disappears once the card has an assignee.
    if (popup?.type === 'assignPopover' && !assignButton.current) focusTitle();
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
        onPopupChange={changePopup}
      />
    ),
  };
}
