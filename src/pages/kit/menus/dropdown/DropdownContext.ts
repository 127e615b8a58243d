import { createContext } from 'react';

/** Which sub-menu of a menu is open. */
export interface DropdownState {
  selectedId: string | null;
  setSelectedId: (id: string | null) => void;
}

/** Sub-menus hold no further ones: hovering their items changes nothing. */
export const NO_SUB_MENU: DropdownState = { selectedId: null, setSelectedId: () => {} };

export const DropdownContext = createContext(NO_SUB_MENU);
