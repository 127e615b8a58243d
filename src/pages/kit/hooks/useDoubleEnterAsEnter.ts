import { useEffect } from 'react';

/** Two presses of a key within this time count as a double press, as two clicks do. */
const MAX_PAUSE_MS = 400;

const DIALOG = '[aria-modal="true"]';
const BUTTONS = 'button, [role="button"]';

/**
 * Lets a dialog's button react to Enter and Space only if the user has pressed the key for that dialog. Otherwise
 * holding the key that opens a question, or pressing it twice, would also answer it. Mount this once per page.
 */
export function useDoubleEnterAsEnter(): void {
  useEffect(() => {
    let pressed: { key: string; dialog: Element | null; time: number } | null = null;
    const handleKeyDown = (event: KeyboardEvent) => {
      const { key, target, repeat, timeStamp: time } = event;
      const isRepeated = pressed?.key === key && (repeat || time - pressed.time < MAX_PAUSE_MS);
      const element = target instanceof Element ? target : null;
      const dialog = element?.closest(DIALOG) ?? null;
      const isForOther = isRepeated && dialog !== null && pressed?.dialog !== dialog;
      if (!isForOther || !element?.matches(BUTTONS) || (key !== 'Enter' && key !== ' ')) {
        pressed = { key, dialog, time };
        return;
      }
      pressed = { key, dialog: pressed?.dialog ?? null, time };
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', handleKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', handleKeyDown, { capture: true });
  }, []);
}
