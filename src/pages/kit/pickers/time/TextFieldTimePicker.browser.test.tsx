import { cleanup, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import '../../base.css';
import '../../tokens.css';
import { TextFieldTimePicker, type TextFieldTimePickerProps } from './TextFieldTimePicker';

afterEach(cleanup);

const at = (hour: number, minute: number) => new Date(2026, 4, 12, hour, minute).getTime();

type FieldProps = Partial<TextFieldTimePickerProps> & { onPick: (timestamp: number) => void };

function Field({ onPick, ...props }: FieldProps) {
  const [timestamp, setTimestamp] = useState(at(14, 0));
  const changeTime = (time: { timestamp: number }) => {
    setTimestamp(time.timestamp);
    onPick(time.timestamp);
  };
  return <TextFieldTimePicker {...props} timestamp={timestamp} onChange={changeTime} />;
}

function show(props: Partial<TextFieldTimePickerProps> = {}) {
  const onPick = vi.fn();
  render(
    <I18nProvider {...englishLocaleData}>
      <Field {...props} onPick={onPick} />
    </I18nProvider>,
  );
  return onPick;
}

const field = () => screen.getByRole<HTMLInputElement>('combobox');
const findOptions = () => screen.findAllByRole('option');
const waitUntilClosed = () => waitFor(() => expect(screen.queryByRole('listbox')).toBeNull());

test('opens scrolled to the selected time, and a click picks another time', async () => {
  const onChange = show();
  await userEvent.click(field());
  const chosen = (await findOptions()).find((option) => option.ariaSelected === 'true');
  expect(chosen?.textContent).toBe('2:00 PM');
  const list = screen.getByRole('listbox').getBoundingClientRect();
  const row = chosen?.getBoundingClientRect();
  expect(row && row.top >= list.top && row.bottom <= list.bottom).toBe(true);

  await userEvent.click(screen.getByRole('option', { name: '2:45 PM' }));
  expect(onChange.mock.calls).toEqual([[at(14, 45)]]);
  expect(field().value).toBe('2:45 PM');
  await waitUntilClosed();
});

test('after a click or Enter, the next typed time replaces the last one', async () => {
  show();
  await userEvent.click(field());
  await userEvent.keyboard('1pm{Enter}2pm{Enter}');
  expect(field().value).toBe('2:00 PM');
  await userEvent.click(field());
  await userEvent.keyboard('4pm{Enter}');
  expect(field().value).toBe('4:00 PM');
});

test('a typed hour without "am" or "pm" is during waking hours', async () => {
  show();
  const typed = ['3', '0300', '630', '9', '12', '3am'];
  const times: string[] = [];
  for (const text of typed) {
    await userEvent.click(field());
    await userEvent.keyboard(`${text}{Enter}`);
    times.push(field().value);
  }
  expect(times).toEqual(['3:00 PM', '3:00 AM', '6:30 PM', '9:00 AM', '12:00 PM', '3:00 AM']);
});

test('a list without room for all its rows ends at the edge of a low window', async () => {
  const { innerWidth, innerHeight } = window;
  await page.viewport(innerWidth, 200);
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  show();
  await userEvent.click(field());
  await findOptions();
  await waitFor(() => {
    const { top, bottom } = screen.getByRole('listbox').getBoundingClientRect();
    expect(top).toBeGreaterThanOrEqual(field().getBoundingClientRect().bottom);
    expect(bottom).toBeLessThanOrEqual(window.innerHeight);
  });
});

test('the arrow keys and Enter pick a time, and Escape only closes the list', async () => {
  const onChange = show();
  const onEscape = vi.fn();
  await userEvent.tab();
  await findOptions();
  window.addEventListener('keydown', onEscape);
  await userEvent.keyboard('{Escape}');
  await waitUntilClosed();
  expect(onEscape).not.toHaveBeenCalled();
  window.removeEventListener('keydown', onEscape);

  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}');
  const active = document.getElementById(field().getAttribute('aria-activedescendant') ?? '');
  expect(active?.textContent).toBe('2:15 PM');
  await userEvent.keyboard('{Enter}');
  expect(onChange.mock.calls).toEqual([[at(14, 15)]]);
});

test.each([
  ['3:10 pm', at(15, 10), '3:10 PM'],
  ['1510', at(15, 10), '3:10 PM'],
  ['730pm', at(19, 30), '7:30 PM'],
  ['9', at(9, 0), '9:00 AM'],
  ['2:00 PM', null, '2:00 PM'],
  ['25:00', null, '2:00 PM'],
  ['later', null, '2:00 PM'],
  ['noon', at(12, 0), '12:00 PM'],
])('typing "%s" sets the timestamp to %s', async (text, timestamp, shown) => {
  const onChange = show({ minTimestamp: at(10, 7) });
  await userEvent.click(field());
  await expect.poll(async () => (await findOptions())[0]?.textContent).toBe('10:15 AM');
  await userEvent.fill(field(), text);
  await userEvent.tab();
  expect(onChange.mock.calls).toEqual(timestamp ? [[timestamp]] : []);
  expect(field().value).toBe(shown);
});

test.each([
  ['picking an option', '{ArrowDown}{Enter}', '{Tab}'],
  ['Escape', '{Escape}', '{Enter}'],
  ['the arrow keys', '{ArrowDown}{ArrowDown}', '{Enter}'],
])('a time typed after %s is applied', async (_, before, after) => {
  const onChange = show();
  await userEvent.click(field());
  await findOptions();
  await userEvent.keyboard(before);
  field().select();
  await userEvent.keyboard(`9:10 pm${after}`);
  expect(onChange).toHaveBeenLastCalledWith(at(21, 10));
});

test('after Tab, the first click selects the time, and the next one places the caret', async () => {
  show();
  await userEvent.tab();
  await findOptions();
  const readSelection = () => field().value.slice(field().selectionStart ?? 0, field().selectionEnd ?? 0);
  await userEvent.click(field());
  await expect.poll(readSelection).toBe('2:00 PM');
  await userEvent.click(field());
  await expect.poll(readSelection).toBe('');
});

test('a click that closes the list does nothing else, except in the dialog of the field', async () => {
  const onClick = vi.fn();
  const renderButton = (name: string) => (
    <button type="button" onClick={() => onClick(name)}>
      {name}
    </button>
  );
  render(
    <I18nProvider {...englishLocaleData}>
      {renderButton('Archive')}
      <div role="dialog" style={{ display: 'flex', marginInlineStart: 300 }}>
        <Field onPick={vi.fn()} />
        {renderButton('Save')}
      </div>
    </I18nProvider>,
  );
  for (const name of ['Archive', 'Save']) {
    await userEvent.click(field());
    await findOptions();
    await userEvent.click(screen.getByRole('button', { name }));
    await waitUntilClosed();
  }
  expect(onClick.mock.calls).toEqual([['Save']]);
});
