import { useEffect, useLayoutEffect, useRef } from 'react';
import { ignoreDoubleClick } from '../utils/ignoreDoubleClick';

/**
 * Keeps a double click or a double Enter from undoing itself: the second click would land on the backdrop of
 * a dialog that opens or on the page behind one that closes, and the second Enter on the dialog's opener.
 * Call this after `useReturnFocus`, and pass the result to the dialog's `onKeyDownCapture`.
 */
export function useIgnoreRepeatedInput(isVisible: boolean, isLeaving: boolean) {
  const lastKey = useRef('');

  useLayoutEffect(() => {
    if (!isVisible) return;
    lastKey.current = '';
    ignoreDoubleClick();
    return ignoreDoubleClick;
  }, [isVisible]);

  useEffect(() => {
    const opener = document.activeElement;
    if (!isLeaving || lastKey.current !== 'Enter' || !(opener instanceof HTMLButtonElement)) return;
    const ignoreEnter = (event: KeyboardEvent) => {
      if (event.key !== 'Enter') return;
      event.preventDefault();
      event.stopPropagation();
    };
    opener.addEventListener('keydown', ignoreEnter);
    return () => opener.removeEventListener('keydown', ignoreEnter);
  }, [isLeaving]);

  return ({ key }: { key: string }) => {
    lastKey.current = key;
  };
}
