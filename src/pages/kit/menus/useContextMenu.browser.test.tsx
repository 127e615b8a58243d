/*
 * Runs `useContextMenu` in a real browser through `Card`, an element that offers its menu both by
 * right-click and by a "More" button. The menu's one item closes the menu and opens a
 * confirmation, so the tests can also follow the focus from button to menu to dialog and back. The
 * helpers find the menu by its "Archive" item; `expectClosed` waits, because a closed menu stays
 * in the document while it fades out.
 */
import '../tokens.css';
import '../base.css';
import { act, cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { ConfirmModal } from '../modals/ConfirmModal';
import { DropdownMenu } from './dropdown/DropdownMenu';
import { useContextMenu } from './useContextMenu';

afterEach(cleanup);

/**
 * Shared by all tests and not reset between them, so an assertion should look at the last call
 * rather than at the number of calls.
 */
const onOpen = vi.fn();

function Card({ enabled }: { enabled?: boolean }) {
  const { rootProps, renderMenu, open, close } = useContextMenu({ enabled, onOpen, withBackdrop: true });
  const [isConfirming, setIsConfirming] = useState(false);
  const archive = () => {
    close();
    setIsConfirming(true);
  };
  return (
    <I18nProvider {...englishLocaleData}>
      <article {...rootProps} style={{ position: 'fixed', top: 100, left: 100, width: 300, height: 200 }}>
        Low bowls
        <button type="button" onClick={open}>
          More
        </button>
      </article>
      {renderMenu(<DropdownMenu.Item onClick={archive}>Archive</DropdownMenu.Item>)}
      <ConfirmModal
        isVisible={isConfirming}
        headerElement="Archive?"
        mainElement={null}
        acceptElement="Yes"
        declineElement="No"
        onAccept={() => setIsConfirming(false)}
        onDecline={() => setIsConfirming(false)}
      />
    </I18nProvider>
  );
}

const archive = () => screen.queryByRole('button', { name: 'Archive' });
const expectClosed = () => waitFor(() => expect(archive()).toBeNull());
const rightClick = () =>
  userEvent.click(screen.getByText('Low bowls'), { button: 'right', position: { x: 20, y: 150 } });

test.each([
  ['a click outside', () => userEvent.click(document.querySelector('.Backdrop') as Element)],
  ['the mouse wheel', () => document.body.dispatchEvent(new WheelEvent('wheel', { bubbles: true }))],
  ['Escape', () => userEvent.keyboard('{Escape}')],
  ['a click on an item', () => userEvent.click(archive() as Element)],
])('a right-click opens the menu at the pointer, and %s closes it', async (_, close) => {
  render(<Card />);
  await rightClick();
  const menu = (await screen.findByRole('button', { name: 'Archive' })).closest('.DropdownMenu') as Element;
  // The card starts at (100, 100) and the click lands at (20, 150) inside it, so the pointer is at
  // (120, 250). A menu opened by right-click has no offset from that point.
  await waitFor(() => expect(menu.getBoundingClientRect()).toMatchObject({ left: 120, top: 250 }));
  expect(onOpen).toHaveBeenLastCalledWith('onContextMenu');
  await close();
  await expectClosed();
});

test('the menu starts to fade out as soon as it is closed', async () => {
  render(<Card />);
  const button = screen.getByText('More');
  button.click();
  const menu = (await screen.findByRole('button', { name: 'Archive' })).closest('.DropdownMenu') as Element;
  // Installed only now, because `findByRole` above needs real timers to poll.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  act(() => button.click());
  // Runs only timers that are already due. If the menu waited even a millisecond before fading
  // out, the class would still be missing.
  act(() => vi.advanceTimersByTime(0));
  expect(menu.classList).toContain('Tooltip2--animation-out');
});

test('a menu button toggles the menu even when right-click is disabled', async () => {
  render(<Card enabled={false} />);
  await rightClick();
  expect(archive()).toBeNull();
  // Click the element directly, because the backdrop would intercept a second real click.
  const button = screen.getByText('More');
  button.click();
  await screen.findByRole('button', { name: 'Archive' });
  // The same button is still the menu's opener, so `open` closes the menu instead of opening it
  // again.
  button.click();
  await expectClosed();
});

test('a dialog that was opened from the menu returns the focus to the menu button', async () => {
  render(<Card />);
  const button = screen.getByText('More');
  button.focus();
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(archive()));
  await userEvent.keyboard('{Enter}');
  await expectClosed();
  // The menu item that had the focus is gone by now, so the dialog can only return the focus by
  // way of the menu's anchor, which the hook keeps after closing.
  await userEvent.click(screen.getByRole('button', { name: 'No' }));
  await waitFor(() => expect(document.activeElement).toBe(button));
});

test('a menu that opens again while it is still closing takes the focus', async () => {
  render(<Card />);
  const button = screen.getByText('More');
  button.focus();
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(archive()));
  await userEvent.keyboard('{Escape}');
  // Checked without waiting: the focus must be back at once, or the next Enter would not reach the
  // button while the old menu is still fading out.
  expect(document.activeElement).toBe(button);
  await userEvent.keyboard('{Enter}');
  await waitFor(() => expect(document.activeElement).toBe(archive()));
});
