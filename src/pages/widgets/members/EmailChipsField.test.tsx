/*
 * Pastes text in several address formats into the field and compares the resulting chips with the
 * expected addresses. `Invitations` holds the state, so that the update functions passed to
 * `setValues` build on each other as they do in use.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { EmailChipsField } from './EmailChipsField';

afterEach(cleanup);

function Invitations() {
  const [emails, setEmails] = useState<readonly string[]>([]);
  return <EmailChipsField values={emails} setValues={setEmails} />;
}

const ALL = ['ilse@kiln.example', 'jan@kiln.example', 'ada@kiln.example'];

// In the first case, the comma in `Vos, Jan` belongs to a name and must not split the entry.
test.each([
  ['Ilse Maas <ilse@kiln.example>; Vos, Jan <jan@kiln.example>; ada@kiln.example', ALL],
  ['"Maas, Ilse" <ilse@kiln.example>,jan@kiln.example;ada@kiln.example', ALL],
  ['ilse@kiln.example <ilse@kiln.example>\r\nJan\tjan@kiln.example\r\nAda\tada@kiln.example', ALL],
  ['Ilse Maas', []],
])('pasting %j creates the chips %j', (text, chips) => {
  render(
    <I18nProvider {...englishLocaleData}>
      <Invitations />
    </I18nProvider>,
  );
  fireEvent.paste(screen.getByRole('textbox'), { clipboardData: { getData: () => text } });
  // The query returns an empty array for the case without an address, where `getAllByRole` would
  // throw.
  expect(screen.queryAllByRole('button').map((chip) => chip.textContent)).toEqual(chips);
});
