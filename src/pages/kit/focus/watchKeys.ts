/** Milliseconds without a key after which a user no longer counts as typing. */
const TYPING_PAUSE = 1000;
/** Milliseconds in which a second Enter still belongs to the first one. */
const DOUBLE_ENTER_PAUSE = 400;

const TEXT_FIELDS = 'input:not([type="checkbox"], [type="radio"]), textarea, [contenteditable="true"]';

function isTextField(target: EventTarget | null): boolean {
  return target instanceof Element && target.matches(TEXT_FIELDS);
}

/**
 * Returns a function that tells for how many milliseconds the focus must not move by itself. If another member
 * removes a field in mid-word, the next space would press the control that gets the focus instead.
 */
export function watchKeys(signal: AbortSignal): () => number {
  let pauseEnd = 0;
  const handleKeyDown = ({ key, target }: KeyboardEvent) => {
    // The page's body receives the keys once the field is gone.
    const isTyping = key.length === 1 && (target === document.body || isTextField(target));
    const pause = isTyping ? TYPING_PAUSE : key === 'Enter' ? DOUBLE_ENTER_PAUSE : 0;
    pauseEnd = performance.now() + pause;
  };
  window.addEventListener('keydown', handleKeyDown, { capture: true, signal });
  return () => pauseEnd - performance.now();
}
