/*
 * Places a marker element at each end of the container and turns their visibility into React
 * state. A second observer, independent of the first, records which of the caller's chosen
 * elements was last seen. The returned functions act on the container directly, and `scrollToTop`
 * also waits for the top marker that the first effect stores in a ref. Without a container, the
 * effects and the functions do nothing.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import './useScrollObserver.css';

const SCROLL_RESOLVE_TIMEOUT = 3000;
const ELEMENT_IN_VIEW_THRESHOLD = 0.5;
const CLASSNAME = {
  top: 'ScrollObserver__topIndicator',
  bottom: 'ScrollObserver__bottomIndicator',
};

function createIndicator(className: string): HTMLElement {
  const indicator = document.createElement('span');
  indicator.className = className;
  return indicator;
}

/**
 * Settles once: resolves when the element intersects the viewport, or rejects after
 * `SCROLL_RESOLVE_TIMEOUT` milliseconds.
 */
function waitUntilVisible(element: Element): Promise<void> {
  return new Promise((resolve, reject) => {
    // Whichever outcome comes first cancels the other. `timer` and `observer` are declared further
    // down, which works because this runs only from their asynchronous callbacks.
    const end = (settle: () => void) => {
      clearTimeout(timer);
      observer.disconnect();
      settle();
    };
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) end(resolve);
    });
    const timer = setTimeout(
      () => end(() => reject(new Error('useScrollObserver::scrollToTop timeout'))),
      SCROLL_RESOLVE_TIMEOUT,
    );
    observer.observe(element);
  });
}

/** Tracks and controls a scroll container. It uses IntersectionObservers instead of scroll listeners. */
export function useScrollObserver(container: HTMLElement | null | undefined) {
  // Both edges count as visible until the observer reports, which also holds for content too short
  // to scroll.
  const [scrolledToTop, setScrolledToTop] = useState(true);
  const [scrolledToBottom, setScrolledToBottom] = useState(true);
  const [elementInView, setElementInView] = useState<string>();
  const [observableElements, setObservableElements] = useState<readonly Element[]>();
  const topIndicator = useRef<HTMLElement>(null);

  useEffect(() => {
    if (!container) return;
    const top = createIndicator(CLASSNAME.top);
    const bottom = createIndicator(CLASSNAME.bottom);
    const observer = new IntersectionObserver(
      (entries) => {
        for (const { target, isIntersecting } of entries) {
          if (target === top) setScrolledToTop(isIntersecting);
          else setScrolledToBottom(isIntersecting);
        }
      },
      { root: container },
    );
    // Rows appended by others end up behind the marker, so it is moved back. The check is needed
    // because moving it is itself a child list change, which would trigger this callback again
    // without end.
    const keepBottomLast = () => {
      if (container.lastChild !== bottom) container.append(bottom);
    };
    container.prepend(top);
    keepBottomLast();
    const childObserver = new MutationObserver(keepBottomLast);
    childObserver.observe(container, { childList: true });
    observer.observe(top);
    observer.observe(bottom);
    topIndicator.current = top;
    return () => {
      observer.disconnect();
      childObserver.disconnect();
      top.remove();
      bottom.remove();
      topIndicator.current = null;
    };
  }, [container]);

  useEffect(() => {
    if (!container || !observableElements) return;
    const observer = new IntersectionObserver(
      (entries) => {
        // `entries` holds only elements whose visibility has just crossed the threshold, with the
        // latest at the end. A ratio of 0.8 qualifies and 0.3 doesn't. If none qualifies, the
        // previous ID stays.
        const visible = entries.findLast((entry) => entry.intersectionRatio > ELEMENT_IN_VIEW_THRESHOLD);
        if (visible) setElementInView(visible.target.id || undefined);
      },
      { root: container, threshold: ELEMENT_IN_VIEW_THRESHOLD },
    );
    for (const element of observableElements) observer.observe(element);
    return () => observer.disconnect();
  }, [container, observableElements]);

  const scrollToTop = useCallback(
    async (behavior: ScrollBehavior = 'smooth'): Promise<void> => {
      // Already at the top, so the promise resolves without a scroll or a wait.
      if (!container || container.scrollTop === 0) return;
      container.scrollTo({ top: 0, behavior });
      if (!topIndicator.current) return Promise.reject();
      await waitUntilVisible(topIndicator.current);
    },
    [container],
  );

  // The browser limits the target to the furthest position: 500px of content in a 200px container
  // stops at 300. Unlike `scrollToTop`, this doesn't wait for the scroll to finish.
  const scrollToBottom = useCallback(
    (behavior: ScrollBehavior = 'smooth') => container?.scrollTo({ top: container.scrollHeight, behavior }),
    [container],
  );

  const scrollToElement = useCallback(
    (id: string, options?: ScrollIntoViewOptions) =>
      container?.querySelector(`#${CSS.escape(id)}`)?.scrollIntoView(options),
    [container],
  );

  /** Undoes the next scroll. Call this right before a change that would make the content jump. */
  const retainScrollPositionOnce = useCallback(() => {
    // At position 0 nothing is registered, so a following scroll is kept.
    if (!container || container.scrollTop === 0) return;
    const { scrollTop } = container;
    // Restoring the position fires a scroll event too. With `once`, the listener is gone by then
    // and later scrolls are left alone.
    container.addEventListener('scroll', () => container.scrollTo({ top: scrollTop, behavior: 'instant' }), {
      once: true,
    });
  }, [container]);

  return {
    scrolledToTop,
    scrolledToBottom,
    scrollToTop,
    scrollToBottom,
    scrollToElement,
    retainScrollPositionOnce,
    /** The ID of the element from `setObservableElements` that last became more than half visible. */
    elementInView,
    setObservableElements,
  };
}
