import { type Locator, locators, page, userEvent } from 'vitest/browser';

declare module 'vitest/browser' {
  interface LocatorSelectors {
    getByMark(mark: string): Locator;
  }
}
locators.extend({ getByMark: (mark: string) => `css=[data-test-mark="${mark}"]` });

/**
 * Vitest turns a clicked element into a selector, and finds the element anew with it. Where several elements
 * have the same role and name, that selector contains an index, which is wrong as soon as one of the others
 * goes away, such as the equal item of a menu that is still closing. Such an element gets a mark of its own.
 */
const createLocator = page.elementLocator;
let markCount = 0;
page.extend({
  elementLocator(element: Element) {
    const locator = createLocator(element);
    if (!/nth[=-]/.test(locator.selector)) return locator;
    if (!element.hasAttribute('data-test-mark')) {
      markCount += 1;
      element.setAttribute('data-test-mark', `${markCount}`);
    }
    return page.getByMark(element.getAttribute('data-test-mark') as string);
  },
});

/**
 * Vitest finds a field to type into by its position in the page, which is wrong once a toast or a dialog appears
 * before it.
 */
const { type } = userEvent;
userEvent.type = (element, text, options) =>
  type(element instanceof Element ? page.elementLocator(element) : element, text, options);
