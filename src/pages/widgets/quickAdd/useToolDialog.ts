import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';

/** The dialog of a tool below the quick-add field. When it closes, typing goes on. */
export function useToolDialog(onReturnFocus: () => void) {
  const fromRef = useRef<HTMLButtonElement>(null);
  const [isVisible, setIsVisible] = useState(false);
  const onClose = () => {
    // An open dialog holds on to the focus.
    flushSync(() => setIsVisible(false));
    onReturnFocus();
  };
  return { open: () => setIsVisible(true), dialog: { fromRef, isVisible, onClose } };
}
