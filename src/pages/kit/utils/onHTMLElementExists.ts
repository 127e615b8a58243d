export const DEFAULT_RETRY_COUNT = 10;

/** In milliseconds. */
export const RETRY_INTERVAL = 100;

/**
 * Polls for an element that is about to be rendered, and rejects if it is not found after `tries` attempts. A
 * string `target` is an element ID.
 */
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
