import { useEffect } from 'react';

/**
 * Returns the focus to a control that was disabled while it had the focus, for example during a request, as soon as it
 * is enabled again, unless the user has moved on. Mount this once per page.
 */
export function useRefocusEnabled(): void {
  useEffect(() => {
    const controller = new AbortController();
    const options = { capture: true, signal: controller.signal };
    let disabled: HTMLElement | null = null;
    const forget = () => {
      disabled = null;
    };
    const observer = new MutationObserver(() => {
      const { activeElement } = document;
      // The browser only takes the focus away with the next frame.
      if (activeElement instanceof HTMLElement && activeElement.matches(':disabled'))
        disabled = activeElement;
      if (activeElement !== document.body || !disabled || disabled.matches(':disabled')) return;
      disabled.focus({ preventScroll: true });
      disabled = null;
    });
    observer.observe(document.body, { subtree: true, attributeFilter: ['disabled'] });
    window.addEventListener('focusin', forget, options);
    window.addEventListener('pointerdown', forget, options);
    return () => {
      controller.abort();
      observer.disconnect();
    };
  }, []);
}
