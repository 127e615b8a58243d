import { userEvent } from 'vitest/browser';

/** Pastes into the focused element as the user would, so that the browser also applies the field's `maxlength`. */
export async function pasteText(text: string): Promise<void> {
  const copy = (event: ClipboardEvent) => {
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
  };
  window.addEventListener('copy', copy, { once: true });
  await userEvent.copy();
  await userEvent.paste();
}
