/*
 * Renders the rule text for a fixed due date and compares the whole sentence, once for cards with
 * a time and once for cards without. The expected strings pin down the wording, the order of
 * weekdays and where the time appears.
 */
import { render } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import type { CardRecurrence } from '../../../../model/records/CardRecurrence';
import { CardRecurrenceText } from './CardRecurrenceText';

/**
 * The date is 10 March 2027, 9:30 in local time, as month index 2 means March. The interval
 * defaults to 1, and a rule with its own repeatEvery overrides it through the spread.
 */
async function renderText(hasTime: boolean, rule: object): Promise<string | null> {
  const { wrapper } = await createStoreWrapper({});
  const recurrence = { repeatEvery: 1, ...rule } as CardRecurrence;
  const dueDate = { date: new Date(2027, 2, 10, 9, 30).getTime(), hasTime };
  return render(<CardRecurrenceText dueDate={dueDate} recurrence={recurrence} />, { wrapper }).container
    .textContent;
}

// The weekdays are passed as Friday, Monday and expected as Monday, Friday, so the text must not
// depend on their stored order. A day of -1 reads as the last day, and the daily text names no
// time even though the card has one.
test.each([
  ['Repeat every 3 days', { type: 'daily', repeatEvery: 3 }],
  ['Repeat weekly on Monday and Friday at 9:30AM', { type: 'weekly', daysOfWeek: ['fri', 'mon'] }],
  [
    'Repeat on the Last Sunday of each month at 9:30AM',
    { type: 'monthly', repeatBy: { type: 'dayOfWeek', dayOfWeek: 'sun', dayOfWeekIndex: -1 } },
  ],
  [
    'Repeat on the last day of each month at 9:30AM',
    { type: 'monthly', repeatBy: { type: 'dayOfMonth', dayOfMonth: -1 } },
  ],
  [
    'Repeat on the 22nd of every 2 months at 9:30AM',
    { type: 'monthly', repeatEvery: 2, repeatBy: { type: 'dayOfMonth', dayOfMonth: 22 } },
  ],
  ['Repeat every year at Mar 10, 2027 9:30AM', { type: 'yearly' }],
])('%s', async (expected, rule) => {
  expect(await renderText(true, rule)).toBe(expected);
});

test.each([
  ['Repeat daily', { type: 'daily' }],
  ['Repeat weekly on Monday and Friday', { type: 'weekly', daysOfWeek: ['fri', 'mon'] }],
  ['Repeat every year', { type: 'yearly' }],
])('a card without a time: %s', async (expected, rule) => {
  expect(await renderText(false, rule)).toBe(expected);
});
