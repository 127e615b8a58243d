/*
 * Runs the card pane in a real browser and checks what the user sees, how the records change and
 * what gets written. A test renders the pane through `renderCardPane`, acts through user events,
 * and reads the result from the page, from `getCard` or `sync`, or from `desktop.written`.
 * `desktop.receive` delivers changes as if another member had made them, and `fetch` is a mock
 * that a test replaces when it needs a particular response. Many expectations poll, because
 * dialogs, animations and requests finish later than the action that starts them.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import axe from 'axe-core';
import { Profiler } from 'react';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { waitForAnimations } from '../../../../test/pages/renderApplication';
import { renderCardPane, SERVICE } from '../../../../test/pages/renderCardPane';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { COMMENT_DRAFTS_USS_KEY } from '../../../model/config/storageKeys';
import { ActivityUpdateStatus } from '../../../model/enums/ActivityUpdateStatus';
import { CardStatus } from '../../../model/enums/CardStatus';
import { CustomFieldType } from '../../../model/enums/CustomFieldType';
import { TeamsTagStatus } from '../../../model/enums/TeamsTagStatus';
import { CardRecord } from '../../../model/records/CardRecord';
import { UserDetailsSyncRecord } from '../../../model/records/UserDetailsSyncRecord';
import { toModel } from '../../../model/store/logics/toModel';
import { getUnsentKeyNameInStorage } from '../../auth/userSessionStorageKeys';

/**
 * Waits until the control exists, so that a step can follow one whose result is still being
 * rendered. `findByRole` fails on several matches, so the name must be unique at that moment.
 */
const click = async (name: string | RegExp, role = 'button') =>
  userEvent.click(await screen.findByRole(role, { name }));
/**
 * Doesn't wait, so the field must already be on the page.
 */
const getField = (name: string) => screen.getByRole<HTMLTextAreaElement>('textbox', { name });
/**
 * The pane is itself a dialog: 2 means that a picker is open above it, 1 that the pane is alone,
 * and 0 that it has closed too.
 */
const expectDialogs = (count: number) =>
  waitFor(() => expect(document.querySelectorAll('[role="dialog"]')).toHaveLength(count));

test('a key in the title or the note renders neither the connector nor the content, and writes nothing', async () => {
  // One spy counts both the calls of `mapProps` and the commits of the extra content inside the
  // Profiler, so a single zero covers the two.
  const onRender = vi.fn();
  const { desktop } = await renderCardPane({
    records: {
      cardChecklist: [{ id: 'list', cardId: 'card', name: 'Tiles' }],
      checklistItem: [{ id: 'item', checklistId: 'list', name: 'Cut' }],
    },
    mapProps(props) {
      onRender();
      const extraContent = (
        <Profiler id="content" onRender={onRender}>
          {props.extraContent}
        </Profiler>
      );
      return { ...props, extraContent };
    },
  });
  for (const name of ['Title', 'Note']) {
    await userEvent.click(getField(name));
    // The click may render something, so the counting starts after it and covers just the three
    // keys.
    onRender.mockClear();
    const writeCount = desktop.written.length;
    await userEvent.keyboard('abc');
    expect(getField(name).value).toContain('abc');
    expect([onRender.mock.calls.length, desktop.written.length]).toEqual([0, writeCount]);
  }
});

// No Tab or click ends the edit beforehand, so leaving must itself save the text.
test.each([
  ['closing the pane', () => userEvent.keyboard('{Escape}')],
  ['closing the window', () => act(() => window.dispatchEvent(new Event('pagehide')))],
])('%s in mid-word saves the text', async (_, leave) => {
  const { getCard } = await renderCardPane();
  await userEvent.click(getField('Note'));
  await userEvent.keyboard('thin co');
  await leave();
  await waitFor(() => expect(getCard().note).toBe('thin co'));
});

test('a card in full screen keeps its size while it closes', async () => {
  await renderCardPane();
  await click('Full screen');
  const readWidth = () => document.querySelector('.CardEditPane__frame')?.getBoundingClientRect().width;
  await waitFor(() => expect(readWidth()).toBe(window.innerWidth));
  const { style } = document.documentElement;
  // Registered before the value is set, so that the long duration is removed even if an
  // expectation fails, and doesn't slow down later tests.
  onTestFinished(() => void style.removeProperty('--motion-base'));
  // An animation of a minute keeps the closing pane on the page long enough to be measured.
  style.setProperty('--motion-base', '60s');
  await userEvent.keyboard('{Escape}');
  // The class shows that the pane has begun to leave. Without this wait, the width could be read
  // before the closing starts.
  await waitFor(() => expect(document.querySelector('.BackdropModal--leave')).not.toBeNull());
  expect(readWidth()).toBe(window.innerWidth);
});

test("another member's edits leave the caret and unsaved text alone", async () => {
  const { desktop, getCard } = await renderCardPane({ card: { note: 'ash glaze' } });
  // Starts from the stored card, so that nothing but `fields` differs, as when another member
  // edits one thing.
  const receive = (fields: Partial<CardRecord>) =>
    act(() => desktop.receive({ card: [CardRecord.create({ ...getCard(), ...fields })] }));
  const note = getField('Note');
  await userEvent.click(note);
  // Puts the caret behind "ash". Once "wood " is inserted before it, the same place is index 8
  // instead of 3, so "es" must turn the note into "wood ashes glaze".
  note.setSelectionRange(3, 3);
  receive({ note: 'wood ash glaze', lastUpdateDate: 5 });
  await waitFor(() => expect(note.value).toBe('wood ash glaze'));
  await userEvent.keyboard('es');
  // Arrives while "es" is still being typed, and carries the note as the store holds it. The field
  // must keep its own text, so that the comma lands right behind "ashes".
  receive({ name: 'Glaze tests', lastUpdateDate: 6 });
  await userEvent.keyboard(',{Tab}');
  expect([getCard().name, getCard().note]).toEqual(['Glaze tests', 'wood ashes, glaze']);
});

// A row gives the field's label, the kind of its record, the property that holds the text, the
// property that holds its time, and the stored form of the text. Custom fields wrap the text in an
// object and use `lastUpdateDate` as its time.
describe.each([
  ['Title', 'card', 'name', 'nameUpdateTime', (text: string): unknown => text],
  ['Note', 'card', 'note', 'noteUpdateTime', (text: string): unknown => text],
  ['Checklist name', 'cardChecklist', 'name', 'nameUpdateTime', (text: string): unknown => text],
  ['Checklist item', 'checklistItem', 'name', 'nameUpdateTime', (text: string): unknown => text],
  ['Clay', 'customFieldValue', 'value', 'lastUpdateDate', (text: string): unknown => ({ text })],
  ['Shop', 'customFieldValue', 'value', 'lastUpdateDate', (text: string): unknown => ({ displayName: text })],
] as const)('%s: a text', (label, kind, key, timeKey, toStored) => {
  // Gives the texts under test the value "ash" and the time 3, then appends "es" to one of them
  // and stays in the field. The returned `read` looks the record up again at each call, so it also
  // shows later changes.
  async function type() {
    const value = { cardId: 'card', lastUpdateDate: 3 };
    const records = {
      card: [
        { id: 'card', sectionId: 'todo', name: 'ash', nameUpdateTime: 3, note: 'ash', noteUpdateTime: 3 },
      ],
      cardChecklist: [{ id: 'list', cardId: 'card', name: 'ash', nameUpdateTime: 3 }],
      checklistItem: [{ id: 'item', checklistId: 'list', name: 'ash', nameUpdateTime: 3 }],
      customField: [
        { id: 'clay', boardId: 'spring', type: CustomFieldType.Text, name: 'Clay' },
        { id: 'shop', boardId: 'spring', type: CustomFieldType.Location, name: 'Shop' },
      ],
      customFieldValue: [
        { ...value, id: 'Clay', customFieldId: 'clay', value: { text: 'ash' } },
        { ...value, id: 'Shop', customFieldId: 'shop', value: { displayName: 'ash' } },
      ],
    };
    const { desktop, sync } = await renderCardPane({ records });
    // The custom field values use their labels as IDs, so they are found by label. The other kinds
    // have a single record, which the fallback takes.
    const { id } = (records[kind].find((record) => record.id === label) ?? records[kind][0]) as {
      id: string;
    };
    await userEvent.click(getField(label));
    // End moves the caret behind "ash" wherever the click has put it, so that the result is
    // "ashes".
    await userEvent.keyboard('{End}es');
    return { id, desktop, read: () => sync.read()[kind].get(id) };
  }

  test("that crosses another member's edit is saved as outdated", async () => {
    const { desktop, read } = await type();
    // Their text has the time 7, but the edit began from the text of time 3. It must be saved with
    // that 3, since 7 would make it look as if it had taken their text into account.
    const theirs = { ...read(), [key]: toStored('theirs'), [timeKey]: 7, lastUpdateDate: 7 };
    act(() => desktop.receive({ [kind]: [toModel(kind, theirs)] }));
    await userEvent.keyboard('{Tab}');
    // The service refuses an outdated text and returns it to its writer in a notification.
    expect(read()).toMatchObject({ [key]: toStored('ashes'), [timeKey]: 3 });
  });

  test('is saved although its card leaves the board in mid-word', async () => {
    const { id, desktop } = await type();
    // Covers the records of all the rows above, so that the edited one disappears whichever row is
    // running.
    const deletions = {
      card: ['card'],
      cardChecklist: ['list'],
      checklistItem: ['item'],
      customFieldValue: ['Clay', 'Shop'],
    };
    act(() => desktop.receive({}, deletions));
    // The record has been removed by now, so the last write is what proves that the text was sent.
    await waitFor(() =>
      expect(desktop.written.at(-1)).toMatchObject({ [kind]: [{ id, [key]: toStored('ashes') }] }),
    );
  });
});

test('a click from the edited title into the note keeps the focus there', async () => {
  await renderCardPane();
  // `fill` leaves the focus in the title, so the click below has to end that edit and move the
  // focus in one go.
  await userEvent.fill(getField('Title'), 'Celadon');
  await userEvent.click(getField('Note'));
  expect(document.activeElement).toBe(getField('Note'));
});

test('a card that has just opened keeps its title until Enter starts editing it', async () => {
  await renderCardPane();
  const title = getField('Title');
  // `contains` also holds for the element itself, so the focus may be on the title or on an
  // element around it.
  await waitFor(() => expect(document.activeElement?.contains(title)).toBe(true));
  // A space, letters and both deleting keys would each alter a title that is being edited. Here
  // they must do nothing.
  await userEvent.keyboard(' oops{Backspace}{Delete}');
  expect(title.value).toBe('Glaze');
  // Enter opens the title with the caret at its end and adds no line break, hence "Glaze test".
  await userEvent.keyboard('{Enter} test');
  expect(title.value).toBe('Glaze test');
});

test('Enter ends editing the title, and an empty title is never saved', async () => {
  const { getCard } = await renderCardPane();
  // A title of nothing but a space counts as empty. Enter then brings the former title back in the
  // field and leaves the card as it was.
  await userEvent.fill(getField('Title'), ' ');
  await userEvent.keyboard('{Enter}');
  expect([getField('Title').value, getCard().name]).toEqual(['Glaze', 'Glaze']);
  await userEvent.fill(getField('Title'), 'Celadon');
  await userEvent.keyboard('{Enter}');
  expect(getCard().name).toBe('Celadon');
});

test("another member's markup, links and file addresses do nothing", async () => {
  // Combines markup, a script address and a web address. The last is the one part that may become
  // a link.
  const text = '<img src=x onerror=alert(1)> javascript:alert(1) www.kiln.example/ash';
  await renderCardPane({
    card: { name: text, note: text, tags: ['tag'] },
    records: {
      tag: [{ id: 'tag', boardId: 'spring', name: '<b>x</b>', color: 'url(https://evil.example/pixel)' }],
      cardChecklist: [{ id: 'list', cardId: 'card', name: 'Tiles' }],
      checklistItem: [{ id: 'item', checklistId: 'list', name: text }],
      cardAttachment: [
        {
          id: 'a',
          cardId: 'card',
          displayName: '<i>a\u202egpj.exe',
          type: 'box',
          url: 'javascript:alert(1)',
          embedUrl: `${location.origin}/index.html`,
        },
      ],
    },
  });
  // U+202E makes the characters after it display in reverse, so the raw name would look like it
  // ended in ".jpg". The expected label no longer has that character and shows the real ending.
  await click('<i>agpj.exe');
  await screen.findByRole('dialog', { name: '<i>agpj.exe' });
  // Covers the markup in the texts and the tag's name, and also the attachment's `embedUrl`, which
  // must not be shown in a frame.
  expect(document.body.querySelectorAll('img, b, iframe')).toHaveLength(0);
  expect([...document.querySelectorAll('a')].map((link) => link.getAttribute('href'))).toEqual([
    '/boards/spring',
    'https://www.kiln.example/ash',
    'https://www.kiln.example/ash',
  ]);
  // The tag's color is a `url(...)`, which must not end up as a background image.
  expect(getComputedStyle(screen.getByTitle('<b>x</b>')).backgroundImage).toBe('none');
});

test.each([
  ['a viewer', { permissions: [] }],
  ['an archived card', { card: { status: CardStatus.ARCHIVED } }],
])('%s gets a pane that edits nothing', async (_, options) => {
  const { desktop } = await renderCardPane({
    ...options,
    records: {
      cardChecklist: [{ id: 'list', cardId: 'card', name: 'Tiles' }],
      checklistItem: [{ id: 'item', checklistId: 'list', name: 'Cut' }],
      cardAttachment: [{ id: 'file', cardId: 'card', displayName: 'plan.zip' }],
    },
  });
  // Collects the enabled buttons and the text fields. The whole list is compared in order, so an
  // additional control for editing makes the test fail.
  const controls = [...document.querySelectorAll<HTMLElement>('button:enabled, textarea, [role="textbox"]')];
  expect(controls.map((control) => control.ariaLabel ?? control.textContent)).toEqual([
    ...['Chat & Activity', 'More options', 'Full screen', 'Dismiss'],
    ...['Collapse', 'More options', 'plan.zip'],
  ]);
  // Collapsing a checklist stays possible here. It must hide the item without writing anything.
  await click('Collapse');
  expect([screen.queryByText('Cut'), desktop.written]).toEqual([null, []]);
});

test('a card with unread activity opens with the drawer, and reading it clears the marks', async () => {
  // Keeps the drawer's state from each call of `mapProps`, so that even a first render without the
  // drawer is noticed.
  const hasDrawer: unknown[] = [];
  const { fetch, getCard } = await renderCardPane({
    card: { hasUnreadActivity: true, unreadChatMentionCount: 2 },
    mapProps(props) {
      hasDrawer.push(props.rightPaneOpen);
      return props;
    },
  });
  // Otherwise, the pane would grow in full view.
  expect(hasDrawer).not.toContain(false);
  // "Retry" shows that the feed has failed to load. The marks must stay until the user can really
  // see the feed.
  const retry = await screen.findByRole('button', { name: 'Retry' });
  expect(getCard().hasUnreadActivity).toBe(true);
  // Equal widths mean that the button's content doesn't overflow while the card has two unread
  // mentions.
  const { scrollWidth, clientWidth } = screen.getByRole('button', { name: 'Chat & Activity' });
  expect(scrollWidth).toBe(clientWidth);
  // An empty last page is a successful answer, and that is enough to clear both marks.
  fetch.mockImplementation(async () => Response.json({ data: [], is_last_page: true }));
  await userEvent.click(retry);
  await waitFor(() =>
    expect([getCard().hasUnreadActivity, getCard().unreadChatMentionCount]).toEqual([false, 0]),
  );
});

test('opening the chat leaves its button and "Mark as complete" in their place', async () => {
  await renderCardPane();
  await waitForAnimations();
  const readPositions = () =>
    ['Mark as complete', 'Chat & Activity', 'Dismiss'].map(
      (name) => screen.getByRole('button', { name }).getBoundingClientRect().x,
    );
  // The zeros merely satisfy the types, as `readPositions` returns three numbers.
  const [done = 0, chat = 0, dismiss = 0] = readPositions();
  await click('Chat & Activity');
  // "Dismiss" moves to the right when the drawer opens, which shows that the layout has begun to
  // change. Without this step, the positions below might be compared before anything has moved.
  await expect.poll(() => readPositions()[2]).toBeGreaterThan(dismiss);
  await waitForAnimations();
  // With a precision of 0, the difference must be less than half a pixel.
  expect(readPositions()[0]).toBeCloseTo(done, 0);
  expect(readPositions()[1]).toBeCloseTo(chat, 0);
});

test('a double click on "Mark as complete" completes the card', async () => {
  const { getCard } = await renderCardPane();
  // The second click must not undo the first, so the card has to end up checked.
  await userEvent.dblClick(await screen.findByRole('button', { name: 'Mark as complete' }));
  await screen.findByRole('button', { name: 'Completed' });
  expect(getCard().isChecked).toBe(true);
});

test.each([
  ['clears the mark of the bell', [], false],
  ['leaves the mark of the bell for another card', ['other'], true],
  ['leaves the mark of the bell for a notification that arrives meanwhile', [], true],
])('reading a comment in its card also reads its notification, and %s', async (title, others, expected) => {
  const status = ActivityUpdateStatus.Active;
  // Creates one active mention for the open card and one for each card in `others`. The ID names
  // the card, so the request below shows which mention was read.
  const data = ['card', ...others].map((card) => ({
    ...{ id: `mention on ${card}`, status, isChat: true, creator: {}, text: [], creationDate: 1 },
    actions: [{ type: 'comment', payload: { card } }],
  }));
  const requests: unknown[] = [];
  const { fetch, sync, desktop } = await renderCardPane({
    records: {
      user: [{ id: 'ada', currentUserSpaces: ['studio'], hasUnreadNotifications: true }],
      card: [{ id: 'card', name: 'Glaze', sectionId: 'todo' }],
    },
  });
  fetch.mockImplementation(async (input, init) => {
    const { pathname } = new URL(String(input));
    if (pathname === SERVICE_PATHS.changeUpdatesStatus) {
      requests.push(JSON.parse(String(init?.body)));
      // The title tells the third case from the first, as both have no other cards.
      if (title.endsWith('meanwhile')) {
        // The user record arrives again while the request is being answered, with its mark still
        // set and a new `lastUpdateDate`. The mark then stands for something newer and must stay.
        const user = sync.read().user.get('ada');
        desktop.receive({ user: [UserDetailsSyncRecord.create({ ...user, lastUpdateDate: 2 })] });
      }
    }
    // The notification list gets the mentions, and other paths get an empty last page.
    const isCentre = pathname === SERVICE_PATHS.userUpdates;
    return Response.json({ data: isCentre ? data : [], is_last_page: true });
  });
  await click('Chat & Activity');
  // The card becomes unread after the click that opens the chat, so activity that arrives while
  // the feed is in view must be marked as read too.
  const card = CardRecord.create({ ...sync.read().card.get('card'), hasUnreadActivity: true });
  act(() => desktop.receive({ card: [card] }));
  // A single request is expected, and it must leave out the mention on `other`.
  await expect
    .poll(() => requests)
    .toEqual([{ userUpdateIds: ['mention on card'], status: ActivityUpdateStatus.Interacted }]);
  await expect.poll(() => sync.read().user.get('ada')?.hasUnreadNotifications).toBe(expected);
});

test('a card with an unsent comment opens with the comment in view', async () => {
  const name = getUnsentKeyNameInStorage(COMMENT_DRAFTS_USS_KEY, 'ada') as string;
  const paragraph = {
    type: 'paragraph',
    version: 1,
    children: [{ type: 'text', version: 1, text: 'Too thin' }],
  };
  // The editor's content is a string of its own within the drafts, which are then serialized twice
  // below, because the stored value is a JSON string that itself contains JSON.
  const content = JSON.stringify({ root: { type: 'root', version: 1, children: [paragraph] } });
  const drafts = { card: { content } };
  await renderCardPane({ stored: { [name]: JSON.stringify(JSON.stringify(drafts)) } });
  // Nothing is clicked before this, so finding the text proves that the drawer has opened by
  // itself.
  await screen.findByText('Too thin');
});

test('moves the card to another section, and to another board after a failed attempt', async () => {
  const { desktop, fetch, getCard } = await renderCardPane();
  await click('Section To do');
  await click('Firing');
  expect(getCard().sectionId).toBe('firing');
  // A card moves to another board only after its edits have been synced.
  act(() => {
    desktop.confirmWrites();
    desktop.receive({ card: [getCard().set('dirty', 0)] });
  });

  // Used for both attempts. It first waits until the pane is the only dialog, so that no picker of
  // an earlier step is in the way.
  const moveToShop = async () => {
    await expectDialogs(1);
    await click('Section Firing');
    await click('Move to');
    await screen.findByRole('button', { name: 'Shop' });
    // The card's present board and the board called Locked must not be offered as targets.
    expect(screen.queryByRole('button', { name: /^(Spring|Locked)$/ })).toBeNull();
    await click('Shop');
    await click('Window');
    await click('Confirm');
  };
  // `fetch` has no suitable answer yet, so this attempt ends with the error. The card stays in
  // "Firing", from where the second attempt starts.
  await moveToShop();
  await screen.findByText('An error occurred');
  // The moved card comes back with another ID, which the path at the end of the test must contain.
  fetch.mockImplementation(async () => Response.json([{ id: 'moved', name: 'Glaze', sectionId: 'window' }]));
  await moveToShop();
  await expectDialogs(0);
  // React renders the new path in a transition, which takes longer on a busy machine.
  const expectPath = (path: string) => expect.poll(() => screen.getByTestId('path').textContent).toBe(path);
  await click('Shop');
  await expectPath('/boards/shop');
  await click('Open task');
  await expectPath('/boards/shop/tasks/moved');
});

test('archiving needs the permission and a confirmation, and closes the pane', async () => {
  const { desktop, sync, getCard } = await renderCardPane({ permissions: ['edit_board'] });
  await click('More options');
  // Without `archive_card` the command is still offered, but it leads to an explanation instead of
  // the question.
  await click('Archive');
  await screen.findByText('Only admins can archive tasks');

  // The permission arrives while the pane is open and must take effect without opening the card
  // again.
  const board = sync.read().board.get('spring')?.set('boardPermissions', ['edit_board', 'archive_card']);
  act(() => desktop.receive({ board: board && [board] }));
  await click('More options');
  await click('Archive');
  await click('Yes');
  await expectDialogs(0);
  // The card may have left the store by now, so a missing card counts as archived.
  expect(getCard()?.status ?? CardStatus.ARCHIVED).toBe(CardStatus.ARCHIVED);
});

test('assigns a board member, and a workspace member after adding them to the board', async () => {
  // `gone` matches nobody in the list. It gets no row in the picker, yet it must still be among
  // the owners after saving.
  const { fetch, getCard } = await renderCardPane({ card: { owners: ['cy', 'gone'] } });
  fetch.mockImplementation(async () => Response.json({}));
  await click(/^Assign/);
  const picker = within(await screen.findByRole('dialog', { name: 'Assign' }));
  const getRows = () => picker.getAllByRole('listitem').map((row) => row.querySelector('[dir]')?.textContent);
  // The assigned member comes first. Dee isn't on the board and appears only in the search below.
  expect(getRows()).toEqual(['Cy', 'Ada', 'Bo Chen']);
  // The search ignores case, so "CHE" finds both people named Chen, whether or not they are on the
  // board.
  await userEvent.fill(picker.getByRole('textbox'), 'CHE');
  expect(getRows()).toEqual(['Bo Chen', 'Dee Chen']);
  // Acts on the first row, Bo Chen, who isn't assigned yet, and so ticks the box instead of
  // saving.
  await userEvent.keyboard('{Enter}');
  await picker.findByRole('checkbox', { name: /^Bo Chen/, checked: true });
  await userEvent.click(picker.getByRole('button', { name: 'Add' }));
  await picker.findByRole('checkbox', { name: /^Dee/, checked: true });
  picker.getByRole('textbox').focus();
  // The first person is already assigned, so that Enter saves.
  await userEvent.keyboard('{Enter}');
  // The new owners follow the existing ones in the order in which they were chosen.
  expect(getCard().owners).toEqual(['cy', 'gone', 'bo', 'dee']);
});

test('saving assignees and tags keeps what another member changed while the picker was open', async () => {
  const { desktop, getCard } = await renderCardPane({
    card: { owners: ['ada'], tags: ['ash'] },
    records: { tag: ['ash', 'iron', 'tin'].map((id) => ({ id, boardId: 'spring', name: id })) },
  });
  const receive = (fields: Partial<CardRecord>) =>
    act(() => desktop.receive({ card: [CardRecord.create({ ...getCard(), ...fields })] }));
  await click(/^Assign/);
  await click(/^Cy/, 'checkbox');
  // Arrives between ticking Cy and saving, and replaces Ada with Bo.
  receive({ owners: ['bo'], lastUpdateDate: 5 });
  await click('Save');
  await expectDialogs(1);
  // Saving applies what was changed in the picker, which is the addition of Cy, to the latest
  // owners. Writing the whole selection instead would bring Ada back and lose Bo.
  expect(getCard().owners).toEqual(['cy', 'bo']);

  // Confirms the first save, so that the part about tags starts without a pending write.
  desktop.confirmWrites();
  await click(/^Tags/);
  await click('iron', 'checkbox');
  receive({ tags: ['tin'], lastUpdateDate: 6 });
  await click('Save');
  // "ash" was removed by the other member and must not return. Sorting makes the order of the two
  // remaining tags irrelevant.
  expect(getCard().tags.toSorted()).toEqual(['iron', 'tin']);
});

test('a new tag is selected, and Cancel keeps it on the board but off the card', async () => {
  const { sync, getCard } = await renderCardPane();
  await click('Tags');
  // The spaces around the search text must not become part of the tag's name.
  await userEvent.fill(await screen.findByRole('textbox', { name: 'Search tags' }), ' ash ');
  await click('New tag');
  expect(await screen.findByRole('textbox', { name: 'Tag name' })).toHaveValue('ash');
  await userEvent.click(screen.getByRole('textbox', { name: 'Tag name' }));
  await userEvent.keyboard('{Enter}');
  await screen.findByRole('checkbox', { name: 'ash', checked: true });
  await click('Cancel');
  await expectDialogs(1);
  // Creating a tag takes effect at once, while ticking it waits for "Save". Cancel therefore drops
  // just the tick.
  expect(getCard().tags).toEqual([]);

  await click('Tags');
  await click('ash', 'checkbox');
  await click('Save');
  // The new tag's ID is generated, so it is read from the store, where this is the single tag.
  expect(getCard().tags).toEqual([...sync.read().tag.keys()]);
});

test.each([
  ['Enter', () => userEvent.keyboard('{Enter}')],
  ['"Save"', () => click('Save')],
])('%s creates a tag that was searched in vain, and Enter then puts it on the card', async (_, confirm) => {
  const { sync, getCard } = await renderCardPane();
  await click('Tags');
  await userEvent.fill(await screen.findByRole('textbox', { name: 'Search tags' }), 'ash');
  // As no tag matches, confirming opens the form for a new one, filled in with the search text,
  // instead of saving the card.
  await confirm();
  await waitFor(() => expect(screen.getByRole('textbox', { name: 'Tag name' })).toHaveValue('ash'));
  await userEvent.click(screen.getByRole('checkbox', { name: 'Red' }));
  // This "Save" belongs to the form of the tag. The card is saved by the Enter that follows.
  await click('Save');
  await screen.findByRole('checkbox', { name: 'ash', checked: true });
  // Waits for the focus to return to the search field, where the next Enter has to land.
  await expect.poll(() => document.activeElement?.ariaLabel).toBe('Search tags');
  await userEvent.keyboard('{Enter}');
  await expectDialogs(1);
  expect(getCard().tags).toEqual([...sync.read().tag.keys()]);
});

test('a click beside the tags keeps those that were ticked, and Escape does not', async () => {
  const { getCard } = await renderCardPane({
    records: { tag: [{ id: 'ash', boardId: 'spring', name: 'ash', color: '#0da5f3' }] },
  });
  // Escape comes first and must leave the card without the tag, so the second round starts from
  // the same state. `force` skips the check that the body itself would receive the click, as an
  // open dialog lies above it.
  for (const [leave, expected] of [
    [() => userEvent.keyboard('{Escape}'), []],
    [() => userEvent.click(document.body, { position: { x: 5, y: 5 }, force: true }), ['ash']],
  ] as const) {
    await click('Tags');
    await userEvent.click(await screen.findByRole('checkbox', { name: 'ash' }));
    await leave();
    await expectDialogs(1);
    // A card without a tag list counts as having no tags.
    expect(getCard().tags ?? []).toEqual(expected);
  }
});

test('a tag is only deleted after a confirmation; it leaves the selection, and a failed request says so', async () => {
  const { sync, getCard } = await renderCardPane({
    card: { tags: ['ash'] },
    records: { tag: [{ id: 'ash', boardId: 'spring', name: 'ash', color: '#0da5f3' }] },
  });
  await click(/^Tags/);
  await click('Edit ash');
  await click('Delete');
  const question = await screen.findByRole('dialog', { name: 'Are you sure?' });
  expect(question.textContent).toContain('ash');
  // The question alone changes nothing: the tag stays active until the deletion is confirmed.
  expect(sync.read().tag.get('ash')?.status).toBe(TeamsTagStatus.ACTIVE);
  // Searches within the question, because the tag's form has a "Delete" button too.
  await userEvent.click(within(question).getByRole('button', { name: 'Delete' }));
  // The tag leaves the picker although the request fails. The failure is reported separately, and
  // "Save" still takes the tag off the card.
  await screen.findByText('No tags found. Create a new tag.');
  await screen.findByText(/try again/i);
  await click('Save');
  expect(getCard().tags).toEqual([]);
});

test('the question whether to delete a tag disappears if another member deletes it', async () => {
  const tag = [
    { id: 'ash', boardId: 'spring', name: 'ash', color: '#0da5f3' },
    { id: 'oak', boardId: 'spring', name: 'oak', color: '#0da5f3' },
  ];
  const { desktop } = await renderCardPane({ records: { tag } });
  await click('Tags');
  await click('Edit ash');
  await click('Delete');
  await screen.findByRole('dialog', { name: 'Are you sure?' });
  act(() => desktop.receive({}, { tag: ['ash'] }));
  // The pane, the picker and the question were open. Just the question may close, which leaves
  // two.
  await expectDialogs(2);
  // Opens the form of another tag to make sure that the question doesn't come back for it. The
  // count must still be two afterwards.
  await click('Edit oak');
  await screen.findByRole('button', { name: 'Delete' });
  await expectDialogs(2);
});

test('a full card and its pickers have no accessibility violations', async () => {
  await renderCardPane({
    card: { owners: ['ada', 'bo'], tags: ['ash'], dueDate: '2026-01-02', note: 'thin' },
    records: {
      tag: [{ id: 'ash', boardId: 'spring', name: 'ash', color: '#0da5f3' }],
      cardChecklist: [{ id: 'list', cardId: 'card', name: 'Tiles' }],
      checklistItem: [
        { id: 'item', checklistId: 'list', name: 'Cut', dueDate: '2026-01-02', owners: ['cy'] },
      ],
      cardAttachment: [{ id: 'file', cardId: 'card', displayName: 'plan.zip', url: `${SERVICE}/files/plan` }],
    },
  });
  // Opens the drawer, so that the first check includes the feed.
  await click('Chat & Activity');
  const expectNoViolations = async () => {
    // A dialog that is still fading in can have blended colors, which could distort the contrast
    // that axe measures.
    await waitFor(() => expect(document.querySelector('.BackdropModal--preEnter')).toBeNull());
    await waitForAnimations();
    // Takes the last dialog in the document, so that an open picker is checked instead of the pane
    // behind it.
    const dialog = screen.getAllByRole('dialog').at(-1) as HTMLElement;
    const { violations } = await axe.run(dialog);
    // Reduces a violation to its rule and the HTML of its elements, so that a failure shows where
    // to look.
    expect(violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])).toEqual([]);
  };
  await expectNoViolations();
  // The space at the end of a pattern demands a value after the name. The card therefore needs
  // assignees, tags and a due date.
  for (const opener of [/^Assign /, /^Tags /, /^Section /, /^Due date /]) {
    await click(opener);
    await expectDialogs(2);
    await expectNoViolations();
    // Escape must close the picker and leave the pane open, as the next round clicks in it.
    await userEvent.keyboard('{Escape}');
    await expectDialogs(1);
  }
});
