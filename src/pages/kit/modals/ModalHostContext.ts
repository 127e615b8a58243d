import { createContext } from 'react';

/** Lets a dialog shown by `openModal` animate out before `ModalRoot` removes it. */
export interface ModalHost {
  /** False as soon as the modal has been closed. */
  isOpen: boolean;
  /** Keeps the closed modal mounted until the returned function is called. */
  hold: () => () => void;
}

/** Null outside the modal shown by `openModal`, and in dialogs nested inside it. */
export const ModalHostContext = createContext<ModalHost | null>(null);
