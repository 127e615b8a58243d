import { useEffect } from 'react';

/** Milliseconds for which a scroll bar stays visible after its area has scrolled. */
const DURATION = 800;
const SCROLLING_ATTRIBUTE = 'data-scrolling';

/**
 * Shows the scroll bars of areas that scroll while the pointer is elsewhere, for example with the keyboard.
 * base.css hides all others. Call this once per page.
 */
export function useShowScrollbars(): void {
  useEffect(() => {
    const timers = new Map<Element, ReturnType<typeof setTimeout>>();
    const controller = new AbortController();
    const show = ({ target }: Event) => {
      if (!(target instanceof Element)) return;
      clearTimeout(timers.get(target));
      target.setAttribute(SCROLLING_ATTRIBUTE, '');
      const hide = () => {
        timers.delete(target);
        target.removeAttribute(SCROLLING_ATTRIBUTE);
      };
      timers.set(target, setTimeout(hide, DURATION));
    };
    addEventListener('scroll', show, { capture: true, passive: true, signal: controller.signal });
    return () => {
      controller.abort();
      for (const timer of timers.values()) clearTimeout(timer);
    };
  }, []);
}
