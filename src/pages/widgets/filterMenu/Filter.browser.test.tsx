/*
 * Runs the filter menu in a real browser with the kit's styles, so that focus, hovering and
 * outside clicks behave as they do for a user. Each test opens the menu through `openMenu`, finds
 * buttons by their accessible names and reads the outcome from the returned object, which the
 * menu's change handlers write to. "Rooms" and "Places" share one list of values, so they are two
 * views of the same filter.
 */
import '../../kit/tokens.css';
import '../../kit/base.css';
import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import type { DateFilterValue } from '../../data/filters/DateFilterValue';
import { KeyboardShortcutsGlobal } from '../../kit/keys/KeyboardShortcutsGlobal';
import { Filter } from './Filter';

// Unmounts the tree of each test, so that queries by name don't meet the buttons of the test
// before.
afterEach(cleanup);

/**
 * ID, value and text are the same string, so one name both finds a button and checks the stored
 * value.
 */
const toOptions = (...names: string[]) => names.map((name) => ({ id: name, value: name, text: name }));
/**
 * "Shed" exists only here, which lets a test tell the "Places" panel from "Rooms", where "Roof"
 * and "Cellar" are offered too.
 */
const GROUPS = [
  { id: 'house', text: 'House', options: toOptions('Roof', 'Cellar') },
  { id: 'garden', text: 'Garden', options: toOptions('Shed') },
];
const PRESETS = [{ id: 'overdue', value: 'overdue', text: 'Overdue' }] as const;

interface Values {
  places: readonly string[];
  date: DateFilterValue | null;
}

function Menu({ values }: { values: Values }) {
  // Starts from a copy, because `values` is mutated later and the state must not be that same
  // object.
  const [shown, setShown] = useState({ ...values });
  // Writes into the object that the test holds, then sets a fresh copy. Setting `values` itself
  // again would give React the same reference and no new render.
  const change = (next: Partial<Values>) => setShown({ ...Object.assign(values, next) });
  const places = {
    mode: 'multiple',
    value: shown.places,
    onChange: (next: string[]) => change({ places: next }),
  } as const;
  return (
    <Filter.Container>
      <Filter.SimpleList id="rooms" text="Rooms" options={toOptions('Roof', 'Cellar')} {...places} />
      <Filter.GroupList id="places" text="Places" groups={GROUPS} {...places} />
      <Filter.DateRange
        id="date"
        text="Date"
        presets={PRESETS}
        isoWeekStartDay={1}
        value={shown.date}
        onChange={(date) => change({ date })}
      />
    </Filter.Container>
  );
}

/** Opens the menu and returns an object that always holds the current filter values. */
async function openMenu(initial: Partial<Values> = {}): Promise<Values> {
  const values: Values = { places: [], date: null, ...initial };
  render(
    <I18nProvider {...englishLocaleData}>
      <KeyboardShortcutsGlobal shortcuts={[]}>
        <Menu values={values} />
        <p style={{ position: 'fixed', right: 0, bottom: 0 }}>Elsewhere</p>
      </KeyboardShortcutsGlobal>
    </I18nProvider>,
  );
  await click('Filter');
  return values;
}

const click = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }));
/**
 * Answers at once and doesn't throw for a missing button, so `waitFor` can poll it for either
 * outcome.
 */
const isShown = (name: string) => screen.queryByRole('button', { name }) !== null;

test('the keyboard opens a panel and toggles its options, and Escape closes one level at a time', async () => {
  const values = await openMenu({ places: ['Cellar'] });
  // ArrowDown reaches "Rooms", the first entry, and ArrowRight moves the focus into its panel.
  await userEvent.keyboard('{ArrowDown}{ArrowRight}');
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Roof'));
  await userEvent.keyboard('{Enter}');
  // A newly chosen value goes to the end, so the list follows the order of picking and not that of
  // the options.
  expect(values.places).toEqual(['Cellar', 'Roof']);
  // Moves on to "Cellar", which is already chosen, so Enter takes it out.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(values.places).toEqual(['Roof']);
  // `getByRole` fails on more than one match, so this also proves that "Cellar" is no longer
  // pressed.
  expect(screen.getByRole('button', { pressed: true }).textContent).toBe('Roof');

  // The focus steps back along with each level: from the option to its entry, then from the entry
  // to the trigger.
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(isShown('Roof')).toBe(false));
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Rooms'));
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(isShown('Rooms')).toBe(false));
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Filter'));
});

test('hovering an entry opens its panel, and no panel is open after closing and reopening the menu', async () => {
  await openMenu();
  await click('Places');
  await screen.findByRole('button', { name: 'Shed' });
  // The menu holds a single `selectedId`, so opening "Rooms" closes "Places". "Roof" is in both
  // panels, which is why the test first waits for "Shed" to go.
  await userEvent.hover(screen.getByRole('button', { name: 'Rooms' }));
  await waitFor(() => expect(isShown('Shed')).toBe(false));
  expect(isShown('Roof')).toBe(true);

  // Closes the menu while "Rooms" is still selected. The check at the end fails if that selection
  // outlives the closing.
  await userEvent.click(screen.getByText('Elsewhere'));
  await waitFor(() => expect(isShown('Rooms')).toBe(false));
  await click('Filter');
  await expect
    .poll(async () => (await screen.findByRole('button', { name: 'Rooms' })).ariaExpanded)
    .toBe('false');
});

test('"Select all" selects and then deselects its group without affecting other groups', async () => {
  const values = await openMenu({ places: ['Cellar', 'Shed'] });
  await click('Places');
  // There is one such button per group, in the order of `GROUPS`, so the first belongs to "House".
  const [selectAll] = await screen.findAllByRole('button', { name: 'Select all' });
  await userEvent.click(selectAll as HTMLElement);
  // "Cellar" is taken out and added again with its group, so it now comes after "Shed".
  expect(values.places).toEqual(['Shed', 'Roof', 'Cellar']);
  await userEvent.click(selectAll as HTMLElement);
  expect(values.places).toEqual(['Shed']);
});

test('a date range is saved only once both ends are picked, with the earlier day first', async () => {
  const stored = { type: 'range', start: '2026-05-04', end: '2026-05-06', onlyDue: true } as const;
  const values = await openMenu({ date: stored });
  await click('Date');
  await screen.findByText('Mon, May 4');
  await click('Clear: From');
  expect(screen.queryByText('Mon, May 4')).toBeNull();
  await click('Clear: To');
  await click(/May 20, 2026$/);
  // Still the very object passed in: clearing both ends and picking a first day stay inside the
  // panel.
  expect(values.date).toBe(stored);
  // The second day lies before the first, so the ends have to be swapped before they are stored.
  await click(/May 12, 2026$/);
  expect(values.date).toEqual({ type: 'range', start: '2026-05-12', end: '2026-05-20' });

  // A string has to match the whole name, so this isn't the button "Clear: From" or "Clear: To" of
  // a field.
  await click('Clear');
  expect(values.date).toBeNull();
  expect(screen.getByRole('button', { name: 'Clear' }).ariaDisabled).toBe('true');
});

test('the keyboard enters the date panel, and clearing the filter keeps the focus there', async () => {
  const values = await openMenu({ date: { type: 'preset', value: 'overdue' } });
  // ArrowUp enters the menu from its end, where "Date" is the last entry.
  await userEvent.keyboard('{ArrowUp}{ArrowRight}');
  const panel = (await screen.findByRole('button', { name: 'Overdue' })).closest('.DropdownMenu');
  await waitFor(() => expect(panel?.contains(document.activeElement)).toBe(true));
  // Clearing disables this very button while it has the focus. The last check makes sure that the
  // focus doesn't fall out of the panel then.
  screen.getByRole('button', { name: 'Clear' }).focus();
  await userEvent.keyboard('{Enter}');
  expect(values.date).toBeNull();
  expect(panel?.contains(document.activeElement)).toBe(true);
});

test('a second click clears a preset, and the due-only switch without a filter selects today', async () => {
  const values = await openMenu();
  await click('Date');
  await click('Overdue');
  expect(values.date).toEqual({ type: 'preset', value: 'overdue' });
  // A field shows its name only while it is empty. "Overdue" has an end but no visible start, so
  // "From" is there and "To" isn't.
  expect([screen.queryByText('From') !== null, screen.queryByText('To') !== null]).toEqual([true, false]);
  await click('Overdue');
  expect(values.date).toBeNull();

  // The switch is in a menu of its own, which has to be opened first.
  await click(/^More/);
  await userEvent.click(await screen.findByTitle('Filter by due date only'));
  expect(values.date).toEqual({ type: 'preset', value: 'today', onlyDue: true });
});
