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

afterEach(cleanup);

const toOptions = (...names: string[]) => names.map((name) => ({ id: name, value: name, text: name }));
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
  const [shown, setShown] = useState({ ...values });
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

/** Opens the menu, and gives the values as they are at any time. */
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
  await press('Filter');
  return values;
}

const press = async (name: string | RegExp) => userEvent.click(await screen.findByRole('button', { name }));
const isShown = (name: string) => screen.queryByRole('button', { name }) !== null;

test('keys alone open a panel and toggle its choices, and Escape leaves one step at a time', async () => {
  const values = await openMenu({ places: ['Cellar'] });
  await userEvent.keyboard('{ArrowDown}{ArrowRight}');
  await waitFor(() => expect(document.activeElement?.textContent).toBe('Roof'));
  await userEvent.keyboard('{Enter}');
  expect(values.places).toEqual(['Cellar', 'Roof']);
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(values.places).toEqual(['Roof']);
  expect(screen.getByRole('button', { pressed: true }).textContent).toBe('Roof');

  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(isShown('Roof')).toBe(false));
  expect(document.activeElement?.textContent).toBe('Rooms');
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(isShown('Rooms')).toBe(false));
  expect(document.activeElement?.textContent).toBe('Filter');
});

test('resting on an entry moves the panel there; a menu closed from outside opens again without one', async () => {
  await openMenu();
  await press('Places');
  await screen.findByRole('button', { name: 'Shed' });
  await userEvent.hover(screen.getByRole('button', { name: 'Rooms' }));
  await waitFor(() => expect(isShown('Shed')).toBe(false));
  expect(isShown('Roof')).toBe(true);

  await userEvent.click(screen.getByText('Elsewhere'));
  await waitFor(() => expect(isShown('Rooms')).toBe(false));
  await press('Filter');
  expect((await screen.findByRole('button', { name: 'Rooms' })).ariaExpanded).toBe('false');
});

test('"Select all" completes its group, then takes it off, and leaves the others alone', async () => {
  const values = await openMenu({ places: ['Cellar', 'Shed'] });
  await press('Places');
  const [selectAll] = await screen.findAllByRole('button', { name: 'Select all' });
  await userEvent.click(selectAll as HTMLElement);
  expect(values.places).toEqual(['Shed', 'Roof', 'Cellar']);
  await userEvent.click(selectAll as HTMLElement);
  expect(values.places).toEqual(['Shed']);
});

test('a range is stored once it has both ends, the earlier day first', async () => {
  const stored = { type: 'range', start: '2026-05-04', end: '2026-05-06', onlyDue: true } as const;
  const values = await openMenu({ date: stored });
  await press('Date');
  await screen.findByText('Mon, May 4');
  await press('Clear: From');
  expect(screen.queryByText('Mon, May 4')).toBeNull();
  await press('Clear: To');
  await press(/May 20, 2026$/);
  expect(values.date).toBe(stored);
  await press(/May 12, 2026$/);
  expect(values.date).toEqual({ type: 'range', start: '2026-05-12', end: '2026-05-20' });

  await press('Clear');
  expect(values.date).toBeNull();
  expect(screen.getByRole('button', { name: 'Clear' }).ariaDisabled).toBe('true');
});

test('a preset is taken off by a second press, and the switch alone asks for today', async () => {
  const values = await openMenu();
  await press('Date');
  await press('Overdue');
  expect(values.date).toEqual({ type: 'preset', value: 'overdue' });
  expect([screen.queryByText('From') !== null, screen.queryByText('To') !== null]).toEqual([true, false]);
  await press('Overdue');
  expect(values.date).toBeNull();

  await press(/^More/);
  await userEvent.click(await screen.findByTitle('Filter by due date only'));
  expect(values.date).toEqual({ type: 'preset', value: 'today', onlyDue: true });
});
