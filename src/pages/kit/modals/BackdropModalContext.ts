import { createContext, useContext } from 'react';
import { OPEN_DIALOG } from './OPEN_DIALOG';

interface BackdropModalState {
  getHeaderId(): string;
  /** Undefined if the dialog has no `onClose`. */
  close: (() => void) | undefined;
  /** Returns false once the dialog has been dismissed, although its content is still mounted. */
  isOpen(): boolean;
}

export const BackdropModalContext = createContext<BackdropModalState | null>(null);

/** Returns a function that closes the enclosing dialog, or undefined if there is no dismissible dialog. */
export function useBackdropModalClose(): (() => void) | undefined {
  return useContext(BackdropModalContext)?.close;
}

/**
 * Returns a function that tells, on unmount, whether the content disappears together with its dialog and not because
 * the user has dismissed the dialog.
 */
export function useIsBackdropModalOpen(): () => boolean {
  const context = useContext(BackdropModalContext);
  return () => context?.isOpen() ?? false;
}

/** Returns the ID to put on the heading that labels the enclosing dialog. */
export function useBackdropModalHeaderId(): string | undefined {
  return useContext(BackdropModalContext)?.getHeaderId();
}

/** Returns a function that tells whether another dialog covers the component. */
export function useIsBehindDialog(): () => boolean {
  const headerId = useBackdropModalHeaderId();
  return () => {
    const topDialog = [...document.querySelectorAll(OPEN_DIALOG)].at(-1);
    return topDialog !== undefined && topDialog.getAttribute('aria-labelledby') !== headerId;
  };
}
