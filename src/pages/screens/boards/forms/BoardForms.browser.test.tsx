/*
 * Runs the form dialogs of a board in a real browser against a simulated service. A test typically
 * creates records with the permission to manage forms, renders the app at the board Plan, sets the
 * routes it needs and then opens the forms through the menu. Routes are functions that can be
 * replaced midway, which is how a failed request is followed by a successful one. Assertions check
 * both what the user sees and which requests were sent. The tests cover deletion, conflicts,
 * unsaved changes, focus, double clicks, publishing, expiration and loading errors.
 */
import { endOfDay, format } from 'date-fns';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { chooseMoreOption, renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';
import { FormStatus } from '../../../../model/enums/FormStatus';
import { DesktopIpcAction } from '../../../../model/ipc/DesktopIpcAction';
import { createBoardForm } from '../../../data/forms/boardFormChanges';

/**
 * The name also serves as the id, so a test can expect a request with the formId 'Order' for the
 * form of that name.
 */
const createForm = (name: string) => ({
  ...createBoardForm({ boardId: 'plan', targetSectionId: 'todo', nameAlias: 'Title', createId: () => name }),
  name,
});

test('the editor of a form closes with its deletion, although Escape was pressed meanwhile', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes, getRequests } = await renderWithService(records, 'Plan');
  // The promise's executor runs at once and puts the real resolver here, so the placeholder is
  // never the one called below.
  let finishDeletion = () => {};
  const deletion = new Promise<void>((resolve) => {
    finishDeletion = resolve;
  });
  routes[SERVICE_PATHS.boardForms] = () => [createForm('Order'), createForm('Survey')];
  // Returning the pending promise holds back the response until finishDeletion is called.
  routes[SERVICE_PATHS.deleteBoardForm] = () => deletion;
  await chooseMoreOption('Forms');
  await button('Continue').click();
  // The button also contains the form's status, so the pattern matches only the start of its name.
  await page.getByRole('button', { name: /^Order/ }).click();
  await page.getByRole('dialog').getByText('Settings', { exact: true }).click();
  await button('Delete form').click();
  await button('Delete').click();
  // Escape has to arrive while the deletion is running, so the test first waits until the service
  // has received the request.
  await expect.poll(() => getRequests(SERVICE_PATHS.deleteBoardForm)).toEqual([{ formId: 'Order' }]);
  await userEvent.keyboard('{Escape}');
  // Longer than the confirmation takes to disappear.
  await new Promise((resolve) => setTimeout(resolve, 500));
  finishDeletion();
  // The route would still return both forms. That Order is missing while Survey is visible
  // therefore comes from the deletion, not from a changed response.
  await expect.element(page.getByRole('button', { name: /^Survey/ })).toBeVisible();
  await expect.element(button('Save')).not.toBeInTheDocument();
  await expect.element(page.getByRole('button', { name: /^Order/ })).not.toBeInTheDocument();
});

test('a form that another member has deleted can be saved as a new one', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes, getRequests } = await renderWithService(records, 'Plan');
  // The revision marks a form that the service has stored before. The last assertions need it,
  // because a form saved as new must not send one.
  routes[SERVICE_PATHS.boardForms] = () => [{ ...createForm('Order'), revision: 3 }];
  // Status 410 means that the form is gone for good.
  routes[SERVICE_PATHS.saveBoardForm] = () => new Response('{}', { status: 410 });
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await page.getByRole('button', { name: /^Order/ }).click();
  await page.getByPlaceholder('Form name').fill('Order a bowl');
  await button('Save').click();
  await expect.element(page.getByText(/has been deleted/)).toBeVisible();

  // This reads the latest save request and also serves as the route below, where it answers with
  // the form as it was sent, like a service that accepts it.
  const saved = () => getRequests(SERVICE_PATHS.saveBoardForm).at(-1);
  routes[SERVICE_PATHS.saveBoardForm] = saved;
  await button('Save').click();
  await expect.element(button('Publish')).toBeEnabled();
  // stringMatching looks for the text anywhere, so the new id must not even contain 'Order'. The
  // name typed before the failed save must survive.
  expect(saved()).toMatchObject({ id: expect.not.stringMatching('Order'), name: 'Order a bowl' });
  expect(saved()).not.toHaveProperty('revision');
  await expect.element(page.getByText(/has been deleted/)).not.toBeInTheDocument();
});

test('a question whose custom field has been deleted says that visitors no longer see it', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes } = await renderWithService(records, 'Plan');
  const form = createForm('Order');
  const question = {
    id: 'budget',
    field: 'customField',
    customFieldId: 'price',
    alias: 'Budget',
    required: true,
  };
  // No custom field 'price' is set up. The second question inherits that customFieldId from the
  // first, but its field is the due date. The locator has to match a single element, so the test
  // fails if both questions show the warning.
  routes[SERVICE_PATHS.boardForms] = () => [
    { ...form, config: { ...form.config, layout: [question, { ...question, id: 'day', field: 'dueDate' }] } },
  ];
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await page.getByRole('button', { name: /^Order/ }).click();
  await expect.element(page.getByText(/visitors don’t see the question/)).toBeVisible();
});

test('a double click adds one question, whose preset text is replaced by typing, and the close button returns to the list', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes } = await renderWithService(records, 'Plan');
  routes[SERVICE_PATHS.boardForms] = () => [createForm('Order')];
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await page.getByRole('button', { name: /^Order/ }).click();
  await button('Due date').dblClick();
  await expect.element(page.getByPlaceholder('Field alias')).toHaveValue('Due date');
  // The check needs no waiting, because the new question's alias has already appeared in the line
  // before.
  expect(page.getByRole('group').getByRole('listitem').elements()).toHaveLength(1);
  // The keys go to whatever has the focus. Without a selected preset, the field would end up with
  // both texts, such as 'Due dateWhen?'.
  await userEvent.keyboard('When?');
  await expect.element(page.getByPlaceholder('Field alias')).toHaveValue('When?');

  // The added question is an unsaved change, so closing asks first, and the list returns only
  // after discarding.
  await button('Close').click();
  await button('Discard').click();
  await expect.element(button('New form')).toBeVisible();
});

test('a link that would remove the editor asks about unsaved changes first', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { desktop, routes } = await renderWithService(records, 'Plan');
  routes[SERVICE_PATHS.boardForms] = () => [createForm('Order')];
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await page.getByRole('button', { name: /^Order/ }).click();
  const name = page.getByPlaceholder('Form name');
  await name.fill('Order a bowl');
  // The message imitates a link that the desktop app passes on, here one that leads to the tasks
  // tab.
  const openTasks = () => desktop.broadcast(DesktopIpcAction.DEEP_LINK, new Map([['action', 'taskstab']]));
  openTasks();
  // The first link is declined, which must keep both the editor and the typed name. The second is
  // accepted, which shows that declining doesn't block later links.
  await button('Cancel').click();
  await expect.element(button('Discard')).not.toBeInTheDocument();
  await expect.element(name).toHaveValue('Order a bowl');
  openTasks();
  await button('Discard').click();
  await expect.element(page.getByRole('heading', { level: 1, name: 'All my tasks' })).toBeVisible();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test('after leaving the editor, the focus is on the form or button that opened it', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes } = await renderWithService(records, 'Plan');
  routes[SERVICE_PATHS.boardForms] = () => [createForm('Order'), createForm('Survey')];
  await chooseMoreOption('Forms');
  await button('Continue').click();
  // An existing form opens without focus in its name, whereas a new form starts with the focus
  // there, ready for typing.
  for (const [name, isNameFocused] of [
    [/^Survey/, false],
    ['New form', true],
  ] as const) {
    // A locator searches again at each use, so after Escape it finds the button of the list as it
    // is then rendered.
    const opener = page.getByRole('button', { name });
    // The second click of a double click must not act on the editor that has opened under the
    // pointer.
    await opener.dblClick();
    const formName = page.getByPlaceholder('Form name');
    await expect.element(formName).toBeVisible();
    await expect.poll(() => formName.element().matches(':focus')).toBe(isNameFocused);
    await userEvent.keyboard('{Escape}');
    await expect.element(opener).toHaveFocus();
  }
});

/** Opens the editor of a form that can be published. */
async function openUnpublishedForm() {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const service = await renderWithService(records, 'Plan');
  const form = createForm('Order');
  service.routes[SERVICE_PATHS.boardForms] = () => [form];
  // The response carries the active status, which turns the Publish button into Unpublish.
  service.routes[SERVICE_PATHS.togglePublishBoardForm] = () => ({ ...form, status: FormStatus.ACTIVE });
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await page.getByRole('button', { name: /^Order/ }).click();
  return service;
}

test('saving and publishing a form with the keyboard leaves the focus on the button', async () => {
  const { routes, getRequests } = await openUnpublishedForm();
  routes[SERVICE_PATHS.saveBoardForm] = () => getRequests(SERVICE_PATHS.saveBoardForm).at(-1);
  await page.getByPlaceholder('Form name').fill('Order a bowl');
  // Focusing the element directly avoids a click, so the whole action is done with the keyboard.
  button('Save').element().focus();
  await userEvent.keyboard('{Enter}');
  // The Tab key skips disabled buttons, so Publish has to be enabled before the focus can move on
  // to it.
  await expect.element(button('Publish')).toBeEnabled();
  await expect.element(button('Save')).toHaveFocus();
  await userEvent.keyboard('{Tab}{Enter}');
  // The focus must still be there after the label has changed. It would be lost if the button were
  // replaced by another element.
  await expect.element(button('Unpublish')).toHaveFocus();
});

test('a double click on "Publish" publishes a form', async () => {
  const { getRequests } = await openUnpublishedForm();
  // The delay stretches the double click and gives the button time to change before the second
  // click.
  await button('Publish').dblClick({ delay: 150 });
  await expect.element(button('Unpublish')).toBeEnabled();
  // A second click that counted would send another request and could unpublish the form straight
  // away.
  expect(getRequests(SERVICE_PATHS.togglePublishBoardForm)).toHaveLength(1);
});

test("another member's name for the form is shown before a second save replaces it", async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes, getRequests } = await renderWithService(records, 'Plan');
  const current = { ...createForm('Order'), name: 'Order a cup', revision: 2 };
  routes[SERVICE_PATHS.boardForms] = () => [{ ...createForm('Order'), revision: 1 }];
  // The service rejects the save as a conflict and encloses the form as it is now: revision 2 with
  // another name, while the editor has loaded revision 1.
  routes[SERVICE_PATHS.saveBoardForm] = () => Response.json({ current }, { status: 409 });
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await page.getByRole('button', { name: /^Order/ }).click();
  await page.getByPlaceholder('Form name').fill('Order a bowl');
  await button('Save').click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('“Order a cup”');

  const saved = () => getRequests(SERVICE_PATHS.saveBoardForm).at(-1);
  routes[SERVICE_PATHS.saveBoardForm] = saved;
  await button('Save').click();
  await expect.element(button('Publish')).toBeEnabled();
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  // The second save keeps the user's name but sends revision 2, so the editor must have taken over
  // the revision from the conflict response.
  expect(saved()).toMatchObject({ name: 'Order a bowl', revision: 2 });
});

test.each(['the user dismisses it', 'the form is deleted'])(
  "a published form's link stays on screen until %s",
  async (end) => {
    const { routes } = await openUnpublishedForm();
    await button('Publish').click();
    const toast = page.getByRole('status').getByRole('article');
    await expect.element(toast).toHaveTextContent('Form was published');
    await expect.element(toast.getByRole('button', { name: 'Copy' })).toBeVisible();
    // This closes the editor and returns to the list, but the toast has to outlast it.
    await userEvent.keyboard('{Escape}');
    await expect.element(button('New form')).toBeVisible();
    await expect.element(toast).toBeVisible();
    if (end === 'the form is deleted') {
      routes[SERVICE_PATHS.deleteBoardForm] = () => ({});
      await button('Delete').click();
      // The list has delete buttons too, so the search is limited to the confirmation dialog.
      await page.getByRole('dialog', { name: 'Delete form' }).getByRole('button', { name: 'Delete' }).click();
    } else {
      // A second Escape closes the list as well, after which the toast is dismissed with its own
      // button.
      await userEvent.keyboard('{Escape}');
      await expect.element(button('New form')).not.toBeInTheDocument();
      await toast.getByRole('button', { name: 'Dismiss' }).click();
    }
    await expect.element(toast).not.toBeInTheDocument();
  },
);

test('a form takes answers until the end of its last day', async () => {
  const { routes, getRequests } = await openUnpublishedForm();
  const saved = () => getRequests(SERVICE_PATHS.saveBoardForm).at(-1);
  routes[SERVICE_PATHS.saveBoardForm] = saved;
  await page.getByRole('dialog').getByText('Settings', { exact: true }).click();
  await page.getByRole('button', { name: 'Expiration time' }).click();
  // Days in the calendar are labelled with their full date, so this picks today.
  await page.getByRole('button', { name: format(new Date(), 'EEEE, MMMM d, yyyy') }).click();
  await button('Save').click();
  await expect.element(button('Publish')).toBeEnabled();
  // Picking a day must store its last millisecond, 23:59:59.999 in local time, and not its start.
  // With the start, a form that expires today would already have ended.
  expect(saved()).toMatchObject({ config: { expirationTime: endOfDay(new Date()).getTime() } });
  await expect
    .element(page.getByRole('button', { name: 'Expiration time' }))
    .toHaveTextContent(format(new Date(), 'M.d.yy'));
});

test('a list that failed to load can be loaded again', async () => {
  const records = createTeamRecords({ board: { boardPermissions: ['manage_forms'] } });
  const { routes } = await renderWithService(records, 'Plan');
  routes[SERVICE_PATHS.boardForms] = () => new Response('{}', { status: 500 });
  await chooseMoreOption('Forms');
  await button('Continue').click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  // A failed load must not be taken for a board without forms, so no editor for a new form may
  // appear.
  await expect.element(page.getByPlaceholder('Form name')).not.toBeInTheDocument();

  // The route has to be replaced before the click on Retry, or the second request would fail like
  // the first.
  routes[SERVICE_PATHS.boardForms] = () => [createForm('Order')];
  await button('Retry').click();
  await expect.element(page.getByRole('button', { name: /^Order/ })).toBeVisible();
});
