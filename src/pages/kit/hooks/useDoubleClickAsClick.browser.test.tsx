import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { useContextMenu } from '../menus/useContextMenu';
import { useDoubleClickAsClick } from './useDoubleClickAsClick';

function Example() {
  useDoubleClickAsClick();
  const menu = useContextMenu();
  return (
    <>
      <button type="button" aria-expanded={menu.isOpen} onClick={menu.open}>
        Options
      </button>
      {menu.renderMenu('Print')}
    </>
  );
}

test('a double click opens a menu and a later click closes it', async () => {
  render(<Example />);
  const button = page.getByRole('button', { name: 'Options' });
  await userEvent.dblClick(button);
  await expect.element(page.getByText('Print')).toBeVisible();
  await expect.element(button).toHaveAttribute('aria-expanded', 'true');
  await userEvent.click(button);
  await expect.element(button).toHaveAttribute('aria-expanded', 'false');
});
