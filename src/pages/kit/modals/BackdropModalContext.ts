import { createContext, useContext } from 'react';

interface BackdropModalState {
  getHeaderId(): string;
  /** Undefined if the dialog has no `onClose`. */
  close: (() => void) | undefined;
}

export const BackdropModalContext = createContext<BackdropModalState | null>(null);

/** Returns a function that closes the enclosing dialog, or undefined if there is no dismissible dialog. */
export function useBackdropModalClose(): (() => void) | undefined {
  return useContext(BackdropModalContext)?.close;
}

/** Returns the ID to put on the heading that labels the enclosing dialog. */
export function useBackdropModalHeaderId(): string | undefined {
  return useContext(BackdropModalContext)?.getHeaderId();
}
