/*
 * Tests the custom field editors in a real browser, inside a whole card pane. Each test renders a
 * card with one field, acts on it by keyboard, pointer or events, and then compares the stored
 * value or what is on the screen. Changes by other members and the reopening of the card are
 * played through the desktop object that renderField returns. Fields that are typed in place and
 * fields with a popover need different helpers for entering text.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderCardPane } from '../../../../test/pages/renderCardPane';
import { FIELD_DRAFTS_USS_KEY } from '../../../model/config/storageKeys';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';
import { getUnsentKeyNameInStorage } from '../../auth/userSessionStorageKeys';

/**
 * Number is renamed, as it would otherwise shadow the global of that name.
 */
const { Number: NUMBER, Text, Email, Rating, Progress, Currency, Duration, Phone, Link } = CustomFieldType;

/**
 * The storage entry from which the pane reads the drafts of the user "ada". Tests fill it through
 * renderField.
 */
const DRAFTS = getUnsentKeyNameInStorage(FIELD_DRAFTS_USS_KEY, 'ada') as string;

/**
 * Looks the element up on every call, so it also works after the card has been reopened. Ratings
 * and progress need the role "slider".
 */
const input = (role = 'textbox') => screen.getByRole<HTMLInputElement>(role, { name: 'Field' });

/** Replaces the text in one step. If it was cleared first, a slow computer would save the empty text. */
async function type(text: string): Promise<void> {
  await userEvent.click(input());
  input().select();
  // Empty text would press no key but Enter, so a single Backspace deletes the selection instead.
  await userEvent.keyboard(`${text || '{Backspace}'}{Enter}`);
}

/** Opens the field's popover and replaces the text of its input. */
async function typeInPopover(text: string): Promise<void> {
  await userEvent.click(screen.getByRole('button', { name: /^Field/ }));
  // The popover takes the focus some time after the click. Keys pressed before that would miss its
  // input, so the error makes waitFor try again until an input is focused.
  const field = await waitFor(() => {
    const focused = document.activeElement;
    if (!(focused instanceof HTMLInputElement)) throw new Error('The popover has not opened');
    return focused;
  });
  // If the text was cleared first, a slow computer would save the empty text.
  field.select();
  // Leaves the popover open unless the text ends with a key such as {Enter} or {Escape}, so
  // callers choose how it closes.
  await userEvent.keyboard(text);
}

/** `draft` is what the computer has kept for the field. */
async function renderField(fieldType: CustomFieldType, value?: unknown, draft?: unknown) {
  // The drafts are encoded twice, because the entry holds a JSON string whose content is JSON
  // again. Their key consists of the card's and the field's id. Without a draft the key drops out
  // and an empty object remains.
  const { sync, desktop, getCard } = await renderCardPane({
    stored: { [DRAFTS]: JSON.stringify(JSON.stringify({ 'card field': draft })) },
    records: {
      customField: [{ id: 'field', boardId: 'spring', type: fieldType, name: 'Field' }],
      customFieldValue:
        value === undefined ? [] : [{ id: 'value', cardId: 'card', customFieldId: 'field', value }],
    },
  });
  // There is at most one value in these tests. A cleared one reads as null, but undefined means
  // that there is no record at all.
  const readValue = () => [...sync.read().customFieldValue.values()][0]?.value;
  const reopen = async () => {
    // The card has to be read before it is taken away, as the same record is handed back
    // afterwards. This unmounts the editors, so what shows up later was kept outside them.
    const card = getCard();
    act(() => desktop.receive({}, { card: ['card'] }));
    act(() => desktop.receive({ card: [card] }));
    await screen.findByRole('textbox', { name: 'Title' });
  };
  return { readValue, desktop, reopen };
}

// Each row has a name, the field's type, the stored value, the edit and the value expected
// afterwards. Where the text can't be saved, the expected value is the stored one.
test.each<[string, CustomFieldType, unknown, () => Promise<unknown>, unknown]>([
  ['12,5 is the same number as 12.5', NUMBER, { number: 3 }, () => type('12,5'), { number: 12.5 }],
  ['no digit is rounded away', NUMBER, undefined, () => type('2.71999'), { number: 2.71999 }],
  ['0 is a number', NUMBER, undefined, () => type('0'), { number: 0 }],
  ['(5) is not 5', NUMBER, { number: 3 }, () => type('(5)'), { number: 3 }],
  ['1e3 is neither 1 nor 13', NUMBER, { number: 3 }, () => type('1e3'), { number: 3 }],
  ['a lone minus keeps the number', NUMBER, { number: 3 }, () => type('-'), { number: 3 }],
  ['a cleared number is empty', NUMBER, { number: 3 }, () => type(''), null],
  ['Escape keeps the typed text', Text, undefined, () => type('ash{Escape}'), { text: 'ash' }],
  [
    'an address is taken without the name before it',
    Email,
    undefined,
    () => type('Ilse Maas <ilse@kiln.example>'),
    { email: 'ilse@kiln.example' },
  ],
  [
    'keys move a rating by one star',
    Rating,
    { rating: 3 },
    async () => {
      // Focuses the slider without a click, because a click would itself set a rating.
      act(() => input('slider').focus());
      await userEvent.keyboard('{ArrowLeft}');
    },
    { rating: 2 },
  ],
  [
    'a click on the first star gives one star',
    Rating,
    { rating: 3 },
    () => userEvent.click(document.querySelector('.Stars > svg') as Element, { force: true }),
    { rating: 1 },
  ],
  [
    'a click before the first star clears the rating',
    Rating,
    { rating: 3 },
    () => userEvent.click(input('slider'), { position: { x: 3, y: 10 } }),
    null,
  ],
  [
    'a progress of 0 is stored as empty',
    Progress,
    { progress: 5 },
    async () => {
      // One step of 5 leads from 5 to 0. The editor reports that 0, and it is expected to be
      // stored as null.
      act(() => input('slider').focus());
      await userEvent.keyboard('{ArrowLeft}');
    },
    null,
  ],
  [
    'closing the popover saves the amount in its currency',
    Currency,
    { amount: 3, currency: 'EUR' },
    () => typeInPopover('1,5{Escape}'),
    { amount: 1.5, currency: 'EUR' },
  ],
  [
    'a typed currency replaces the old one',
    Currency,
    { amount: 3, currency: 'USD' },
    () => typeInPopover('€1.200,50{Enter}'),
    { amount: 1200.5, currency: 'EUR' },
  ],
  [
    '5m are not 5 dollars',
    Currency,
    { amount: 3, currency: 'USD' },
    () => typeInPopover('5m{Escape}'),
    { amount: 3, currency: 'USD' },
  ],
  [
    'the unit survives while the amount is deleted and typed again',
    Duration,
    { amount: 3, unit: 'weeks' },
    () => typeInPopover('{Backspace}2'),
    { amount: 2, unit: 'weeks' },
  ],
  [
    'a typed unit replaces the old one',
    Duration,
    { amount: 3, unit: 'hours' },
    () => typeInPopover('3 days{Enter}'),
    { amount: 3, unit: 'days' },
  ],
  [
    'an address that the check refuses is saved by Enter',
    Link,
    undefined,
    () => typeInPopover('my wiki{Enter}'),
    { displayName: 'my wiki', url: 'my wiki' },
  ],
  [
    'closing the popover saves an address',
    Link,
    undefined,
    () => typeInPopover('wiki.example{Escape}'),
    { displayName: 'wiki.example', url: 'wiki.example' },
  ],
  [
    'a deleted number is empty',
    Phone,
    { phone: '+46701234567' },
    () => typeInPopover('{Backspace}{Enter}'),
    null,
  ],
])('%s', async (_, fieldType, stored, edit, expected) => {
  // The edits are functions because the elements they act on exist only after this call.
  const { readValue } = await renderField(fieldType, stored);
  await edit();
  // Saving can come later than the last key, so the value is read repeatedly.
  await waitFor(() => expect(readValue()).toEqual(expected));
});

// The rows hold a text that must be refused, then one that must be saved. "12-14" consists of
// characters that a number may contain, but as a whole it isn't one.
test.each<[string, CustomFieldType, object, (text: string) => Promise<void>, string, string, object]>([
  ['address', Email, { email: 'a@b.example' }, type, 'bo@', 'bo@b.example', { email: 'bo@b.example' }],
  ['number', NUMBER, { number: 3 }, type, '12-14', '13', { number: 13 }],
  [
    'amount',
    Currency,
    { amount: 3, currency: 'EUR' },
    (text) => typeInPopover(`${text}{Escape}`),
    '12-14',
    '13',
    { amount: 13, currency: 'EUR' },
  ],
  [
    'duration',
    Duration,
    { amount: 3, unit: 'days' },
    (text) => typeInPopover(`${text}{Escape}`),
    '1.5.2',
    '1.5',
    { amount: 1.5, unit: 'days' },
  ],
  [
    'phone number',
    Phone,
    { phone: '+12125550142' },
    (text) => typeInPopover(`${text}{Escape}`),
    '212',
    '2125550143',
    { phone: '+12125550143' },
  ],
  [
    'web address',
    Link,
    { displayName: 'a.example', url: 'a.example' },
    (text) => typeInPopover(`${text}{Escape}`),
    'my wiki',
    'wiki.example',
    { displayName: 'wiki.example', url: 'wiki.example' },
  ],
])(
  'an invalid %s is not saved, but is still there when the card is opened again',
  async (_, fieldType, stored, edit, invalid, valid, expected) => {
    const { readValue, reopen } = await renderField(fieldType, stored);
    await edit(invalid);
    // The message shows that the field has dealt with the text. Reopening the card earlier could
    // come before the draft is kept.
    await screen.findByText('could not be saved');
    await reopen();
    expect(readValue()).toEqual(stored);
    // The reason why the text wasn't saved only appears under the pointer.
    await userEvent.hover(document.querySelector('.FieldFrame') as Element);
    await screen.findByText('The input seems to be invalid');
    // Rows for fields without a popover pass the helper itself, and the others wrap typeInPopover
    // in a function of their own.
    const isInPopover = edit !== type;
    if (isInPopover) await userEvent.click(screen.getByRole('button', { name: /^Field/ }));
    await screen.findByDisplayValue(invalid);
    // The button toggles the popover. If it stayed open, the click at the start of the next edit
    // would close it. Closing it without a change must not lose the draft either.
    if (isInPopover) await userEvent.keyboard('{Escape}');

    await edit(valid);
    await waitFor(() => expect(readValue()).toEqual(expected));
  },
);

// Nothing is selected here by hand, unlike in typeInPopover. The old amount is only replaced if
// the popover selects it on opening.
test.each([
  [Currency, { amount: 12_500, currency: 'USD' }, '2500', { amount: 2500, currency: 'USD' }],
  [Duration, { amount: 3, unit: 'days' }, '2', { amount: 2, unit: 'days' }],
])(
  'in an open %s field with %o, typing %s replaces the old amount',
  async (fieldType, stored, typed, expected) => {
    const { readValue } = await renderField(fieldType, stored);
    await userEvent.click(screen.getByRole('button', { name: /^Field/ }));
    await waitFor(() => expect(document.activeElement).toBeInstanceOf(HTMLInputElement));
    await userEvent.keyboard(`${typed}{Enter}`);
    // Enter has to close the popover as well as save the amount.
    await waitFor(() => expect(screen.queryByRole('dialog', { name: 'Field' })).toBeNull());
    await waitFor(() => expect(readValue()).toEqual(expected));
  },
);

// These drafts lack the value they were typed over, so findDraft can't compare it. It returns them
// only while the field is empty.
test.each([
  [Link, 'my wiki', 'my wiki'],
  [Currency, { amount: '80-90', currency: 'USD' }, '80-90'],
])('an empty %s field shows a draft that was kept without its value', async (fieldType, draft, expected) => {
  await renderField(fieldType, undefined, draft);
  await userEvent.click(screen.getByRole('button', { name: /^Field/ }));
  await screen.findByDisplayValue(expected);
});

test('an invalid amount gives way to the one that another member enters', async () => {
  const { desktop } = await renderField(Currency, { amount: 3, currency: 'EUR' });
  await typeInPopover('12-14{Escape}');
  // The button carries the refused text, which shows that the draft was in place before the other
  // value arrives.
  await screen.findByRole('button', { name: /12-14/ });
  const value = { amount: 13, currency: 'EUR' };
  const record = { id: 'value', cardId: 'card', customFieldId: 'field', value };
  // The draft was kept over an amount of 3. As 13 differs from that, the draft no longer applies.
  act(() => desktop.receive({ customFieldValue: [CustomFieldValueRecord.create(record)] }));
  // The pattern can't match the old draft by accident, since "12-14" doesn't contain "13".
  await screen.findByRole('button', { name: /13/ });
  expect(screen.queryByRole('button', { name: /12-14/ })).toBeNull();
});

test('looking at a phone number that the library cannot read does not erase it', async () => {
  const { readValue, desktop } = await renderField(Phone, { phone: 'extension 12' });
  await userEvent.click(screen.getByRole('button', { name: /extension 12/ }));
  const dialog = within(await screen.findByRole('dialog', { name: 'Field' }));
  // Choosing a country counts as an edit although nothing was typed. The input is empty for such a
  // number, so saving this edit would erase it.
  await userEvent.click(dialog.getByRole('combobox'));
  await userEvent.click(await screen.findByRole('option', { name: 'Sweden' }));
  await dialog.findByRole('combobox', { name: 'Sweden' });
  await userEvent.keyboard('{Escape}');
  await waitFor(() => expect(screen.queryByRole('dialog', { name: 'Field' })).toBeNull());
  // The list of writes is checked too, because writing the same value again wouldn't show in the
  // stored one.
  expect([readValue(), desktop.written]).toEqual([{ phone: 'extension 12' }, []]);
});

test("another member's value does not replace the text that the user is typing, and is shown otherwise", async () => {
  const { readValue, desktop } = await renderField(Text, { text: 'ash' });
  // The rising update time marks each value as newer than the one before it.
  const receive = (text: string, lastUpdateDate: number) => {
    const value = { id: 'value', cardId: 'card', customFieldId: 'field', value: { text }, lastUpdateDate };
    act(() => desktop.receive({ customFieldValue: [CustomFieldValueRecord.create(value)] }));
  };
  // Nobody is typing yet, so this value has to appear in the input.
  receive('wood ash', 5);
  await waitFor(() => expect(input().value).toBe('wood ash'));
  await userEvent.type(input(), ' glaze');
  // Now the input holds unsaved typing, which this value must not replace.
  receive('celadon', 6);
  expect(input().value).toBe('wood ash glaze');
  // Leaving the field saves the typed text over the value that arrived in between.
  await userEvent.keyboard('{Tab}');
  expect(readValue()).toEqual({ text: 'wood ash glaze' });
});

test('closing the pane saves the typed text', async () => {
  const { readValue } = await renderField(Text);
  await userEvent.type(input(), 'ash');
  // The input keeps the focus, so no blur can save the text. It has to be saved in response to
  // this event.
  act(() => void window.dispatchEvent(new Event('pagehide')));
  expect(readValue()).toEqual({ text: 'ash' });
});

// The stored text is a number here and no editor exists for the type. The title shows that the
// rest of the pane is still rendered.
test('a field of an unknown type and a malformed value do not break the pane', async () => {
  await renderField('HOLOGRAM' as CustomFieldType, { text: 5 });
  expect(screen.getByRole('textbox', { name: 'Title' })).toBeVisible();
});

test('after Enter, Tab goes on to the next control instead of back into the input', async () => {
  await renderField(Text);
  await type('ash');
  await userEvent.tab();
  expect(document.activeElement).not.toBe(input());
  // Going back one step has to reach the input, which shows that Tab went on from there and not
  // from the start of the page.
  await userEvent.tab({ shift: true });
  expect(document.activeElement).toBe(input());
});

// The field without a value matters as well: its empty input must not be saved as a new empty
// value.
test.each([undefined, { text: 'ash' }])(
  'visiting a field with the value %o writes nothing',
  async (value) => {
    const { desktop } = await renderField(Text, value);
    await userEvent.click(input());
    await userEvent.tab();
    expect(document.activeElement).not.toBe(input());
    expect(desktop.written).toEqual([]);
  },
);

test.each([
  [NUMBER, { number: 3 }, () => userEvent.click(input())],
  [Currency, { amount: 3, currency: 'EUR' }, () => typeInPopover('1')],
])(
  'cells that are pasted into a %s field together do not become one number',
  async (fieldType, stored, focus) => {
    const { readValue } = await renderField(fieldType, stored);
    await focus();
    const focused = document.activeElement as HTMLInputElement;
    // With everything selected, the pasted text replaces the old one instead of being inserted
    // into it.
    focused.select();
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', '178\n240\n');
    // A browser inserts nothing for an event that a script dispatches, so the text checked below
    // comes from the field's own paste handler.
    focused.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
    // The separator has to stay between the cells. Run together, they would read as 178240.
    await waitFor(() => expect(focused.value).toMatch(/^178; ?240$/));
    await userEvent.keyboard('{Enter}');
    expect(readValue()).toEqual(stored);
  },
);
