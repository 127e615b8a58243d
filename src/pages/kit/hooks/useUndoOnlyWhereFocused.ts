import { useEffect } from 'react';

/**
 * Keeps Undo and Redo from changing a text field without the focus. The browser has one history for the whole page, so
 * they would otherwise change whichever field was edited last, long after its text has been saved. Mount this once per
 * page.
 */
export function useUndoOnlyWhereFocused(): void {
  useEffect(() => {
    const handleBeforeInput = (event: InputEvent) => {
      const isHistory = event.inputType === 'historyUndo' || event.inputType === 'historyRedo';
      // The target is the field that would change.
      if (isHistory && !(event.target as Node).contains(document.activeElement)) event.preventDefault();
    };
    window.addEventListener('beforeinput', handleBeforeInput, { capture: true });
    return () => window.removeEventListener('beforeinput', handleBeforeInput, { capture: true });
  }, []);
}
