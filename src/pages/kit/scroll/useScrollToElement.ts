/** Milliseconds after which a scroll counts as done though the element was never seen, as in a covered window. */
const LONGEST_SCROLL = 3000;

function scrollToElement(element: Element, options?: ScrollIntoViewOptions): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      observer.disconnect();
      resolve();
    };
    const timer = setTimeout(end, LONGEST_SCROLL);
    const observer = new IntersectionObserver((entries) => {
      if (entries.some(({ isIntersecting }) => isIntersecting)) end();
    });
    element.scrollIntoView(options);
    observer.observe(element);
  });
}

/** Gives a function that scrolls an element into view and tells when it is there. */
export function useScrollToElement(): typeof scrollToElement {
  return scrollToElement;
}
