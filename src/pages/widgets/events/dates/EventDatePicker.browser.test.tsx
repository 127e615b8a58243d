/*
 * The tests render the picker in a real browser, since they depend on layout, fonts and the focus.
 * `Form` keeps the picker's value in state, so each test acts as a user would and then reads the
 * outcome from the page: the height of the row, the focused day or the text in the time fields.
 */
import '../../../kit/tokens.css';
import '../../../kit/base.css';
import { cleanup, render, screen } from '@testing-library/react';
import { type ComponentProps, useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { createPageWrapper } from '../../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../../test/pages/FakeDesktop';
import { EventDatePicker } from './EventDatePicker';

afterEach(cleanup);

/** The year is only shown with dates of other years. */
const atMarch = (day: number, hours: number) => new Date(new Date().getFullYear(), 2, day, hours).getTime();

/**
 * The defaults span March 10, 22:00 to March 12, 23:00, so both dates and both times are shown,
 * which leaves the least room for the rule.
 */
function Form({ startDateTime = atMarch(10, 22), endDateTime = atMarch(12, 23) }) {
  const [value, setValue] = useState<ComponentProps<typeof EventDatePicker>['value']>({
    startDateTime,
    endDateTime,
    isAllDay: false,
    recurrence: null,
  });
  return (
    <>
      {/* The width that the event's dialog has for it. */}
      <div style={{ inlineSize: 474 }}>
        <EventDatePicker value={value} recurrenceLoading={false} onChange={setValue} />
      </div>
      <button type="button" onClick={() => setValue({ ...value, isAllDay: !value.isAllDay })}>
        All day
      </button>
    </>
  );
}

test('beside two days, the words of the rule have room, and a long rule or "All day" changes no line', async () => {
  const { container } = render(<Form />, { wrapper: await createPageWrapper(new FakeDesktop()) });
  // Widths measured with a fallback font would differ from those of the final one.
  await document.fonts.ready;
  const getHeight = () => container.querySelector('.EventDatePicker')?.getBoundingClientRect().height;
  const words = screen.getByText('Does not repeat');
  // Text that is cut off has a `scrollWidth` greater than its `clientWidth`.
  expect(words.scrollWidth).toBe(words.clientWidth);
  const height = getHeight();
  await userEvent.click(words);
  await userEvent.click(await screen.findByRole('button', { name: /^Repeat on the Second/ }));
  // `findByRole` waits until exactly one button matches, here the one that shows the chosen rule,
  // so the height is read after the change.
  await screen.findByRole('button', { name: /^Repeat on the Second/ });
  expect(getHeight()).toBe(height);
  await userEvent.click(screen.getByRole('button', { name: 'All day' }));
  expect(screen.queryByRole('textbox')).toBeNull();
  expect(getHeight()).toBe(height);
});

test('the calendar opens with the focus on the chosen day, so that the arrow keys go on from there', async () => {
  render(<Form />, { wrapper: await createPageWrapper(new FakeDesktop()) });
  const getDay = () => screen.getByRole('button', { name: /^From: / });
  getDay().focus();
  await userEvent.keyboard('{Enter}');
  // The focus may move some time after the key press, hence the polling.
  await expect.poll(() => document.activeElement?.textContent).toBe('10');
  await userEvent.keyboard('{ArrowRight}{Enter}');
  await expect.poll(() => getDay().textContent).toContain('Mar 11');
});

// Without "am" or "pm", the end is the next such time after the start: "1" is 1:00 PM for an event
// from 11:00 AM, but 1:00 AM for one from 9:00 PM.
test.each([
  [11, '1', '11:00 AM – 1:00 PM'],
  [9, '530', '9:00 AM – 5:30 PM'],
  [19, '9', '7:00 PM – 9:00 PM'],
  [19, '12', '7:00 PM – 12:00 AM'],
  [21, '12am', '9:00 PM – 12:00 AM'],
  [21, '1', '9:00 PM – 1:00 AM'],
  [9, '11', '9:00 AM – 11:00 AM'],
  // Here the user has said which half of the day is meant, so the event moves.
  [11, '1am', '12:30 AM – 1:00 AM'],
])('an event from %i:00 whose end is typed as "%s" lasts from %s', async (hours, typed, expected) => {
  // The half hour matters in the last row: an end at 1:00 AM lies before 11:00 AM, so the start is
  // pulled to 12:30 AM to keep the length.
  const startDateTime = atMarch(10, hours);
  const times = { startDateTime, endDateTime: startDateTime + 30 * 60_000 };
  render(<Form {...times} />, { wrapper: await createPageWrapper(new FakeDesktop()) });
  await userEvent.click(screen.getByRole('combobox', { name: 'To' }));
  await userEvent.keyboard(`${typed}{Enter}`);
  // The fields come in document order, the start before the end.
  const fields = screen.getAllByRole<HTMLInputElement>('combobox');
  expect(fields.map(({ value }) => value).join(' – ')).toBe(expected);
});
