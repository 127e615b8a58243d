/** The guards of a focus lock only notice that the focus leaves it. */
export const FOCUSABLE =
  'a[href], button, input, select, textarea, summary, iframe, [tabindex]:not([data-focus-guard]), [contenteditable]';

export function canFocus(element: Element): boolean {
  return element.checkVisibility({ visibilityProperty: true }) && !element.matches(':disabled, [inert] *');
}

/** Tab reaches only the checked radio button of a group. */
function isSkippedRadio(element: Element): boolean {
  if (!(element instanceof HTMLInputElement) || element.type !== 'radio' || element.checked) return false;
  const group = `input[type="radio"][name="${CSS.escape(element.name)}"]:checked`;
  return element.name !== '' && (element.form ?? document).querySelector(group) !== null;
}

export function isTabStop(element: HTMLElement): boolean {
  return element.tabIndex >= 0 && canFocus(element) && !isSkippedRadio(element);
}

/** Returns the elements that Tab reaches, in document order. */
export function listTabStops(container: Element): HTMLElement[] {
  return [...container.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isTabStop);
}

/** Returns the tab stop that is nearest to the removed control at `index`: if possible, one that came after it. */
export function findNearestTabStop(controls: readonly HTMLElement[], index: number): HTMLElement | undefined {
  return [...controls.slice(index + 1), ...controls.slice(0, Math.max(index, 0)).reverse()].find(isTabStop);
}
