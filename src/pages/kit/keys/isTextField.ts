/**
 * Recognises text fields by selector; an input without a `type` attribute also counts.
 */
const TEXT_FIELDS =
  'input:not([type="checkbox"], [type="file"], [type="radio"], [type="range"]), textarea, [contenteditable="true"]';

export function isTextField(target: EventTarget | null): target is HTMLElement {
  return target instanceof Element && target.matches(TEXT_FIELDS);
}
