import { type RefObject, useEffect } from 'react';
import { useLatest } from '../hooks/useLatest';

const FOCUSABLE = 'a[href], button, input, select, textarea, iframe, [tabindex], [contenteditable]';
const ACTIVE_FOCUS_LOCK = '[data-focus-lock-disabled="false"]';

function listTabStops(popup: HTMLElement): HTMLElement[] {
  return [...popup.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
    (element) => element.tabIndex >= 0 && !element.matches(':disabled') && element.checkVisibility(),
  );
}

/** Popups stand at the end of the page; with Tab they come right after their opener all the same. */
export function useTabOrder(
  popup: RefObject<HTMLElement | null>,
  isOpen: boolean,
  getOpener: () => Element | null,
): void {
  const latestGetOpener = useLatest(getOpener);

  useEffect(() => {
    if (!isOpen) return;
    const handleKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Tab' || event.defaultPrevented || !popup.current) return;
      const opener = latestGetOpener.current();
      const stops = listTabStops(popup.current);
      if (!(opener instanceof HTMLElement) || stops.length === 0) return;
      if (popup.current.querySelector(ACTIVE_FOCUS_LOCK)) return;

      const { activeElement } = document;
      if (!event.shiftKey && opener.contains(activeElement)) {
        event.preventDefault();
        stops[0]?.focus();
      } else if (activeElement === stops.at(event.shiftKey ? 0 : -1)) {
        // Forwards the browser goes on by itself to what follows the opener.
        opener.focus();
        if (event.shiftKey) event.preventDefault();
      }
    };
    document.addEventListener('keydown', handleKeyDown);
    return () => document.removeEventListener('keydown', handleKeyDown);
  }, [isOpen, popup, latestGetOpener]);
}
