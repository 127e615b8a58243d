import { useEffect } from 'react';
import { isTextField } from '../keys/isTextField';
import { OPEN_DIALOG } from '../modals/OPEN_DIALOG';

/** Two presses of a key within this time count as a double press, as two clicks do. */
const MAX_PAUSE_MS = 400;

/**
 * Lets a dialog's buttons and options react to Enter and Space only if the dialog was open when the user pressed the
 * key. Otherwise holding the key that opens a question, or pressing it twice, would also answer it. Mount this once per
 * page.
 */
export function useDoubleEnterAsEnter(): void {
  useEffect(() => {
    let pressed: { key: string; time: number; dialogs: Set<Element> } | null = null;
    const handleKeyDown = (event: KeyboardEvent) => {
      const { key, target, repeat, timeStamp: time } = event;
      if (key !== 'Enter' && key !== ' ') {
        pressed = null;
        return;
      }
      const isRepeated = pressed?.key === key && (repeat || time - pressed.time < MAX_PAUSE_MS);
      const dialogs =
        isRepeated && pressed ? pressed.dialogs : new Set(document.querySelectorAll(OPEN_DIALOG));
      pressed = { key, time, dialogs };
      const dialog = target instanceof Element ? target.closest(OPEN_DIALOG) : null;
      if (!dialog || dialogs.has(dialog)) return;
      if (isTextField(target)) {
        // There the key confirms a text that the user sees.
        dialogs.add(dialog);
        return;
      }
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', handleKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', handleKeyDown, { capture: true });
  }, []);
}
