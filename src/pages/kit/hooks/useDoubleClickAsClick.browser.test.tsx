import '../tokens.css';
import '../base.css';
import { cleanup, render } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { BareButton } from '../buttons/BareButton';
import { ConfirmDialogButton } from '../buttons/ConfirmDialogButton';
import { useContextMenu } from '../menus/useContextMenu';
import { useDoubleClickAsClick } from './useDoubleClickAsClick';

afterEach(cleanup);

function Example({ withBackdrop }: { withBackdrop: boolean }) {
  useDoubleClickAsClick();
  const menu = useContextMenu({ withBackdrop });
  return (
    <>
      <button type="button" aria-expanded={menu.isOpen} onClick={menu.open}>
        Options
      </button>
      {menu.renderMenu('Print')}
    </>
  );
}

test.each([
  ['without a backdrop', false],
  ['with a backdrop', true],
])('a double click opens a menu %s, and a later click closes it', async (_, withBackdrop) => {
  render(
    <I18nProvider {...englishLocaleData}>
      <Example withBackdrop={withBackdrop} />
    </I18nProvider>,
  );
  const button = page.getByRole('button', { name: 'Options', includeHidden: true });
  await userEvent.dblClick(button);
  await expect.element(page.getByText('Print')).toBeVisible();
  expect(button.element().ariaExpanded).toBe('true');
  const clickAgain = async () => {
    // The backdrop covers the button.
    await userEvent.click(button, { force: true });
    return button.element().ariaExpanded;
  };
  await expect.poll(clickAgain).toBe('false');
});

function Sentence({ kind }: { kind: 'disabled' | 'ignored' | 'removed' }) {
  useDoubleClickAsClick();
  const [isSaved, setIsSaved] = useState(false);
  const save = () => setIsSaved(true);
  return (
    <p>
      Unsaved changes{' '}
      {kind === 'ignored' ? (
        <ConfirmDialogButton theme={isSaved ? 'success' : 'primary'} onClick={save}>
          Save them
        </ConfirmDialogButton>
      ) : (
        (kind === 'disabled' || !isSaved) && (
          <BareButton disabled={isSaved} onClick={save}>
            Save them
          </BareButton>
        )
      )}{' '}
      since this morning
    </p>
  );
}

test.each(['disabled', 'ignored', 'removed'] as const)(
  'a double click selects no text if its first half leaves the button %s',
  async (kind) => {
    render(<Sentence kind={kind} />);
    await userEvent.dblClick(page.getByRole('button'));
    expect(String(getSelection())).toBe('');
    // Text can be selected again.
    await userEvent.dblClick(page.getByText('Unsaved'), { position: { x: 10, y: 10 } });
    expect(String(getSelection())).toMatch(/Unsaved/);
  },
);
