/**
 * For Enter in a list of fields: moves the focus from a filled one to the next empty one. Returns false if it hasn't
 * moved.
 */
export function focusNextEmptyField(list: Element): boolean {
  const fields = [...list.querySelectorAll('input')];
  const index = fields.findIndex((field) => field === document.activeElement && field.value !== '');
  const next = index < 0 ? undefined : fields.find((field, other) => other > index && field.value === '');
  next?.focus();
  return next !== undefined;
}
