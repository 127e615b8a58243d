import { useEffect } from 'react';

/** Two presses of a key within this time count as a double press, as two clicks do. */
const MAX_PAUSE_MS = 400;

const DIALOG_BUTTONS = '[aria-modal="true"] :is(button, [role="button"])';

/**
 * Lets a dialog's button react to Enter and Space only if the user has pressed the key for that button. Otherwise
 * holding the key that opens a question, or pressing it twice, would also answer it. Mount this once per page.
 */
export function useDoubleEnterAsEnter(): void {
  useEffect(() => {
    let pressed: { key: string; target: EventTarget | null; time: number } | null = null;
    const handleKeyDown = (event: KeyboardEvent) => {
      const { key, target, repeat, timeStamp: time } = event;
      const isRepeated = pressed?.key === key && (repeat || time - pressed.time < MAX_PAUSE_MS);
      const isForOther = isRepeated && pressed?.target !== target;
      const isButton = target instanceof Element && target.matches(DIALOG_BUTTONS);
      if (!isForOther || !isButton || (key !== 'Enter' && key !== ' ')) {
        pressed = { key, target, time };
        return;
      }
      pressed = { key, target: pressed?.target ?? null, time };
      event.preventDefault();
      event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', handleKeyDown, { capture: true });
    return () => window.removeEventListener('keydown', handleKeyDown, { capture: true });
  }, []);
}
