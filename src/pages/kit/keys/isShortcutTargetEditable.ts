const EDITABLE_INPUT_TYPES: ReadonlySet<string> = new Set([
  'date',
  'datetime-local',
  'email',
  'month',
  'number',
  'password',
  'search',
  'tel',
  'text',
  'time',
  'url',
  'week',
]);

/** Whether any of the keys operates the control. In a text field, every key does. */
function isOperatedBy(element: Element, keys: ReadonlySet<string>): boolean {
  const hasAny = (...names: string[]) => names.some((name) => keys.has(name));
  if (element instanceof HTMLTextAreaElement) return true;
  if (element instanceof HTMLButtonElement) return hasAny('Enter', 'Space');
  if (element instanceof HTMLSelectElement) return hasAny('Space');
  if (!(element instanceof HTMLInputElement)) return false;
  if (element.type === 'checkbox') return hasAny('Space');
  if (element.type === 'radio') return hasAny('Space', 'ArrowUp', 'ArrowDown');
  return EDITABLE_INPUT_TYPES.has(element.type);
}

/** Whether the focused element uses the keys itself: to type, to activate a control or to submit a form. */
export function isShortcutTargetEditable(target: EventTarget | null, keys: ReadonlySet<string>): boolean {
  if (!(target instanceof Element)) return false;
  if (isOperatedBy(target, keys)) return true;
  if (target.closest<HTMLElement>('[contenteditable]')?.isContentEditable) return true;
  return keys.has('Enter') && target.closest('form') !== null;
}
