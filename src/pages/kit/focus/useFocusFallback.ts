import { useEffect } from 'react';
import { useStableCallback } from '../hooks/useStableCallback';

/** Milliseconds without a key after which a user no longer counts as typing. */
const TYPING_PAUSE = 1000;

const TEXT_FIELDS = 'input:not([type="checkbox"], [type="radio"]), textarea, [contenteditable="true"]';

function isTextField(target: EventTarget | null): boolean {
  return target instanceof Element && target.matches(TEXT_FIELDS);
}

/**
 * Moves the focus to the element that `findFallback` returns when a keyboard user's focused element is
 * removed and nothing else takes the focus. Mount it once per page. If `findFallback` returns null, it is
 * called again when the page changes, so a view that is still loading gets the focus too.
 */
export function useFocusFallback(findFallback: () => HTMLElement | null): void {
  const find = useStableCallback(findFallback);

  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    /** Null while the pointer is in use: a focus ring that appears by itself would distract. */
    let focused: Element | null = null;
    let isKeyboard = false;
    let frame = 0;
    let lastTyped = Number.NEGATIVE_INFINITY;
    let timer: ReturnType<typeof setTimeout> | undefined;

    const isLost = () => focused?.isConnected === false && document.activeElement === document.body;
    const recover = () => {
      // An open dialog restores the focus within itself.
      const isDialogOpen = document.querySelector('[aria-modal="true"]:not([inert] *)');
      if (!isLost() || isDialogOpen) return;
      // If another member has removed a field in mid-word, the next space would press the fallback.
      const pause = lastTyped + TYPING_PAUSE - performance.now();
      clearTimeout(timer);
      if (pause > 0) timer = setTimeout(recover, pause);
      else find()?.focus({ preventScroll: true });
    };
    // Waits a frame, so that a component that knows a better target can focus it first.
    const observer = new MutationObserver(() => {
      if (!isLost()) return;
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(recover);
    });
    observer.observe(document.body, { childList: true, subtree: true });

    const remember = () => {
      if (isKeyboard && document.activeElement !== document.body) focused = document.activeElement;
    };
    const handleKeyDown = ({ key, target }: KeyboardEvent) => {
      isKeyboard = true;
      // The page's body receives the keys once the field is gone.
      const isTyping = key.length === 1 && (target === document.body || isTextField(target));
      lastTyped = isTyping ? performance.now() : Number.NEGATIVE_INFINITY;
      remember();
    };
    const handlePointerDown = () => {
      isKeyboard = false;
      focused = null;
    };
    window.addEventListener('keydown', handleKeyDown, options);
    window.addEventListener('pointerdown', handlePointerDown, options);
    window.addEventListener('focusin', remember, options);
    return () => {
      controller.abort();
      observer.disconnect();
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [find]);
}
