export const DEFAULT_RETRY_COUNT = 10;

/** Milliseconds. */
export const RETRY_INTERVAL = 100;

/** Waits for an element that the page is about to draw; rejects when it stays away. A text is an id. */
export async function onHTMLElementExists(
  target: string | { readonly selector: string },
  tries = DEFAULT_RETRY_COUNT,
): Promise<HTMLElement> {
  const find = () =>
    typeof target === 'string'
      ? document.getElementById(target)
      : document.querySelector<HTMLElement>(target.selector);
  for (let left = tries; ; left--) {
    const element = find();
    if (element) return element;
    if (left <= 1) return Promise.reject();
    await new Promise((resolve) => setTimeout(resolve, RETRY_INTERVAL));
  }
}
