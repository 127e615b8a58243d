/** Limits the wait for an element that is never reported as visible, for example in a covered window. */
const SCROLL_TIMEOUT_MS = 3000;

function scrollToElement(element: Element, options?: ScrollIntoViewOptions): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      observer.disconnect();
      resolve();
    };
    const timer = setTimeout(end, SCROLL_TIMEOUT_MS);
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) end();
    });
    element.scrollIntoView(options);
    observer.observe(element);
  });
}

/** Returns a function that scrolls an element into view and resolves when the element is visible. */
export function useScrollToElement(): typeof scrollToElement {
  return scrollToElement;
}
