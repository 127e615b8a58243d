/*
 * Tests both kinds of sticky in a real browser, because the results depend on layout, focus and
 * pointer events. The draggable one is followed through drags, arrow keys, a change of language
 * and closing; the fixed one through opening and closing from either initial state. Positions are
 * polled, since they may settle some time after the event.
 */
import '../tokens.css';
import '../base.css';
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { Sticky } from './Sticky';
import { Sticky2 } from './Sticky2';

afterEach(cleanup);

const CHILDREN = { thumbnail: 'Small', maximized: <button type="button">Large</button> };
const opener = () => screen.getByRole('button', { name: 'Film' });
/**
 * The thumbnail is an `aside`, hence the role `complementary`.
 */
const getPlace = () => {
  const { left, top } = screen.getByRole('complementary').getBoundingClientRect();
  return [left, top];
};

/**
 * The same `onClose` and element structure are used for each locale, so a rerender keeps the
 * sticky's state and changes only the language.
 */
function renderSticky() {
  const onClose = vi.fn();
  const size = { width: 200, height: 100, maximizedWidth: 300, maximizedHeight: 200 };
  const createSticky = (locale: 'en' | 'he') => (
    <I18nProvider {...englishLocaleData} locale={locale}>
      <Sticky label="Film" {...size} initialPosition="bottom-right" onClose={onClose}>
        {CHILDREN}
      </Sticky>
    </I18nProvider>
  );
  const { rerender } = render(createSticky('en'));
  return { onClose, setLocale: (locale: 'en' | 'he') => rerender(createSticky(locale)) };
}

test('a dragged sticky moves to the nearest corner without opening, and the arrow keys and the language move it on', async () => {
  const { setLocale } = renderSticky();
  const button = opener();
  const start = { pointerId: 1, button: 0, clientX: innerWidth - 30, clientY: innerHeight - 30 };
  // The events below are synthetic, so the browser knows no active pointer with this id and the
  // real method would throw.
  vi.spyOn(button, 'setPointerCapture').mockReturnValue();
  fireEvent.pointerDown(button, start);
  fireEvent.pointerMove(button, { ...start, clientX: 60 });
  fireEvent.pointerUp(button, { ...start, clientX: 60 });
  fireEvent.click(button);
  // The thumbnail's height of 100 plus the default distance of 20. On the right, the width of 200
  // plus 20 gives the 220 used below.
  const bottom = innerHeight - 120;
  await expect.poll(getPlace).toEqual([20, bottom]);
  expect(screen.queryByRole('dialog')).toBeNull();

  button.focus();
  await userEvent.keyboard('{ArrowUp}');
  await expect.poll(getPlace).toEqual([20, 20]);
  await userEvent.keyboard('{ArrowRight}{ArrowDown}');
  await expect.poll(getPlace).toEqual([innerWidth - 220, bottom]);

  // The stored corner is still bottom-right, which is shown as bottom-left in Hebrew. The arrow
  // keys keep their physical directions.
  setLocale('he');
  await expect.poll(getPlace).toEqual([20, bottom]);
  await userEvent.keyboard('{ArrowRight}');
  await expect.poll(getPlace).toEqual([innerWidth - 220, bottom]);
});

test('a click that slips a little opens a sticky', async () => {
  renderSticky();
  // Five pixels each way is a slip of about 7.1 pixels, which must not exceed `DRAG_DISTANCE`.
  const slip = { sourcePosition: { x: 50, y: 50 }, targetPosition: { x: 55, y: 55 }, steps: 3 };
  await page.elementLocator(opener()).dropTo(page.elementLocator(opener()), slip);
  await screen.findByText('Large');
});

test('closing the dialog of a sticky closes the sticky', async () => {
  const { onClose } = renderSticky();
  await userEvent.click(opener());
  await screen.findByText('Large');
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => onClose.mock.calls).toEqual([[{ isMaximized: true }]]);
  expect(screen.queryByRole('complementary')).toBeNull();
});

// The flag passed to `onClose` tells whether the sticky was closed from its dialog or from its
// thumbnail.
test.each([
  [false, { isMaximized: false }],
  [true, { isMaximized: true }],
])('a sticky in a fixed corner (initially open: %s)', async (initialMaximized, expected) => {
  const onClose = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <Sticky2 label="Film" initialMaximized={initialMaximized} onClose={onClose}>
        {CHILDREN}
      </Sticky2>
    </I18nProvider>,
  );
  if (!initialMaximized) {
    opener().focus();
    await userEvent.keyboard('{Enter}');
  }
  await screen.findByRole('dialog', { name: 'Film' });
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => screen.queryByRole('dialog')).toBeNull();
  // One that the user has opened returns to its corner.
  if (!initialMaximized) {
    expect(document.activeElement).toBe(opener());
    await userEvent.click(screen.getByRole('button', { name: 'Close' }));
  }
  await expect.poll(() => onClose.mock.calls).toEqual([[expected]]);
});
