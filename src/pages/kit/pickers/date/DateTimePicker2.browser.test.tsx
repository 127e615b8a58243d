import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { I18nProvider } from '../../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { UserSettingsRecordDateFormat } from '../../../../model/enums/UserSettingsRecordDateFormat';
import { useDoubleClickAsClick } from '../../hooks/useDoubleClickAsClick';
import { DateTimePicker2, type DateTimePicker2Props } from './DateTimePicker2';
import type { RangeTimestamps } from './dayRange';

const NOW = new Date(2026, 4, 12, 10, 0).getTime();
const SELECTED = new Date(2026, 4, 20, 8, 30).getTime();

beforeEach(() => vi.useFakeTimers({ now: NOW, toFake: ['Date'] }));
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

type PickerProps = Partial<DateTimePicker2Props> & { onPick: (time: string) => void };

function Picker({ onPick, ...props }: PickerProps) {
  const [timestamp, setTimestamp] = useState(SELECTED);
  return (
    <DateTimePicker2
      now={NOW}
      isoWeekStartDay={1}
      timestamp={timestamp}
      onChange={(next) => {
        setTimestamp(next);
        onPick(new Date(next).toString().slice(0, 21));
      }}
      {...props}
    />
  );
}

function RangePicker({ onPick }: PickerProps) {
  useDoubleClickAsClick();
  const [range, setRange] = useState<RangeTimestamps>([null, null]);
  const changeRange = (next: RangeTimestamps) => {
    setRange(next);
    onPick(next.map((end) => (end === null ? '-' : new Date(end).getDate())).join(' '));
  };
  return (
    <DateTimePicker2
      now={NOW}
      isoWeekStartDay={1}
      rangeTimestamps={range}
      onRangeTimestampsChange={changeRange}
    />
  );
}

function show(props: Partial<DateTimePicker2Props> = {}, locale: 'en' | 'he' = 'en', Example = Picker) {
  const onPick = vi.fn();
  render(
    <I18nProvider {...englishLocaleData} locale={locale} dateFormat={UserSettingsRecordDateFormat.DD_MM_YY}>
      <Example {...props} onPick={onPick} />
    </I18nProvider>,
  );
  return onPick;
}

const day = (date: string) => screen.getByRole('button', { name: new RegExp(`, ${date}$`) });
const getTitle = () => screen.getByRole('grid').ariaLabel;
const getFocused = () => document.activeElement?.ariaLabel?.replace(/^\w+, /, '');

test('picking a day keeps the time of day and shows that month', async () => {
  const onChange = show();
  expect(day('May 20, 2026').ariaPressed).toBe('true');
  expect(day('May 12, 2026').ariaCurrent).toBe('date');
  await userEvent.click(day('April 30, 2026'));
  expect(onChange.mock.calls).toEqual([['Thu Apr 30 2026 08:30']]);
  expect(getTitle()).toBe('April 2026');
});

test('a double click on a day picks a range of one day', async () => {
  const onPick = show({}, 'en', RangePicker);
  await userEvent.dblClick(day('May 15, 2026'));
  expect(onPick.mock.lastCall).toEqual(['15 15']);
});

describe('keyboard navigation', () => {
  test.each([
    ['May 1, 2026', '{ArrowLeft}', 'April 30, 2026'],
    ['May 31, 2026', '{ArrowRight}', 'June 1, 2026'],
    ['May 20, 2026', '{ArrowDown}', 'May 27, 2026'],
    ['May 27, 2026', '{ArrowDown}', 'May 27, 2026'],
    ['May 20, 2026', '{ArrowUp}', 'May 13, 2026'],
    ['May 20, 2026', '{Control>}{ArrowUp}{/Control}', 'May 20, 2026'],
  ])('from %s, %s focuses %s', async (start, keys, end) => {
    show();
    day(start).focus();
    await userEvent.keyboard(keys);
    expect(getFocused()).toBe(end);
    expect(getTitle()).toBe(new Date(end).toLocaleDateString('en', { month: 'long', year: 'numeric' }));
  });

  test('the left arrow leads to the next day where the text runs from right to left', async () => {
    show({}, 'he');
    screen.getByRole('button', { pressed: true }).focus();
    await userEvent.keyboard('{ArrowLeft}');
    expect((document.activeElement as HTMLElement).dataset.day).toBe('2026-4-21');
  });

  test.each([
    ['May 13, 2026', 'May 13, 2026'],
    ['May 5, 2026', 'May 12, 2026'],
  ])('with %s selected, Tab focuses %s, and no key focuses a blocked day', async (selected, entry) => {
    show({ blockPastDays: true, timestamp: new Date(selected).getTime() });
    await userEvent.tab();
    await userEvent.tab();
    await userEvent.tab();
    expect(getFocused()).toBe(entry);
    await userEvent.keyboard('{ArrowLeft}{ArrowLeft}');
    expect(getFocused()).toBe('May 12, 2026');
  });
});

describe('typing on a day', () => {
  // The 20th of May 2026 is selected, and today is the 12th.
  test.each<[string, Partial<DateTimePicker2Props>, string | null]>([
    ['5.1.27', {}, 'Tue Jan 05 2027 08:30'],
    ['3', {}, 'Sun May 03 2026 08:30'],
    ['28.12.', {}, 'Sun Dec 28 2025 08:30'], // the nearest one
    ['11.5', { blockPastDays: true }, 'Tue May 11 2027 08:30'],
    ['11.5.26', { blockPastDays: true }, null],
    ['31.2.27', {}, null],
    ['5.1.2', {}, null],
    ['soon', {}, null],
  ])('"%s" and Enter with props %o', async (text, props, picked) => {
    const onPick = show(props);
    day('May 20, 2026').focus();
    await userEvent.keyboard(`${text}{Enter}{Enter}`);
    expect(onPick.mock.calls[0]?.[0] ?? null).toBe(picked);
  });

  test('a pasted date is focused, and a pasted text that is no date keeps Enter from picking a day', async () => {
    const onPick = show();
    day('May 20, 2026').focus();
    const pasteText = (text: string) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData('text/plain', text);
      const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
      fireEvent(document.activeElement as Element, paste);
    };
    pasteText('Sunday');
    await userEvent.keyboard('{Enter}');
    expect(onPick).not.toHaveBeenCalled();
    pasteText('12.01.2027');
    expect(getFocused()).toBe('January 12, 2027');
    await userEvent.keyboard('{Enter}');
    expect(onPick.mock.calls).toEqual([['Tue Jan 12 2027 08:30']]);
  });

  test('where past days are blocked, a number is still a day of the visible month', async () => {
    const onPick = show({ blockPastDays: true });
    day('May 20, 2026').focus();
    await userEvent.keyboard('5.8{Enter}3{Enter}');
    expect(onPick.mock.calls).toEqual([['Wed Aug 05 2026 08:30'], ['Mon Aug 03 2026 08:30']]);
  });

  test('after a refused text, another date can be typed, or an arrow key can choose a day', async () => {
    const onPick = show();
    day('May 20, 2026').focus();
    await userEvent.keyboard('31.2.27{Enter}28.2.27{Enter}x{Enter}{ArrowLeft}{Enter}');
    expect(onPick.mock.calls).toEqual([['Sun Feb 28 2027 08:30'], ['Sat Feb 27 2027 08:30']]);
  });
});

test('successive clicks set the start of a range, set its end and start a new range', async () => {
  const onPick = show({}, 'en', RangePicker);
  await userEvent.click(day('May 20, 2026'));
  await userEvent.hover(day('May 14, 2026'));
  const marked = within(screen.getByRole('grid'))
    .getAllByRole('button')
    .filter((button) => button.classList.contains('DateTimePicker2Day--inRange'));
  expect(marked.map((button) => button.textContent).join(' ')).toBe('14 15 16 17 18 19 20');

  await userEvent.click(day('May 22, 2026'));
  await userEvent.click(day('May 4, 2026'));
  expect(onPick.mock.calls).toEqual([['20 -'], ['20 22'], ['4 -']]);
});

test('the week view starts at the selected day and can switch to the month view', async () => {
  const onMonthViewChanged = vi.fn();
  show({ supportWeeklyView: true, onMonthViewChanged });
  const getDays = () => within(screen.getByRole('grid')).getAllByRole('button').length;
  expect(getDays()).toBe(7);
  expect(day('May 20, 2026')).toBeTruthy();
  await userEvent.click(screen.getByRole('button', { name: 'Forward' }));
  await userEvent.click(screen.getByRole('button', { name: 'Forward' }));
  expect(onMonthViewChanged.mock.calls).toEqual([[2026, 5]]);
  await userEvent.click(screen.getByRole('button', { name: 'Set monthly view' }));
  expect(getTitle()).toBe('June 2026');
  expect(getDays()).toBe(35);
});

describe('a typed date', () => {
  test.each<[string, Partial<DateTimePicker2Props>, string | null, string]>([
    ['3.6.26', {}, 'Wed Jun 03 2026 08:30', '3.6.2026'],
    ['31.2.2026', {}, null, '20.5.2026'],
    ['soon', {}, null, '20.5.2026'],
    ['11.5.2026', { blockPastDays: true }, null, '20.5.2026'],
    ['11.5', { blockPastDays: true }, 'Tue May 11 2027 08:30', '11.5.2027'],
    ['12.5.2026', { blockPastDays: true, canSetTime: true }, 'Tue May 12 2026 08:30', '12.5.2026'],
  ])('typing "%s" with props %o', async (text, props, chosen, shown) => {
    const onChange = show({ hasTextFields: true, ...props });
    const field = screen.getByRole<HTMLInputElement>('textbox', { name: 'Date' });
    await userEvent.fill(field, text);
    await userEvent.tab();
    expect(onChange.mock.calls).toEqual(chosen ? [[chosen]] : []);
    expect(field.value).toBe(shown);
  });

  test('after a click or Enter, the next typed date replaces the last one', async () => {
    const onChange = show({ hasTextFields: true });
    await userEvent.click(screen.getByRole('textbox', { name: 'Date' }));
    // The text is selected after the click has placed the caret.
    await expect.poll(() => getSelection()?.toString()).toBe('20.5.2026');
    await userEvent.keyboard('3.6.26{Enter}4.6{Enter}');
    expect(onChange.mock.calls).toEqual([['Wed Jun 03 2026 08:30'], ['Thu Jun 04 2026 08:30']]);
  });
});
