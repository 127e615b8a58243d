/*
 * Drives the date picker of a card in a real browser, from clicks on days to reminders and repeat
 * rules. `renderPicker` mounts it in a host that holds the dates as state and mirrors them into
 * `card`, where a test reads the outcome of its clicks. Setting a new rule asks the service for
 * the first occurrence, and `mockService` answers in its place through `fetch`. The clock starts
 * at 10:20 on 10 March 2027, and several results depend on which hours have passed by then.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { lightFormat } from 'date-fns';
import { useState } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { createCardRecords } from '../../../../test/pages/createCardRecords';
import { createRecurrence } from '../../../../test/pages/createRecurrence';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import type { CardDateValue } from '../../../model/cards/cardDueDate';
import { ShowCardCheckboxMode } from '../../../model/enums/ShowCardCheckboxMode';
import type { CardDates } from '../../data/cards/useSyncUpdateCardDates';
import '../../kit/tokens.css';
import '../../kit/base.css';
import { CardDueDate, type CardDueDateProps } from './CardDueDate';
import { NO_CARD_DATES } from './cardDatesChanges';

/** A Wednesday. */
const NOW = new Date(2027, 2, 10, 10, 20).getTime();
const day = (date: number) => ({ date: new Date(2027, 2, date).getTime(), hasTime: false });
const at = (date: number, hours: number) => ({
  date: new Date(2027, 2, date, hours).getTime(),
  hasTime: true,
});
/**
 * Gives "15" for a day, "17 11:00" for a day with a time and "-" for no date, so that a range fits
 * in one short string.
 */
const format = (value: CardDateValue | null) =>
  value ? lightFormat(value.date, value.hasTime ? 'd HH:mm' : 'd') : '-';

document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

// Timers stay real because the browser assertions wait and retry, and the faked date moves on with
// them.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
// The picker is unmounted while the clock is still faked. Restoring the mocks afterwards gives
// back `fetch` and `console.error`.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Keeps the picker's result in `card`, as a host does in the store. */
function Host({ card, ...props }: Partial<CardDueDateProps> & { card: { dates: CardDates } }) {
  const [dates, setDates] = useState(card.dates);
  // Written during each render, so `card.dates` is the object that the picker was last given. That
  // also lets a test check by identity that nothing was changed.
  card.dates = dates;
  return (
    <CardDueDate
      {...dates}
      showDuration
      now={NOW}
      boardId="studio"
      defaultSectionId="todo"
      onChange={setDates}
      {...props}
    />
  );
}

async function renderPicker(
  initial: Partial<CardDates>,
  props?: Partial<CardDueDateProps>,
  checkboxes?: ShowCardCheckboxMode,
) {
  const { wrapper } = await createStoreWrapper(createCardRecords({}, checkboxes));
  const card = { dates: { ...NO_CARD_DATES, ...initial } };
  render(<Host {...props} card={card} />, { wrapper });
  // Both getters read `card` when they are called. Destructuring the dates here would freeze them
  // at their first values.
  const getRange = () => `${format(card.dates.startDate)} to ${format(card.dates.dueDate)}`;
  const getReminders = () => card.dates.userReminders?.map(({ type, value }) => `${type}:${value}`);
  return { card, getRange, getReminders };
}

/**
 * The month in `data-day` counts from zero like that of `Date`, so "2027-2-15" is 15 March.
 */
const pickDay = (date: number) =>
  userEvent.click(document.querySelector(`[data-day="2027-2-${date}"]`) as Element);

/** Responds to each request for the first occurrence with the result of `respond`. */
function mockService(respond: (body: { dueDate: string }) => Response | Promise<Response>) {
  // The async wrapper turns whatever `respond` returns or throws into a promise, as `fetch` does.
  return vi
    .spyOn(window, 'fetch')
    .mockImplementation(async (_, init) => respond(JSON.parse(String(init?.body))));
}

test('keeps the day that was picked last, and moves the other date if it would be on the wrong side', async () => {
  const { getRange } = await renderPicker({});
  expect(document.querySelector('.DateTimePicker2 button[aria-pressed="true"]')).toBeNull();
  await pickDay(15);
  expect(getRange()).toBe('- to 15');
  await button('Start date').click();
  // A start on the 18th would lie after the due date on the 15th, so the due date moves along.
  await pickDay(18);
  expect(getRange()).toBe('18 to 18');
  // Nothing was clicked in between: after a start date has been picked, the next day goes to the
  // due date.
  await pickDay(20);
  expect(getRange()).toBe('18 to 20');
  await button('Start date: Thu, Mar 18').click();
  await pickDay(16);
  expect(getRange()).toBe('16 to 20');
  // This click sets the due date again. The 12th is before the start on the 16th, so this time the
  // start moves.
  await pickDay(12);
  expect(getRange()).toBe('12 to 12');
  await button('Remove: Start date').click();
  expect(getRange()).toBe('- to 12');
});

test('a later start date of a card without a due date is never taken for its due date', async () => {
  const { getRange } = await renderPicker({}, { shouldSelectStartDate: true });
  await pickDay(18);
  // The due date is filled in as well, but the 18th must also be kept as the start.
  expect(getRange()).toBe('18 to 18');
});

test('a card with only a start date gets the clicked day as its due date', async () => {
  const { getRange } = await renderPicker({ startDate: day(12) });
  await pickDay(20);
  expect(getRange()).toBe('12 to 20');
});

test('a reminder makes an undated card due today, and setting or removing the time clears the reminders', async () => {
  const { getRange, getReminders } = await renderPicker({});
  await button('Add a reminder').click();
  await button('On due date at 9AM').click();
  // The due date becomes the 10th, the day of `NOW`, because a reminder needs a date to count
  // from.
  expect([getRange(), getReminders()]).toEqual(['- to 10', ['preset:sameDayInMorning']]);

  await page.getByRole('combobox', { name: 'Due time' }).click();
  await page.getByRole('option', { name: '11:00 AM' }).click();
  // The reminders are now an empty list, not null as on an untouched card.
  expect([getRange(), getReminders()]).toEqual(['- to 10 11:00', []]);

  await button('Add a reminder').click();
  // One hour before 11:00 is 10:00, which has passed at 10:20. The due time itself is still ahead,
  // so that reminder can be chosen.
  await expect.element(button('1 hour before due date')).toBeDisabled();
  await button('At due time').click();
  await button('Remove: Due time').click();
  expect([getRange(), getReminders()]).toEqual(['- to 10', []]);
});

test('the time can be chosen with the keyboard', async () => {
  const { getRange } = await renderPicker({ dueDate: day(12) });
  screen.getByRole('combobox', { name: 'Due time' }).focus();
  await userEvent.keyboard('{Enter}{ArrowDown}{ArrowDown}{Enter}');
  expect(getRange()).toBe('- to 12 09:15');
  // No click comes before this, so the field must keep the focus after Enter. The unfinished "5 p"
  // has to stay as typed until the "m" makes it a time.
  await userEvent.keyboard('5 p');
  await expect.element(page.getByRole('combobox', { name: 'Due time' })).toHaveTextContent('5 p');
  await userEvent.keyboard('m{Enter}');
  expect(getRange()).toBe('- to 12 17:00');
});

test('a custom reminder needs a positive whole number, and counts whole days from the start date', async () => {
  const { getReminders } = await renderPicker({ startDate: day(18), dueDate: at(20, 12) });
  await button('Add a reminder').click();
  await button('Custom').click();
  await button('hours before due date').click();
  await button('When it starts').click();
  // Enter is pressed for each amount too, as it must not get round the disabled button.
  for (const amount of ['', '0', '1.5', '-2']) {
    await page.getByRole('textbox').fill(amount);
    await userEvent.keyboard('{Enter}');
    await expect.element(button('Save')).toBeDisabled();
  }
  await page.getByRole('textbox').fill('3');
  await userEvent.keyboard('{Enter}');
  // The unit was hours while the reminder counted from the due date. From the start date, which
  // has no time, it is days.
  expect(getReminders()).toEqual(['customRelativeFromStartDate:3_days']);
  // The menu has closed, and the focus lands on the new reminder so that keyboard users don't lose
  // their place.
  await expect.element(button('3 days before start date')).toHaveFocus();
});

test('a card has at most six reminders, and no preset twice', async () => {
  // With these five, there is room for exactly one more.
  const userReminders = [
    'onTime',
    'fiveMinutesBefore',
    'tenMinutesBefore',
    'oneHourBefore',
    'oneDayBefore',
  ].map((value) => ({ id: value, type: 'preset', value }) as const);
  const { getReminders } = await renderPicker({ dueDate: at(20, 12), userReminders });
  await button('Add a reminder').click();
  const menu = page.getByRole('dialog', { name: 'Reminder' });
  // The pattern is anchored at both ends, so a preset that is already in use would make it fail.
  await expect
    .element(menu)
    .toHaveTextContent(/^15 minutes before due date30 minutes before due dateCustom$/);
  await menu.getByText('30 minutes').click();
  // The sixth reminder takes the button away.
  await expect.element(button('Add a reminder')).not.toBeInTheDocument();
  await button('Remove: At due time').click();
  expect(getReminders()).toHaveLength(5);
  expect(getReminders()).not.toContain('preset:onTime');
});

test('a weekly rule takes its first date from the service and then locks the calendar', async () => {
  // The answer is a week later than the date that is sent, which shows that the card takes its
  // date from the service and not from the editor.
  const fetch = mockService(() =>
    Response.json({ firstOccurrence: new Date(at(17, 11).date).toISOString() }),
  );
  const { card, getRange } = await renderPicker({});
  await button('Recurring').click();
  await page.getByRole('checkbox', { name: 'Weekly' }).click();
  await expect.element(button('We')).toHaveAttribute('aria-pressed', 'true');
  await button('the time is due').click();
  await button(/^New task is created when/).click();
  await button('Tag changed to...').click();
  await button('Kiln').click();
  await button(/^New task will appear under/).click();
  await button('Done').click();
  // The second click comes while the first request may still be under way, and must not send
  // another.
  await button('Set').dblClick();

  await expect.element(button('Repeat weekly on Wednesday at 11:00AM')).toBeVisible();
  expect(fetch).toHaveBeenCalledOnce();
  // No time was entered, so 11:00 today is what the editor proposes at 10:20.
  expect(Date.parse(JSON.parse(String(fetch.mock.calls[0]?.[1]?.body)).dueDate)).toBe(at(10, 11).date);
  expect(card.dates.recurrence).toMatchObject({
    trigger: { type: 'card_tag_added', tagId: ['kiln'] },
    createInSection: 'done',
    fieldsToDuplicate: { tags: false, owners: true },
  });
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  const note = page.getByText('This task repeats');
  await expect.element(note).toBeVisible();
  expect(document.querySelector('[data-day="2027-2-25"]')).toHaveAttribute('aria-disabled', 'true');
  // `force` skips the wait for an enabled element, which would never end on a locked day.
  await userEvent.click(document.querySelector('[data-day="2027-2-25"]') as Element, { force: true });
  expect(getRange()).toBe('- to 17 11:00');
  await button('Remove: Recurring').click();
  await expect.element(note).not.toBeInTheDocument();
  await pickDay(25);
  // Removing the rule unlocks the days but leaves the time, so the 25th keeps 11:00.
  expect(getRange()).toBe('- to 25 11:00');
});

test('a yearly rule keeps an hour that has passed today when the day is chosen afterwards', async () => {
  // The service echoes the date it is sent, so the range shows what the editor asked for.
  mockService(({ dueDate }) => Response.json({ firstOccurrence: dueDate }));
  const { getRange } = await renderPicker({});
  await button('Recurring').click();
  await page.getByRole('checkbox', { name: 'Yearly' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabelText('Due time').click();
  // 7:00 has passed today, at 10:20. The hour must survive until the day is picked below, where it
  // is in the future again.
  await dialog.getByRole('combobox', { name: 'Time' }).fill('7:00 AM');
  await userEvent.keyboard('{Enter}');
  await dialog.getByRole('button', { name: 'March 25, 2027' }).click();
  await button('OK').click();
  await button('Set').click();
  // The date arrives with the response, some time after the click, and is therefore polled.
  await expect.poll(getRange).toBe('- to 25 07:00');
});

test('a daily rule that is given an hour which has passed today begins tomorrow', async () => {
  mockService(({ dueDate }) => Response.json({ firstOccurrence: dueDate }));
  const { getRange } = await renderPicker({});
  await button('Recurring').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabelText('Due time').click();
  await userEvent.keyboard('7am{Enter}');
  await button('Set').click();
  // Without a chosen day, 07:00 on the 10th is over, so the first date that is sent is the 11th.
  await expect.poll(getRange).toBe('- to 11 07:00');
});

test('a rule that an older version left without a date does not lock the calendar', async () => {
  // The card has a rule but no due date. A lock would leave the user no way to give it one.
  const { getRange } = await renderPicker({ recurrence: createRecurrence() });
  await pickDay(25);
  expect(getRange()).toBe('- to 25');
});

// A message from the service is shown as it is, a failed response without one gets a general text,
// and a rejected `fetch` counts as being offline.
test.each([
  ['The series ends too early', () => Response.json({ error: 'The series ends too early' }, { status: 400 })],
  ['An error occurred', () => new Response('', { status: 400 })],
  [
    'You’re offline. Try again when you’re back online',
    () => Promise.reject(new TypeError('Failed to fetch')),
  ],
])('a rule that could not be set shows "%s" and keeps the editor open', async (message, respond) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  mockService(respond);
  const { card } = await renderPicker({ dueDate: day(12) });
  await button('Recurring').click();
  await button('Set').click();
  await expect.element(page.getByText(message)).toBeInTheDocument();
  await expect.element(button('Set')).toBeEnabled();
  // The card still has its old due date and no rule, so a failed attempt leaves no trace.
  expect(card.dates).toEqual({ ...NO_CARD_DATES, dueDate: day(12) });
});

test('cancelling the editor that was opened from the start date leaves the card without a due date', async () => {
  // Cards without checkboxes can't be marked as complete, so that trigger is missing from the menu
  // below and archiving is offered.
  const { getRange } = await renderPicker({}, { shouldSelectStartDate: true }, ShowCardCheckboxMode.Never);
  await button('Recurring').click();
  await button('the time is due').click();
  await button(/^New task is created when/).click();
  await expect.element(button('Task is archived')).toBeVisible();
  await expect.element(button('Task is marked as complete')).not.toBeInTheDocument();
  await button('Task is archived').click();
  await button('Cancel').click();
  // Neither the date that the editor works with nor the chosen trigger may reach the card before
  // "Set".
  expect(getRange()).toBe('- to -');
});

test('"Set" keeps an unedited rule and the due date, which was moved for this occurrence', async () => {
  // If the editor did ask, the answer would move the card from the 12th to the 17th.
  const fetch = mockService(() =>
    Response.json({ firstOccurrence: new Date(at(17, 11).date).toISOString() }),
  );
  // The rule has a time zone of its own, and opening the editor elsewhere must not count as an
  // edit.
  const recurrence = { ...createRecurrence(), timezone: 'Asia/Tokyo' };
  const { card } = await renderPicker({ dueDate: at(12, 11), recurrence });
  const dates = card.dates;
  await button(/^Repeat daily/).click();
  await button('Set').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
  // Compares the object itself: an equal copy would mean that the picker had reported a change.
  expect(card.dates).toBe(dates);
  expect(fetch).not.toHaveBeenCalled();
});
