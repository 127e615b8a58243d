const TEXT_FIELDS = 'input:not([type="checkbox"], [type="radio"]), textarea, [contenteditable="true"]';

export function isTextField(target: EventTarget | null): target is Element {
  return target instanceof Element && target.matches(TEXT_FIELDS);
}
