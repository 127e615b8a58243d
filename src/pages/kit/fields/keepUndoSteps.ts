/**
 * Lets Undo take back in one step what was typed in one go. React copies each new text of a controlled text area to
 * `defaultValue`, and the browser then begins a new step, so Undo would remove a single character. The property that is
 * defined here receives these texts instead; nothing else reads them.
 */
export function keepUndoSteps(textArea: HTMLTextAreaElement | null): void {
  if (textArea)
    Object.defineProperty(textArea, 'defaultValue', { value: '', writable: true, configurable: true });
}
