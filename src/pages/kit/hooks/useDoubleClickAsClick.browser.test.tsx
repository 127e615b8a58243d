/*
 * Performs real double clicks to check that `useDoubleClickAsClick` lets only their first half
 * take effect. Each example component mounts the hook and shows one kind of target: a menu button,
 * a toggle, a button whose label changes, one that becomes unavailable, and a list whose rows move
 * up. Most tests then click once more, to make sure that the hook doesn't swallow a separate
 * click.
 */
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
import { RadioToggleButton } from '../toggles/RadioToggleButton';
import { Switch } from '../toggles/Switch';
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

// The two cases differ in what the second half hits: the button itself, or the backdrop that has
// meanwhile covered it. Either could close the menu again.
test.each([
  ['without a backdrop', false],
  ['with a backdrop', true],
])('a double click opens a menu %s, and a later click closes it', async (_, withBackdrop) => {
  render(
    <I18nProvider {...englishLocaleData}>
      <Example withBackdrop={withBackdrop} />
    </I18nProvider>,
  );
  // The locator is evaluated again at each use, so it must also match while the open menu hides
  // the button from the accessibility tree.
  const button = page.getByRole('button', { name: 'Options', includeHidden: true });
  await userEvent.dblClick(button);
  await expect.element(page.getByText('Print')).toBeVisible();
  expect(button.element().ariaExpanded).toBe('true');
  const clickAgain = async () => {
    // The backdrop covers the button.
    await userEvent.click(button, { force: true });
    return button.element().ariaExpanded;
  };
  // A press at the same place within 400 ms of the first click still counts as its repetition.
  // Polling therefore clicks until one closes the menu, and stops there.
  await expect.poll(clickAgain).toBe('false');
});

type ToggleKind = 'switch' | 'text beside a switch' | 'checkbox' | 'pressed button';

function Toggle({ kind }: { kind: ToggleKind }) {
  useDoubleClickAsClick();
  const [isOn, setIsOn] = useState(false);
  if (kind === 'checkbox') return <RadioToggleButton checked={isOn} onChange={setIsOn} title="Sundays" />;
  if (kind === 'pressed button') {
    return (
      <button type="button" aria-pressed={isOn} onClick={() => setIsOn(!isOn)}>
        Sundays
      </button>
    );
  }
  return (
    <label>
      Sundays <Switch checked={isOn} onChange={setIsOn} />
    </label>
  );
}

test.each<ToggleKind>(['switch', 'text beside a switch', 'checkbox', 'pressed button'])(
  'a double click on a %s changes it once, and a later click changes it back',
  async (kind) => {
    render(<Toggle kind={kind} />);
    const toggle = kind === 'switch' ? page.getByRole('switch') : page.getByText('Sundays');
    // One query covers all kinds, whether they expose their state as pressed or as checked.
    const isOn = () => document.querySelector('[aria-pressed="true"], [aria-checked="true"]') !== null;
    // The label contains the switch as well. A position near its corner hits the text and not the
    // switch.
    await userEvent.dblClick(toggle, kind === 'text beside a switch' ? { position: { x: 5, y: 5 } } : {});
    expect(isOn()).toBe(true);
    await userEvent.click(toggle, kind === 'text beside a switch' ? { position: { x: 5, y: 5 } } : {});
    expect(isOn()).toBe(false);
  },
);

/**
 * This button has no `aria-pressed`, so the hook can't recognise it as a toggle. Only the changed
 * label tells that the second half would do something else.
 */
function SelectAll() {
  useDoubleClickAsClick();
  const [isAll, setIsAll] = useState(false);
  return (
    <button type="button" onClick={() => setIsAll(!isAll)}>
      {isAll ? 'Deselect all' : 'Select all'}
    </button>
  );
}

test('a double click does not also do what the button says after the first half', async () => {
  render(<SelectAll />);
  const button = page.getByRole('button');
  // The first press stores the label with "Select all". At the second press the button says
  // "Deselect all", so that click is ignored.
  await userEvent.dblClick(button);
  await expect.element(button).toHaveTextContent('Deselect all');
  await userEvent.click(button);
  await expect.element(button).toHaveTextContent('Select all');
});

/**
 * After the first click, the button is disabled, keeps its place with another theme, or is gone.
 * The text around it gives the second half a word to select.
 */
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
    // The hook remembers the button from the first press, even if it has been removed, and
    // prevents the selection that the second press would start.
    expect(String(getSelection())).toBe('');
    // Text can be selected again.
    await userEvent.dblClick(page.getByText('Unsaved'), { position: { x: 10, y: 10 } });
    // This double click began outside any button, so no pressed button is remembered and the
    // selection goes ahead.
    expect(String(getSelection())).toMatch(/Unsaved/);
  },
);

function Suggestions() {
  useDoubleClickAsClick();
  const [names, setNames] = useState(['Milk', 'Bread', 'Eggs']);
  return (
    <ul>
      {names.map((name) => (
        <li key={name}>
          <button type="button" onClick={() => setNames(names.filter((other) => other !== name))}>
            {name}
          </button>
        </li>
      ))}
    </ul>
  );
}

// Once "Milk" is gone, "Bread" moves up under the pointer. The second press then lies in another
// `li` than the first and is ignored, which leaves "Bread" and "Eggs".
test('a double click that removes a row does not reach the next one', async () => {
  render(<Suggestions />);
  const getNames = () => [...document.querySelectorAll('li')].map(({ textContent }) => textContent);
  await userEvent.dblClick(page.getByRole('button', { name: 'Milk' }));
  expect(getNames()).toEqual(['Bread', 'Eggs']);
  // A single click starts a new press and stores its own row, so it removes "Bread" as usual.
  await userEvent.click(page.getByRole('button', { name: 'Bread' }));
  expect(getNames()).toEqual(['Eggs']);
});
