import { isTextField } from './isTextField';

let holdCount = 0;

/** Whether a dialog that the user has opened is still loading, or has just mounted. */
export function isHoldingKeys(): boolean {
  return holdCount > 0;
}

/**
 * Keeps the keys that are pressed while a dialog is loading from the page beneath it. The returned function repeats
 * them in the dialog. Keys typed into a text field are left alone.
 */
export function holdKeys(): () => void {
  const held: KeyboardEvent[] = [];
  const hold = (event: KeyboardEvent) => {
    const { key, target, isComposing, repeat } = event;
    // The first held key is never Enter or Space, which can be the second half of a double press on the opener.
    const isForDialog = !isTextField(target) && ((key.length === 1 && key !== ' ') || key === 'Escape');
    if (isComposing || (held.length === 0 && !isForDialog)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    if (!repeat) held.push(event);
  };
  addEventListener('keydown', hold, { capture: true });
  holdCount += 1;
  return () => {
    // A dialog takes the focus only after it has mounted.
    requestAnimationFrame(() => {
      removeEventListener('keydown', hold, { capture: true });
      holdCount -= 1;
      void repeatKeyPresses(held);
    });
  };
}

/** Repeats key presses for the focused element, including the default action of typing or of pressing a button. */
export async function repeatKeyPresses(events: readonly KeyboardEvent[]): Promise<void> {
  for (const event of events) {
    repeatKeyPress(event);
    // React renders what a shortcut opens in a microtask, and so does a rich text editor with each letter.
    await null;
  }
}

function repeatKeyPress(event: KeyboardEvent): void {
  const target = document.activeElement ?? document.body;
  const isHandled = !target.dispatchEvent(new KeyboardEvent('keydown', event));
  const { key, altKey, ctrlKey, metaKey } = event;
  if (!isHandled && key.length === 1 && !altKey && !ctrlKey && !metaKey) {
    // Unlike a change of its value, this also informs the field's listeners and can be undone.
    if (isTextField(target)) document.execCommand('insertText', false, key);
    else if (key === ' ' && target instanceof HTMLButtonElement) target.click();
  }
  target.dispatchEvent(new KeyboardEvent('keyup', event));
}
