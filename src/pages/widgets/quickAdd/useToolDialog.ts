import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';

/** The state of a dialog opened from the quick-add toolbar. Closing it returns the focus to the editor. */
export function useToolDialog(onReturnFocus: () => void) {
  const fromRef = useRef<HTMLButtonElement>(null);
  const [isVisible, setIsVisible] = useState(false);
  const onClose = () => {
    // An open dialog traps the focus, so it has to be closed before the editor can be focused.
    flushSync(() => setIsVisible(false));
    onReturnFocus();
  };
  return { open: () => setIsVisible(true), dialog: { fromRef, isVisible, onClose } };
}
