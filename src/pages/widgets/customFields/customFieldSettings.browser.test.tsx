/*
 * Tests the settings of a board's custom fields and the gallery that creates new ones, from the
 * user's clicks and keys to the records in the local store. A test replaces the mocked fetch to
 * decide how the service answers: echo accepts a request, while other mocks lose or delay it.
 * Changes by other members come in through desktop.receive. Many checks wait, since a change
 * reaches the store only after an answer.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderWithBoard } from '../../../../test/pages/renderCardPane';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { CustomFieldRecord } from '../../../model/records/CustomFieldRecord';
import { CustomFieldValueRecord } from '../../../model/records/CustomFieldValueRecord';
import { useSyncQueryModelById } from '../../data/store/useSyncQueryModelById';
import { CustomFieldsModal } from './creation/CustomFieldsModal';
import { EditCustomFieldsModal } from './settings/EditCustomFieldsModal';

/**
 * Kiln has no options here, so the tests that need some deliver them first.
 */
const FIELDS = [
  { id: 'cone', boardId: 'spring', type: CustomFieldType.Number, name: 'Cone', creationDate: 1 },
  { id: 'kiln', boardId: 'spring', type: CustomFieldType.Dropdown, name: 'Kiln', creationDate: 2 },
];

/**
 * Reads the board from the store instead of taking it as a fixed prop, so the modal gets the
 * changed columns. It renders nothing as long as the board isn't there.
 */
function Settings() {
  const board = useSyncQueryModelById('board', 'spring');
  return board && <EditCustomFieldsModal isVisible board={board} onClose={() => {}} />;
}

/**
 * Holds the visibility itself, so that dismissing the gallery really hides it.
 */
function Gallery() {
  const [isVisible, setIsVisible] = useState(true);
  return <CustomFieldsModal isVisible={isVisible} boardId="spring" onDismiss={() => setIsVisible(false)} />;
}

/**
 * Returns once the row of Kiln is shown, so tests can look up rows without waiting. By default the
 * user may do everything that is tested here.
 */
async function renderSettings(permissions = ['edit_board', 'manage_custom_fields']) {
  const rendered = await renderWithBoard(<Settings />, { permissions, records: { customField: FIELDS } });
  await screen.findByRole('listitem', { name: 'Kiln' });
  // Reads the store anew on each call, which lets waitFor repeat it until the change has arrived.
  const readColumns = () =>
    (rendered.sync.read().board.get('spring') as BoardRecord).tableViewConfig?.columns;
  return { ...rendered, readColumns };
}

/**
 * Finds the row by its name on each call, so the result belongs to what is on the screen at that
 * moment.
 */
const row = (name: string) => within(screen.getByRole('listitem', { name }));

/** Other requests can still come from what an earlier test has opened. */
const isFieldRequest = (url: unknown) => String(url).includes('custom_fields');

/** The service returns what it is sent. */
async function echo(_: unknown, init?: RequestInit) {
  // Sending the body back makes the service seem to accept a record just as it was sent. A request
  // without a text body gets an empty object.
  return new Response(typeof init?.body === 'string' ? init.body : '{}');
}

test('hides a column and moves another with the keyboard, but never in front of the title', async () => {
  const { readColumns } = await renderSettings();
  await userEvent.click(row('Cone').getByRole('switch'));
  // The columns of the two custom fields come last, Cone before Kiln, so Cone is the last but one.
  await waitFor(() =>
    expect(readColumns()?.at(-2)).toEqual({ customFieldId: 'cone', visible: false, width: 80 }),
  );
  row('Assignees').getByRole('button').focus();
  // With Assignees right behind the title, a move up past the title followed by one down would
  // leave it second. It ends up third, so the first key had no effect.
  await userEvent.keyboard('{ArrowUp}{ArrowDown}');
  await waitFor(() =>
    expect(readColumns()?.slice(0, 3)).toMatchObject([
      { name: 'title' },
      { name: 'startDate' },
      { name: 'assignees' },
    ]),
  );
});

test('a new name is stored once the service accepts it, and stays in the field until then; a blank one is dropped', async () => {
  const { fetch, sync } = await renderSettings();
  const rename = async (text: string) => {
    const input = row('Cone').getByRole<HTMLInputElement>('textbox');
    await userEvent.fill(input, text);
    await userEvent.keyboard('{Enter}');
    return input;
  };
  // Forgets the requests made while rendering, so that the check below sees only those that the
  // renaming causes.
  fetch.mockClear();
  const input = await rename('  ');
  await waitFor(() => expect(input.value).toBe('Cone'));
  // The blank name was replaced by the old one without a request to the service.
  expect(fetch.mock.calls.filter(([url]) => isFieldRequest(url))).toEqual([]);

  // The service doesn't accept this request yet, so the error appears while the typed name stays
  // in the field.
  await rename('Heat');
  await screen.findByText(/An error occurred/);
  expect(input.value).toBe('Heat');

  fetch.mockImplementation(echo);
  // Trying again must send the name that was refused, without the user typing it a second time.
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await waitFor(() => expect(sync.read().customField.get('cone')?.name).toBe('Heat'));
});

test("saving a dropdown field's options keeps those that another member has added since", async () => {
  const { fetch, sync, desktop } = await renderSettings();
  fetch.mockImplementation(echo);
  // Delivers Kiln with the given options as if another member had changed it. The name doubles as
  // the id, so Gas in two calls is the same option.
  const receive = (...names: string[]) => {
    const dropdownOptions = names.map((name) => ({ id: name, name, color: '' }));
    const kiln = sync.read().customField.get('kiln');
    const changes = { properties: { dropdownOptions }, lastUpdateDate: Date.now() + 1000 };
    act(() => desktop.receive({ customField: [CustomFieldRecord.create({ ...kiln, ...changes })] }));
  };
  receive('Gas', 'Wood');
  await userEvent.click(row('Kiln').getByRole('button', { name: 'Options' }));
  const gas = within(await screen.findByRole('listitem', { name: 'Gas' }));
  // Electric arrives while the modal is open, and its draft was made from Gas and Wood alone.
  receive('Gas', 'Wood', 'Electric');
  await userEvent.click(gas.getByRole('button', { name: 'Delete' }));
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => {
    const options = sync.read().customField.get('kiln')?.properties?.dropdownOptions as { name: string }[];
    // Gas was deleted by the user and Electric was never in the draft. Storing the draft as it is
    // would leave only Wood.
    expect(options.map(({ name }) => name)).toEqual(['Wood', 'Electric']);
  });
});

test('removing an option that a card uses asks first', async () => {
  const { fetch, sync, desktop } = await renderSettings();
  fetch.mockImplementation(echo);
  const dropdownOptions = ['Gas', 'Wood'].map((name) => ({ id: name, name, color: '' }));
  const changes = { properties: { dropdownOptions }, lastUpdateDate: Date.now() + 1000 };
  const kiln = CustomFieldRecord.create({ ...sync.read().customField.get('kiln'), ...changes });
  // The card refers to the option by its id, which is the same as the name here.
  const value = { id: 'v', cardId: 'bowl', customFieldId: 'kiln', value: { dropdownOption: 'Gas' } };
  act(() =>
    desktop.receive({ customField: [kiln], customFieldValue: [CustomFieldValueRecord.create(value)] }),
  );
  await userEvent.click(row('Kiln').getByRole('button', { name: 'Options' }));
  const gas = within(await screen.findByRole('listitem', { name: 'Gas' }));
  await userEvent.click(gas.getByRole('button', { name: 'Delete' }));
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  await screen.findByText('Are you sure?');
  // While the question is open, the stored options must still be the old ones.
  expect(sync.read().customField.get('kiln')?.properties).toEqual({ dropdownOptions });
  // The question is the last dialog in the document. Searching inside it avoids the Delete buttons
  // of the rows behind it.
  await userEvent.click(within(screen.getAllByRole('dialog').at(-1) as HTMLElement).getByText('Delete'));
  await waitFor(() =>
    expect(sync.read().customField.get('kiln')?.properties).toMatchObject({
      dropdownOptions: [{ name: 'Wood' }],
    }),
  );
});

test('deleting a field asks first, also after its name was changed, and takes its column away', async () => {
  const { fetch } = await renderSettings();
  fetch.mockImplementation(echo);
  // Fills in the name without pressing Enter. The row can still be found as Cone, so the next
  // click meets a field with an unfinished edit.
  await userEvent.fill(row('Cone').getByRole('textbox'), 'Heat');
  await userEvent.click(row('Cone').getByRole('button', { name: 'Delete' }));
  await userEvent.click(await screen.findByRole('button', { name: 'Yes' }));
  await waitFor(() => expect(screen.queryByRole('listitem', { name: 'Cone' })).toBeNull());
});

test('without the permission, the fields are read-only and the columns can still be hidden', async () => {
  // The user may edit the board, which covers its columns, but lacks the permission to manage
  // custom fields.
  const { readColumns } = await renderSettings(['edit_board']);
  expect(row('Kiln').getByRole('textbox')).toBeDisabled();
  expect(row('Kiln').queryByRole('button', { name: /Options|Delete/ })).toBeNull();
  // The button is there without the permission too, but it leads to an explanation.
  await userEvent.click(screen.getByRole('button', { name: 'Add a custom field' }));
  await screen.findByText('Only board admins are able to create custom fields');
  await userEvent.click(row('Kiln').getByRole('switch'));
  // The last column is the one of Kiln.
  await waitFor(() => expect(readColumns()?.at(-1)).toMatchObject({ visible: false }));
});

test('a viewer can neither hide nor move a column, which the service would refuse', async () => {
  // Without any permission even the columns are fixed, unlike in the test above.
  await renderSettings([]);
  expect(row('Assignees').getByRole('switch')).toBeDisabled();
  expect(row('Assignees').getByRole('button')).toBeDisabled();
});

test("the first key after choosing a field's type belongs to its name", async () => {
  await renderWithBoard(<Gallery />);
  // The focus is checked right after the click, with no waiting. If it moved any later, a key
  // pressed at once would miss the name field.
  fireEvent.click(await screen.findByRole('button', { name: 'Number' }));
  expect(document.activeElement).toBe(screen.getByRole('textbox', { name: 'Field name' }));
});

test('Enter in an option of a dropdown field goes to the next one, and adds one behind the last', async () => {
  const { fetch, sync } = await renderWithBoard(<Gallery />);
  fetch.mockImplementation(echo);
  await userEvent.click(await screen.findByRole('button', { name: 'Dropdown' }));
  await userEvent.fill(screen.getByRole('textbox', { name: 'Field name' }), 'Lead');
  await userEvent.keyboard('{Enter}');
  await userEvent.click(await screen.findByRole('button', { name: 'Add option' }));
  // Enter behind Cold and behind Won adds a row each time. The last Enter is pressed in a blank
  // row and adds none, which makes three rows.
  await userEvent.keyboard('Cold{Enter}Won{Enter}{Enter}');
  const options = screen.getAllByRole('textbox', { name: 'Add option' });
  expect(options).toHaveLength(3);
  act(() => options[0]?.focus());
  // From the first row Enter only moves to the second, as there is already a row to go to.
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(options[1]);
  await userEvent.keyboard('{Enter}');
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(sync.read().customField.size).toBe(1));
  const [field] = sync.read().customField.values();
  // The blank third row isn't stored.
  expect(field?.properties).toMatchObject({ dropdownOptions: [{ name: 'Cold' }, { name: 'Won' }] });
});

test('a refused field leaves the gallery open, and a second Enter does not create it twice', async () => {
  const { fetch, sync } = await renderWithBoard(<Gallery />);
  await userEvent.click(await screen.findByRole('button', { name: 'Number' }));
  const name = screen.getByRole<HTMLInputElement>('textbox', { name: 'Field name' });
  await userEvent.fill(name, 'Cone');
  await userEvent.keyboard('{Enter}');
  await screen.findByText('An error occurred');
  // The refused field isn't stored, and its name is still there for another attempt.
  expect([name.value, sync.read().customField.size]).toEqual(['Cone', 0]);

  fetch.mockImplementation(echo);
  // The second Enter follows at once, without waiting for the answer to the first.
  await userEvent.keyboard('{Enter}{Enter}');
  await waitFor(() => expect(sync.read().customField.size).toBe(1));
  const columns = (sync.read().board.get('spring') as BoardRecord).tableViewConfig?.columns;
  // A field that was created twice could also show up as a second column, so the columns are
  // counted too.
  expect(columns?.filter((column) => 'customFieldId' in column)).toHaveLength(1);
});

test('a field is created once if the response to the first attempt was lost', async () => {
  const { fetch, sync } = await renderWithBoard(<Gallery />);
  // Collects the id that each attempt sends for the field.
  const ids: unknown[] = [];
  let isLost = true;
  fetch.mockImplementation(async (url, init) => {
    // The id is noted before the error is thrown, so the lost attempt counts as well.
    if (isFieldRequest(url)) ids.push(JSON.parse(String(init?.body)).id);
    // A TypeError is what fetch rejects with when the network fails, so the user is told about
    // being offline.
    if (isLost) throw new TypeError('Failed to fetch');
    return echo(url, init);
  });
  await userEvent.click(await screen.findByRole('button', { name: 'Number' }));
  const name = screen.getByRole('textbox', { name: 'Field name' });
  await userEvent.fill(name, 'Con');
  await userEvent.keyboard('{Enter}');
  await screen.findByText(/offline/);
  isLost = false;
  // Changes the name from Con to Cone before the second attempt, which shows that the id survives
  // an edit of the draft.
  await userEvent.type(name, 'e{Enter}');
  await waitFor(() => expect(sync.read().customField.size).toBe(1));
  // Both attempts sent the same id. With a new one each time, a service that had stored the first
  // would end up with two fields.
  expect(new Set(ids).size).toBe(1);
});

test('a gallery that was closed during the request is not closed again by the answer', async () => {
  const onDismiss = vi.fn();
  // The gallery stays visible because the mock doesn't hide it, so a second call to onDismiss
  // would be noticed.
  const { fetch, sync } = await renderWithBoard(
    <CustomFieldsModal isVisible boardId="spring" onDismiss={onDismiss} />,
  );
  // Replaced by the resolver once a request is made. The answer is held back until the test calls
  // it.
  let answer = () => {};
  fetch.mockImplementation(async (...request) => {
    await new Promise<void>((resolve) => {
      answer = resolve;
    });
    return echo(...request);
  });
  await userEvent.click(await screen.findByRole('button', { name: 'Number' }));
  await userEvent.fill(screen.getByRole('textbox', { name: 'Field name' }), 'Cone');
  // Enter sends the request and Escape closes the gallery while it is still open, which accounts
  // for the one call.
  await userEvent.keyboard('{Enter}{Escape}');
  expect(onDismiss).toHaveBeenCalledOnce();
  answer();
  // The button is enabled again when the answer has been handled, so a second dismissal would have
  // happened by now.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Add' })).toBeEnabled());
  expect(sync.read().customField.size).toBe(1);
  expect(onDismiss).toHaveBeenCalledOnce();
});
