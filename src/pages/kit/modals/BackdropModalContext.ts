import { createContext, useContext } from 'react';

interface BackdropModalState {
  getHeaderId(): string;
  /** None where only the owner closes the dialog. */
  close: (() => void) | undefined;
}

export const BackdropModalContext = createContext<BackdropModalState | null>(null);

/** Closes the dialog around; none outside of one, or where only its owner may. */
export function useBackdropModalClose(): (() => void) | undefined {
  return useContext(BackdropModalContext)?.close;
}

/** The id for the heading that names the dialog around. */
export function useBackdropModalHeaderId(): string | undefined {
  return useContext(BackdropModalContext)?.getHeaderId();
}
