import { type RefObject, useEffect } from 'react';

/**
 * Makes the first click into a field select its text, so that typing replaces it. Otherwise, "2" would become "20"
 * where a 0 stands. As soon as the user has clicked or typed, a click places the caret. The same goes for a number other
 * than 0 that was already selected when the field opened.
 */
export function useSelectOnClick(ref: RefObject<HTMLInputElement | null>, isEnabled = true): void {
  useEffect(() => {
    const input = ref.current;
    if (!input || !isEnabled) return;
    const listeners = new AbortController();
    const { signal } = listeners;
    let isFirst = true;
    const endFirst = () => {
      isFirst = false;
    };
    const endIfSelected = () => {
      const { selectionStart, selectionEnd, value } = input;
      const isSelected = selectionStart === 0 && selectionEnd === value.length;
      if (document.activeElement === input && isSelected && Number(value) !== 0) endFirst();
    };
    const select = (event: MouseEvent) => {
      if (event.button !== 0) return;
      const { selectionStart, selectionEnd, value } = input;
      const length = Number(selectionEnd) - Number(selectionStart);
      // Dragging has selected a part of the text.
      const isDragged = length > 0 && length < value.length;
      if (isFirst && !isDragged) {
        input.select();
        // After `mouseup`, the browser would place the caret in text that was selected before.
        event.preventDefault();
      }
      endFirst();
    };
    input.addEventListener('mousedown', endIfSelected, { signal });
    input.addEventListener('mouseup', select, { signal });
    // A click on the field's label arrives only as `click`.
    input.addEventListener('click', select, { signal });
    input.addEventListener('keydown', endFirst, { signal });
    input.addEventListener('input', endFirst, { signal });
    input.addEventListener(
      'blur',
      () => {
        // If only the window has lost the focus, the user goes on editing afterwards.
        if (document.activeElement !== input) isFirst = true;
      },
      { signal },
    );
    return () => listeners.abort();
  }, [ref, isEnabled]);
}
