/*
 * Checks the component without the browser API and with a stubbed window. The stub joins an
 * `EventTarget` to a separate document, which is all that the component needs of a window.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { isPictureInPictureSupported, PictureInPictureWindow } from './PictureInPictureWindow';

afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

test('renders nothing in a browser without picture-in-picture', () => {
  render(<PictureInPictureWindow>Timer</PictureInPictureWindow>);
  expect([isPictureInPictureSupported(), document.body.textContent]).toEqual([false, '']);
});

test('renders into the open window and reports its closing to the latest callback', () => {
  const target = Object.assign(new EventTarget(), { document: document.implementation.createHTMLDocument() });
  vi.stubGlobal('documentPictureInPicture', { window: target });
  const [outdated, latest] = [vi.fn(), vi.fn()];
  // The extra spaces in `className` check that empty parts are dropped, since `classList.add`
  // throws on an empty string.
  const content = (onClose: () => void) => (
    <PictureInPictureWindow className=" dark  small " onClose={onClose}>
      Timer
    </PictureInPictureWindow>
  );
  const { rerender, unmount } = render(content(outdated));
  rerender(content(latest));
  const { documentElement, body } = target.document;
  expect([documentElement.className, body.textContent]).toEqual(['dark small', 'Timer']);

  // The first event must reach only the latest callback. The one after unmounting must reach
  // neither, so the count stays at 1.
  target.dispatchEvent(new Event('pagehide'));
  unmount();
  target.dispatchEvent(new Event('pagehide'));
  expect([outdated.mock.calls.length, latest.mock.calls.length, body.textContent]).toEqual([0, 1, '']);
});
