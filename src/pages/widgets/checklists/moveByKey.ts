import type { KeyboardEvent } from 'react';

/** Returns the props that move a row or a checklist with Alt and the arrow keys. */
export function moveByKey(onStep: (step: -1 | 1) => void) {
  return {
    'aria-keyshortcuts': 'Alt+ArrowUp Alt+ArrowDown',
    onKeyDown(event: KeyboardEvent) {
      if (!event.altKey || (event.key !== 'ArrowUp' && event.key !== 'ArrowDown')) return;
      // React also bubbles the keys of the row's menus and dialogs to this handler.
      if (!event.currentTarget.contains(event.target as Node)) return;
      event.preventDefault();
      onStep(event.key === 'ArrowUp' ? -1 : 1);
    },
  };
}
