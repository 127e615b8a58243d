/*
 * Tests the drawer's animation, closing, focus and initial scroll position. `close` is a mock that
 * changes nothing, so the tests close the drawer themselves by rendering it again with `isVisible`
 * set to false. Most steps first wait for the slide-in, because outside clicks and the leave
 * animation depend on the drawer being fully open.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { Drawer } from './Drawer';
import '../tokens.css';

afterEach(cleanup);

const close = vi.fn();

function Page({ isVisible, closeOnOutsideClick }: { isVisible: boolean; closeOnOutsideClick?: boolean }) {
  return (
    <I18nProvider {...englishLocaleData}>
      <p>outside</p>
      <button type="button">Open</button>
      <button type="button">Next on the page</button>
      <Drawer title="Archived" isVisible={isVisible} close={close} closeOnOutsideClick={closeOnOutsideClick}>
        content
      </Drawer>
    </I18nProvider>
  );
}

const findDrawer = () => screen.queryByRole('complementary');

/** Waits until the drawer has finished sliding in. */
async function waitUntilOpen(): Promise<void> {
  // Call this while the drawer is still sliding in: if it is absent or its animation has already
  // ended, the promise never resolves. `act` applies the state change that the event causes.
  await act(() => new Promise((resolve) => findDrawer()?.addEventListener('animationend', resolve)));
  expect(findDrawer()?.getBoundingClientRect().right).toBe(document.documentElement.clientWidth);
}

test('slides in and out, but unmounts immediately if closed while still entering', async () => {
  const { rerender } = render(<Page isVisible={false} />);
  rerender(<Page isVisible />);
  // The drawer has not finished entering, so it goes straight to not rendered.
  rerender(<Page isVisible={false} />);
  expect(findDrawer()).toBeNull();

  rerender(<Page isVisible />);
  await waitUntilOpen();
  rerender(<Page isVisible={false} />);
  // Once fully open, the drawer stays mounted until its leave animation has ended.
  expect(findDrawer()).not.toBeNull();
  await waitFor(() => expect(findDrawer()).toBeNull());
});

test.each([
  [true, 1],
  [false, 0],
])(
  'with closeOnOutsideClick %s, an outside click calls close %i times',
  async (closeOnOutsideClick, calls) => {
    // The mock is shared between tests, so earlier calls have to be cleared before counting.
    close.mockClear();
    render(<Page isVisible closeOnOutsideClick={closeOnOutsideClick} />);
    await waitUntilOpen();
    await userEvent.click(screen.getByText('content'));
    expect(close).not.toHaveBeenCalled();
    await userEvent.click(screen.getByText('outside'));
    expect(close).toHaveBeenCalledTimes(calls);
  },
);

test('Tab moves from the opener into the drawer, and Escape closes it and restores the focus', async () => {
  close.mockClear();
  const { rerender } = render(<Page isVisible={false} />);
  const opener = screen.getByRole('button', { name: 'Open' });
  // The focus must be on the opener before the drawer becomes visible, because that is when the
  // drawer looks up where to return.
  opener.focus();
  rerender(<Page isVisible />);
  await waitUntilOpen();
  await userEvent.tab();
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Close' }));
  await userEvent.keyboard('{Escape}');
  expect(close).toHaveBeenCalledOnce();
  rerender(<Page isVisible={false} />);
  expect(document.activeElement).toBe(opener);
});

test('opened by a click, after which nothing has the focus, it takes the focus', async () => {
  const { rerender } = render(<Page isVisible={false} />);
  rerender(<Page isVisible />);
  expect(document.activeElement).toBe(findDrawer());
});

test('above a backdrop, it takes the focus even if it opens by itself', async () => {
  render(
    <I18nProvider {...englishLocaleData}>
      <button type="button">Behind the backdrop</button>
      <Drawer title="Archived" isVisible isAboveBackdrop close={close} />
    </I18nProvider>,
  );
  // The drawer itself has the focus, so the first Tab reaches its close button and not the button
  // behind the backdrop.
  await userEvent.tab();
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Close' }));
});

test('starts at the end of what it opens with, and at the start of what arrives right after', async () => {
  const renderRows = (height: number) => (
    <I18nProvider {...englishLocaleData}>
      <Drawer isVisible close={close}>
        <div style={{ height }}>rows</div>
      </Drawer>
    </I18nProvider>
  );
  const isFirstRowInView = async () => {
    await waitUntilOpen();
    const [rows, header] = [screen.getByText('rows'), screen.getByRole('button', { name: 'Close' })];
    // After scrolling to the end of 5000 pixels, the top of the rows lies far above the header. At
    // the start of the list it lies below the header's close button.
    return rows.getBoundingClientRect().top > header.getBoundingClientRect().top;
  };
  render(renderRows(5000));
  expect(await isFirstRowInView()).toBe(false);
  cleanup();

  // With no height at mount, the initial scroll to the bottom has nothing to move, so rows that
  // arrive afterwards are shown from the first one.
  const { rerender } = render(renderRows(0));
  rerender(renderRows(5000));
  expect(await isFirstRowInView()).toBe(true);
});
