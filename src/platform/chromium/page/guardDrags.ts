/**
 * Keeps Chromium from opening what is dropped on the page. It would show a file, link or picture in a browser window.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function guardDrags(): void {
  function getElement({ target }: Event): Element | null {
    return target instanceof Element ? target : target instanceof Node ? target.parentElement : null;
  }

  /** Chromium itself puts dropped text into a text field, and dropped files into a file field. */
  function isForField(event: DragEvent): boolean {
    const element = getElement(event);
    const hasFiles = event.dataTransfer?.types.includes('Files');
    return !!(hasFiles
      ? element?.closest('input[type=file]:enabled')
      : element?.closest(':read-write:not(input[type=file])'));
  }

  function refuseDrop(event: DragEvent): void {
    if (event.defaultPrevented || isForField(event)) return;
    event.preventDefault();
    if (event.dataTransfer) event.dataTransfer.dropEffect = 'none';
  }
  for (const type of ['dragenter', 'dragover', 'drop'] as const) addEventListener(type, refuseDrop);

  // Chromium would draw the address of a dragged link under the pointer. Selected text can still be dragged, also out
  // of an input, which is then the event's target.
  addEventListener('dragstart', (event) => {
    const element = getElement(event);
    if (element?.matches('a, img') && !element.closest('[draggable=true]')) event.preventDefault();
  });
}
