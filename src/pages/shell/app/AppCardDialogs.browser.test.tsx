import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../test/pages/button';
import { holdModule } from '../../../../test/pages/holdModule';
import { renderKanbanBoard } from '../../../../test/pages/renderKanbanBoard';
import { BoardViewType } from '../../../model/enums/BoardViewType';
import { CardStatus } from '../../../model/enums/CardStatus';
import { SectionStatus } from '../../../model/enums/SectionStatus';
import { assigneePickerModule } from '../../widgets/assignees/AssigneesDialog';

const NOW = new Date(2027, 2, 10, 10);
const COLUMNS = { Todo: 'ab', Done: 'c' };

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW, shouldAdvanceTime: true }));
afterEach(() => void vi.useRealTimers());

async function chooseFromMenu(title: string, item: string) {
  await button(title).click({ button: 'right' });
  const find = () =>
    [...document.querySelectorAll('.DropdownMenu__Item')].find(({ textContent }) => textContent === item);
  await expect.poll(find).toBeDefined();
  await userEvent.click(find() as Element);
}

const dialog = page.getByRole('dialog');

test.each([
  ['board', BoardViewType.Kanban],
  ['calendar', BoardViewType.Calendar],
])(
  'while somebody else moves a card of the %s, the people ticked for it stay, and its title then gets the focus',
  async (_, webPreferredView) => {
    const { receive, getRecord } = await renderKanbanBoard(COLUMNS, {
      board: { webPreferredView },
      cards: { a: { dueDate: '2027-03-10' } },
    });
    await chooseFromMenu('a', 'Assign');
    await page.getByText('bo@example.com').click();
    receive('card', 'a', { sectionId: 'Done', dueDate: '2027-03-15' });
    (button('Save').element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}{Enter}');
    expect(getRecord('card', 'a')).toMatchObject({ owners: ['bo'], sectionId: 'Done' });
    await expect.element(button('a')).toHaveFocus();
    // The second Enter must not open the card.
    await expect.element(dialog).not.toBeInTheDocument();
  },
);

test.each([
  ['the card is archived', 'card', 'a', { status: CardStatus.ARCHIVED }],
  ['its section is archived', 'section', 'Todo', { status: SectionStatus.ARCHIVED }],
  ['the user may no longer edit the board', 'board', 'plan', { boardPermissions: [] }],
] as const)('a dialog closes for good when %s', async (_, kind, id, changes) => {
  const { receive, getRecord } = await renderKanbanBoard(COLUMNS);
  const before = getRecord(kind, id);
  await chooseFromMenu('a', 'Archive');
  await expect.element(dialog).toHaveTextContent('Archive this task?');
  receive(kind, id, changes);
  await expect.element(dialog).not.toBeInTheDocument();
  receive(kind, id, before ?? {});
  await expect.element(button('a')).toBeVisible();
  await expect.element(dialog).not.toBeInTheDocument();
});

test('a dialog closes when a link leads to another view, but not when it opens a pane of the same view', async () => {
  const { openLink } = await renderKanbanBoard(COLUMNS);
  await chooseFromMenu('a', 'Archive');
  const question = page.getByRole('heading', { name: 'Archive this task?' });
  await expect.element(question).toBeVisible();
  openLink({ action: 'boardmembers', boardid: 'plan' });
  await expect.element(page.getByRole('dialog', { name: 'Members' })).toBeInTheDocument();
  await expect.element(question).toBeVisible();
  openLink({ action: 'openmyday' });
  await expect.element(question).not.toBeInTheDocument();
});

test('what is typed while a dialog loads reaches its search field', async () => {
  await renderKanbanBoard(COLUMNS);
  const finishLoading = holdModule(assigneePickerModule);
  await chooseFromMenu('a', 'Assign');
  await userEvent.keyboard('bo');
  finishLoading();
  await expect.element(page.getByRole('dialog').getByRole('textbox')).toHaveValue('bo');
  await userEvent.keyboard('{Escape}{Escape}');
  await expect.element(button('a')).toHaveFocus();
});

test("a click in a dialog leaves the list of a day's cards open, from which it was opened", async () => {
  const names = [...'abcdefghijklmnopqrst'];
  await renderKanbanBoard(
    { Todo: names },
    {
      board: { webPreferredView: BoardViewType.Calendar },
      cards: Object.fromEntries(names.map((name) => [name, { dueDate: '2027-03-10' }])),
    },
  );
  await button(/more$/).click();
  await chooseFromMenu('t', 'Assign');
  await page.getByText('bo@example.com').click();
  await button('Save').click();
  await expect.element(button('t')).toHaveFocus();
});
