import { createContext, type RefObject } from 'react';

/** Tracks which sub-menu of a menu is open. */
export interface DropdownState {
  selectedId: string | null;
  setSelectedId: (id: string | null) => void;
  /** The element of the open sub-menu. */
  subMenu: RefObject<HTMLElement | null> | null;
}

/** The context value inside a sub-menu. Sub-menus don't nest, so hovering their items has no effect. */
export const NO_SUB_MENU: DropdownState = { selectedId: null, setSelectedId: () => {}, subMenu: null };

export const DropdownContext = createContext(NO_SUB_MENU);
