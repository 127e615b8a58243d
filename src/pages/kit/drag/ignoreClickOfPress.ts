/** Keeps the current press of the pointer, which drags something, from also clicking what is below it at the end. */
export function ignoreClickOfPress(): void {
  const controller = new AbortController();
  const { signal } = controller;
  const stop = () => controller.abort();
  const ignore = (click: MouseEvent) => {
    click.stopPropagation();
    // Otherwise the click would still follow a link.
    click.preventDefault();
    stop();
  };
  window.addEventListener('click', ignore, { signal, capture: true });
  // The click, if there is one, follows at once.
  window.addEventListener('pointerup', () => setTimeout(stop), { signal });
  window.addEventListener('pointercancel', stop, { signal });
  window.addEventListener('pointerdown', stop, { signal, capture: true });
}
