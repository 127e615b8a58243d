/*
 * Checks that aligning an element with the viewport's top left corner scrolls only inside the
 * test's iframe, not the page around it.
 */
import { expect, onTestFinished, test } from 'vitest';

test('scrolling an element into view does not move the test frame out of the window', () => {
  const element = document.body.appendChild(document.createElement('div'));
  onTestFinished(() => element.remove());
  element.style.cssText = 'position: absolute; inset: 300px';
  element.scrollIntoView({ block: 'start', inline: 'start' });
  expect(window.frameElement?.getBoundingClientRect()).toMatchObject({ top: 0, left: 0 });
});
