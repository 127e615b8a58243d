/*
 * Runs the archive and activity drawers in a browser against a service whose answers the tests
 * define. `openArchive` renders the application, answers archive requests from `ARCHIVE` and opens
 * the drawer. A test then replaces single entries of `routes`, pushes changes with
 * `desktop.receive`, and checks the page, the store or the recorded requests. A route has to be
 * set before the step that sends its request.
 */
import { range } from 'es-toolkit';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { waitForAnimations } from '../../../../../test/pages/renderApplication';
import { chooseMoreOption, refuse, renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';
import { CardStatus } from '../../../../model/enums/CardStatus';
import { CardRecord } from '../../../../model/records/CardRecord';

/**
 * One locator serves both drawers, as its pattern matches either name. It is evaluated anew on
 * each use, so it also works after the drawer has been closed and reopened.
 */
const drawer = page.getByRole('complementary', { name: /Archived|Activity/ });

/** "Old 45" is the newest card, and a card's number is its creation date. */
const ARCHIVE = range(45, 0, -1).map((creationDate) => ({
  id: `old${creationDate}`,
  name: `Old ${creationDate}`,
  sectionId: 'todo',
  status: CardStatus.ARCHIVED,
  creationDate,
  cardChecklist: [{ id: `list${creationDate}`, name: `List ${creationDate}` }],
  checklistItem: [{ id: 'item', checklistId: `list${creationDate}`, name: 'Fire the kiln' }],
  cardAttachment: [{ id: 'file', displayName: 'glaze.pdf', url: 'https://files.example/glaze.pdf' }],
}));

async function openArchive(records = createTeamRecords()) {
  const rendered = await renderWithService(records, 'Plan');
  // The creation date is the cursor, and `before` excludes the card it names. The 45 cards
  // therefore come as 45 to 26, 25 to 6 and 5 to 1, and only the last answer, with 5 found, is
  // marked as the last page.
  rendered.routes[SERVICE_PATHS.archivedCards] = (query) => {
    const found = ARCHIVE.filter(
      ({ name, creationDate }) =>
        creationDate < Number(query.get('before')) && name.includes(query.get('search') ?? ''),
    );
    return { data: found.slice(0, 20), is_last_page: found.length <= 20 };
  };
  await chooseMoreOption('View archived items');
  await expect.element(button('Old 45')).toBeVisible();
  return rendered;
}

/**
 * The name must match exactly, or "Old 4" would also find "Old 45".
 */
async function chooseForCard(name: string, item: string) {
  await drawer.getByRole('button', { name, exact: true }).click({ button: 'right' });
  await button(item).click();
}

// This must be the first test, so that the drawer's code loads only after its menu has closed.
test('Escape in the archive returns the focus to the menu from which it was opened', async () => {
  await openArchive();
  // Waiting for the focus makes sure that Escape is pressed inside the drawer.
  await expect.element(drawer.getByRole('textbox')).toHaveFocus();
  await userEvent.keyboard('{Escape}');
  const opener = page.getByRole('main').getByRole('button', { name: 'More options' }).first();
  await expect.element(opener).toHaveFocus();
});

test('the archive loads page by page while scrolling, and a search starts it again', async () => {
  const { getRequests } = await openArchive();
  expect(getRequests(SERVICE_PATHS.archivedCards)).toHaveLength(1);
  // Each attempt scrolls to the end again, because every loaded page moves the end further down.
  await expect
    .poll(() => {
      drawer.element().querySelector('.ArchiveRows')?.scrollIntoView({ block: 'end' });
      return button('Old 1').query();
    })
    .not.toBeNull();
  // Three requests cover the 45 cards. "Old 45" is gone from the document although it is still in
  // the list, because only rows near the visible part are rendered.
  expect([getRequests(SERVICE_PATHS.archivedCards).length, button('Old 45').query()]).toEqual([3, null]);

  await drawer.getByRole('textbox').fill('nothing');
  await expect.element(drawer.getByText('No archived cards found')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(drawer).not.toBeInTheDocument();
});

test('a card that another member restores leaves the archive, and can no longer be deleted there', async () => {
  const { desktop } = await openArchive();
  // The confirmation is left open on purpose, so that the restored card arrives while its deletion
  // is pending.
  await chooseForCard('Old 45', 'Delete');
  await expect.element(button('Yes')).toBeVisible();
  const card = { id: 'old45', name: 'Old 45', sectionId: 'todo', status: CardStatus.ACTIVE };
  desktop.receive({ card: [CardRecord.create(card)] });
  await expect.element(button('Yes')).not.toBeInTheDocument();
  await expect.element(drawer.getByRole('button', { name: 'Old 45' })).not.toBeInTheDocument();
  await expect.element(drawer.getByRole('button', { name: 'Old 44' })).toBeVisible();
});

test('a card that is archived while the archive is open comes first in it', async () => {
  const { desktop, routes, getRequests } = await openArchive();
  // The previous handler is kept and called by the new one, so paging works as before and "Late"
  // is merely put in front.
  const read = routes[SERVICE_PATHS.archivedCards] as (query: URLSearchParams) => { data: object[] };
  routes[SERVICE_PATHS.archivedCards] = (query) => {
    const found = read(query);
    return { ...found, data: [{ ...ARCHIVE[0], id: 'late', name: 'Late' }, ...found.data] };
  };
  desktop.receive({}, { card: ['late'] });
  await expect.element(button('Late')).toBeVisible();
  // `querySelector` returns the first match in document order, so this checks the position and not
  // just the presence.
  expect(drawer.element().querySelector('.ArchivedCard')?.textContent).toContain('Late');
  // One request opened the archive and one refreshed it.
  expect(getRequests(SERVICE_PATHS.archivedCards)).toHaveLength(2);
});

test('the archive opens on the cards, whatever it showed last', async () => {
  const { routes } = await openArchive();
  routes[SERVICE_PATHS.archivedSections] = () => ({ data: [], is_last_page: true });
  await drawer.getByRole('radio', { name: 'Sections' }).click();
  // An empty list has two messages: this one without a search, and the one below when a search
  // finds nothing.
  await expect.element(drawer.getByText('Nothing archived yet!')).toBeVisible();
  await drawer.getByRole('textbox').fill('nothing');
  await expect.element(drawer.getByText('No archived sections found')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(drawer).not.toBeInTheDocument();
  await chooseMoreOption('View archived items');
  await expect.element(button('Old 45')).toBeVisible();
  // The search for "nothing" must not survive the reopening, or no card would be listed.
  await expect.element(drawer.getByRole('textbox')).toHaveValue('');
});

test('a card is restored from its preview, deleted after confirmation, and stays listed if that fails', async () => {
  const { routes, read, getRequests } = await openArchive();
  routes[SERVICE_PATHS.restoreCard] = () => ({ ...ARCHIVE[0], status: CardStatus.ACTIVE });
  await button('Old 45').click();
  // These texts come from the archive's response, which the preview shows while the card is
  // archived.
  for (const text of ['List 45', 'Fire the kiln', 'glaze.pdf']) {
    await expect.element(page.getByRole('dialog').getByText(text)).toBeVisible();
  }
  await button('Restore').click();
  // The button disappears because the stored card is now active, while the dialog itself stays
  // open as a normal pane.
  await expect.element(button('Restore')).not.toBeInTheDocument();
  expect(read().card.get('old45')?.status).toBe(CardStatus.ACTIVE);
  const dismiss = page.getByRole('dialog').getByRole('button', { name: 'Dismiss' });
  // The second half of a double click on "Restore" does nothing to what has appeared there.
  const secondClick = new MouseEvent('click', { detail: 2, bubbles: true, cancelable: true });
  // The event is dispatched directly because its `detail` of 2 marks it as the second click of a
  // double click. The real click afterwards shows that the button still works.
  dismiss.element().dispatchEvent(secondClick);
  expect(secondClick.defaultPrevented).toBe(true);
  await dismiss.click();
  await expect.element(drawer.getByText('Old 45')).not.toBeInTheDocument();

  await chooseForCard('Old 44', 'Delete');
  await button('Yes').click();
  await expect.element(button('Old 44')).not.toBeInTheDocument();
  expect(getRequests(SERVICE_PATHS.deleteCard)).toEqual([{ cardId: 'old44' }]);

  // From here on restoring fails, so "Old 43" must still be listed after the error message.
  routes[SERVICE_PATHS.restoreCard] = refuse;
  await chooseForCard('Old 43', 'Bring back to board');
  await expect.element(page.getByText('Could not bring back to board')).toBeVisible();
  await expect.element(button('Old 43')).toBeVisible();
});

test('an archived card is only overdue if it wasn’t completed', async () => {
  const { routes } = await renderWithService(createTeamRecords(), 'Plan');
  // Both cards have the same past due date, but only "Old 45", at index 0, is completed. That
  // gives two due dates and a single overdue one.
  const cards = ARCHIVE.slice(0, 2).map((card, index) => ({
    ...card,
    dueDate: '2024-01-31',
    isChecked: index === 0,
  }));
  routes[SERVICE_PATHS.archivedCards] = () => ({ data: cards, is_last_page: true });
  await chooseMoreOption('View archived items');
  await expect.poll(() => drawer.getByLabelText(/^Due date/).elements()).toHaveLength(2);
  expect(drawer.getByLabelText(/overdue/i).elements()).toHaveLength(1);
});

test('cards that were archived with their section show their assignees, and so do their checklist items', async () => {
  const { routes } = await renderWithService(createTeamRecords(), 'Plan');
  const [card] = ARCHIVE;
  const checklistItem = card?.cardChecklist.map(({ id }) => ({
    id: 'item',
    checklistId: id,
    name: 'Fire the kiln',
    owners: ['ada'],
  }));
  // The later properties replace those of the card, so it has another section, an assignee of its
  // own and a checklist item with a different one.
  const data = [{ ...card, sectionId: 'archived', owners: ['bob'], checklistItem }];
  routes[SERVICE_PATHS.archivedCards] = () => ({ data, is_last_page: true });
  await chooseMoreOption('View archived items');
  await expect.element(drawer.getByRole('button', { name: 'Assignees Bob' })).toBeVisible();
  await button('Old 45').click();
  const item = page.getByRole('dialog').getByRole('listitem').filter({ hasText: 'Fire the kiln' });
  await expect.element(item.getByRole('button', { name: 'Assignees Ada' })).toBeVisible();
});

test('without a section no card is restored, but a section is', async () => {
  const { routes, getRequests } = await openArchive({ ...createTeamRecords(), section: [] });
  await chooseForCard('Old 45', 'Bring back to board');
  await expect.element(page.getByText('Add a section in order to be able to restore.')).toBeVisible();
  // The missing section is noticed before anything is sent, so the service sees no request.
  expect(getRequests(SERVICE_PATHS.restoreCard)).toEqual([]);

  const data = [{ id: 'todo', name: 'To do', cardCount: 45, creationDate: 1 }];
  routes[SERVICE_PATHS.archivedSections] = () => ({ data, is_last_page: true });
  await drawer.getByRole('radio', { name: 'Sections' }).click();
  // The badge follows the name without a space, hence "To do45".
  await expect.element(drawer.getByRole('listitem')).toHaveTextContent('To do45');
  drawer.getByRole('button', { name: 'More options' }).element().focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(button('Bring back to board')).toHaveFocus();
  await userEvent.keyboard('{Enter}');
  await expect.element(drawer.getByText('Nothing archived yet!')).toBeVisible();
  // The restored row held the focus. When it is removed, the focus moves to the drawer's search
  // field instead of being lost.
  await expect.element(drawer.getByRole('textbox')).toHaveFocus();
  expect(getRequests(SERVICE_PATHS.restoreSection)).toEqual([{ sectionId: 'todo' }]);
});

test('the activity can be loaded again after an error, and exported', async () => {
  const { routes, getRequests } = await renderWithService(createTeamRecords(), 'Plan');
  const path = `${SERVICE_PATHS.boardUpdates}/plan`;
  // The refusal is in place before the drawer opens, so the very first load fails and the retry is
  // offered.
  routes[path] = refuse;
  await chooseMoreOption('Activity');
  await expect.element(button('Retry')).toBeVisible();
  const creator = { publicUserId: 'bob', name: 'Bob' };
  const update = { id: 'a', creationDate: 1, creator, text: [{ type: 'text', text: 'fired the kiln' }] };
  routes[path] = () => ({ data: [update], is_last_page: true });
  await waitForAnimations();
  await button('Retry').click();
  // If this fails, the message says what the drawer shows instead.
  await expect.element(drawer).toHaveTextContent('fired the kiln');
  await button('Export').click();
  // The click doesn't wait for the request, so the check polls until exactly one has been
  // recorded.
  await expect.poll(() => getRequests(`${path}/export`)).toHaveLength(1);
  await userEvent.keyboard('{Escape}');
  await expect.element(drawer).not.toBeInTheDocument();
});
