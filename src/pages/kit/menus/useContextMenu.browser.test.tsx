import '../tokens.css';
import '../base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { DropdownMenu } from './dropdown/DropdownMenu';
import { useContextMenu } from './useContextMenu';

afterEach(cleanup);

const onOpen = vi.fn();

function Card({ enabled }: { enabled?: boolean }) {
  const { rootProps, renderMenu, open, close } = useContextMenu({ enabled, onOpen, withBackdrop: true });
  return (
    <I18nProvider {...englishLocaleData}>
      <article {...rootProps} style={{ position: 'fixed', top: 100, left: 100, width: 300, height: 200 }}>
        Low bowls
        <button type="button" onClick={open}>
          More
        </button>
      </article>
      {renderMenu(<DropdownMenu.Item onClick={close}>Archive</DropdownMenu.Item>)}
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
  await waitFor(() => expect(menu.getBoundingClientRect()).toMatchObject({ left: 120, top: 250 }));
  expect(onOpen).toHaveBeenLastCalledWith('onContextMenu');
  await close();
  await expectClosed();
});

test('a menu button toggles the menu even when right-click is disabled', async () => {
  render(<Card enabled={false} />);
  await rightClick();
  expect(archive()).toBeNull();
  // Click the element directly, because the backdrop would intercept a second real click.
  const button = screen.getByText('More');
  button.click();
  await screen.findByRole('button', { name: 'Archive' });
  button.click();
  await expectClosed();
});
