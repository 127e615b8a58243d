/*
 * Runs the automations dialog in a real browser against a replaceable service. Each test opens a
 * board through the shared helper, acts by clicks and keys, and checks either the visible text or
 * the recorded save requests. Answers are changed through the routes object while a test runs, so
 * a refusal or a conflict can be set up just before the click that meets it.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { button } from '../../../../../test/pages/button';
import { createTeamRecords } from '../../../../../test/pages/createTeamRecords';
import { clickMenuItem, refuse, renderWithService } from '../../../../../test/pages/renderWithService';
import { SERVICE_PATHS } from '../../../../model/config/servicePaths';

/**
 * A locator is looked up anew at each use, so this one constant serves all tests, also after the
 * dialog was closed and opened again.
 */
const dialog = page.getByRole('dialog');

/** When the deleted tag "old" or the tag "red" is added, the card moves to "Doing". */
const BROKEN = {
  id: 'a1',
  creationDate: 1,
  isBroken: true,
  publicUserId: 'gone',
  type: 'card_tag_added',
  filterConfig: {
    tagId: [
      { id: 'old', fallback: 'Old tag' },
      { id: 'red', fallback: 'Former name' },
    ],
  },
  handlerConfig: { actions: [{ type: 'move_section', sectionId: { id: 'doing', fallback: 'Doing' } }] },
};

/**
 * The route is set before the click, because opening the dialog is what requests the list.
 */
async function openAutomations(boardPermissions: string[], automations: unknown[]) {
  const records = createTeamRecords({ board: { boardPermissions } });
  const service = await renderWithService(records, 'Plan');
  service.routes[SERVICE_PATHS.boardAutomations] = () => automations;
  await button('Automations').click();
  return service;
}

test('a broken automation is repaired by unchecking the deleted tag', async () => {
  const { getRequests } = await openAutomations(['view_automations', 'manage_automations'], [BROKEN]);
  // The tag "red" still exists, so its present name is shown and not the fallback "Former name".
  // The deleted tag has nothing but its fallback.
  await expect.element(dialog).toHaveTextContent('When the tag Old tag or red is added, then move to Doing');
  await expect.element(dialog).toHaveTextContent('This automation has an issue');
  await dialog.getByRole('article').getByRole('button').first().click();
  await button('Old tag').click();
  await clickMenuItem('Adds a tag');
  await clickMenuItem('Old tag');
  await userEvent.keyboard('{Escape}{Escape}');
  await button('Save').click();
  await expect.element(button('New automation')).toBeVisible();
  // The stored objects with id and fallback are sent back as bare ids: old and red become just red
  // once the first is unchecked.
  expect(getRequests(SERVICE_PATHS.saveBoardAutomation)).toEqual([
    {
      boardId: 'plan',
      automationId: 'a1',
      trigger: { type: 'card_tag_added', filterConfig: { tagId: ['red'] } },
      actions: [{ type: 'move_section', sectionId: 'doing' }],
    },
  ]);
});

test('the dialog has its final size once it has appeared', async () => {
  // The listener is attached before the dialog opens, otherwise the event could be missed.
  // Animation events bubble, so those of other elements arrive here as well and are told apart by
  // name.
  const appeared = new Promise<void>((resolve) => {
    const handleEnd = ({ animationName }: AnimationEvent) => {
      if (animationName !== 'BackdropModal-arrive') return;
      document.removeEventListener('animationend', handleEnd);
      resolve();
    };
    document.addEventListener('animationend', handleEnd);
  });
  await openAutomations(['view_automations'], [BROKEN]);
  await appeared;
  // Deliberately read without retrying: the list must be there at the moment the animation ends.
  // The height is measured then, and compared once no animation is left in the dialog.
  expect(dialog.getByRole('article').elements()).toHaveLength(1);
  const { height } = dialog.element().getBoundingClientRect();
  await expect.poll(() => dialog.element().getAnimations({ subtree: true })).toEqual([]);
  expect(dialog.element().getBoundingClientRect().height).toBe(height);
});

test("another member's version of an action is shown before a second save replaces it", async () => {
  const stored = { ...BROKEN, revision: 1 };
  const { routes, getRequests } = await openAutomations(['view_automations', 'manage_automations'], [stored]);
  const actions = [{ type: 'move_section', sectionId: { id: 'gone', fallback: 'Later' } }];
  const current = { ...stored, handlerConfig: { actions }, revision: 2 };
  // The service answers with a conflict and the version it holds, which has revision 2 and another
  // target section.
  routes[SERVICE_PATHS.saveBoardAutomation] = () => Response.json({ current }, { status: 409 });
  await dialog.getByRole('article').getByRole('button').first().click();
  await button('Doing').click();
  await clickMenuItem('Move to');
  await clickMenuItem('To do');
  await userEvent.keyboard('{Escape}{Escape}');
  await button('Save').click();
  // "Later" is a fallback too, since no section of the board has the id "gone". The first save
  // thus changes nothing and shows what the other member stored.
  await expect.element(dialog.getByRole('alert')).toHaveTextContent('then move to Later');

  delete routes[SERVICE_PATHS.saveBoardAutomation];
  await button('Save').click();
  await expect.element(button('New automation')).toBeVisible();
  expect(getRequests(SERVICE_PATHS.saveBoardAutomation).at(-1)).toMatchObject({
    actions: [{ type: 'move_section', sectionId: 'todo' }],
    revision: 2,
  });
});

test('an automation that another member has deleted can be saved as a new one', async () => {
  const stored = { ...BROKEN, revision: 1 };
  const { routes, getRequests } = await openAutomations(['view_automations', 'manage_automations'], [stored]);
  // Status 410 means gone, in contrast to the 409 of a conflict.
  routes[SERVICE_PATHS.saveBoardAutomation] = () => new Response('{}', { status: 410 });
  await dialog.getByRole('article').getByRole('button').first().click();
  await button('Save').click();
  await expect.element(page.getByText(/has been deleted/)).toBeVisible();

  delete routes[SERVICE_PATHS.saveBoardAutomation];
  await button('Save').click();
  // The refused request counts as the first, so the test waits for a second one before it reads
  // the last.
  await expect.poll(() => getRequests(SERVICE_PATHS.saveBoardAutomation)).toHaveLength(2);
  const saved = getRequests(SERVICE_PATHS.saveBoardAutomation).at(-1);
  // The anchored pattern rules out exactly the old id. A revision would refer to the deleted
  // automation, so the new one must be sent without it.
  expect(saved).toMatchObject({ automationId: expect.not.stringMatching(/^a1$/) });
  expect(saved).not.toHaveProperty('revision');
});

test('an example only asks for what it leaves open, and can then be saved with one click', async () => {
  const { getRequests } = await openAutomations(['view_automations', 'manage_automations'], []);
  await button('Continue').click();
  await page.getByText(/^When a task moves to this section, then remove due date/).click();
  // The example leaves its section open, so it cannot be saved yet, and the focus is already on
  // the part to fill in.
  await expect.element(button('Save')).toBeDisabled();
  await expect.element(button('this section')).toHaveFocus();
  await button('this section').click();
  await clickMenuItem('Doing');
  await clickMenuItem('To do');
  await expect.element(button('Doing or To do')).toBeVisible();
  // The menu is still open.
  await button('Save').click();
  // A click does not wait for the request, hence the polling. Both chosen sections must arrive, in
  // the order they were picked, together with the two actions that came from the example.
  await expect
    .poll(() => getRequests(SERVICE_PATHS.saveBoardAutomation))
    .toMatchObject([
      {
        trigger: { type: 'card_moved_sections', filterConfig: { sectionId: ['doing', 'todo'] } },
        actions: [{ type: 'remove_due_date' }, { type: 'remove_all_tags' }],
      },
    ]);
});

test('a click adds an action while the menu of the last one is still open', async () => {
  await openAutomations(['view_automations', 'manage_automations'], [BROKEN]);
  await dialog.getByRole('article').getByRole('button').first().click();
  await button('Doing').click();
  await clickMenuItem('Move to');
  await clickMenuItem('To do');
  // The menu is left open on purpose: this one click has to reach the button and not merely close
  // the menu. One empty slot proves that it was neither lost nor handled twice.
  await button('Add action').click();
  await expect.poll(() => document.querySelectorAll('.AutomationSlot--empty').length).toBe(1);
});

test('a double click that opens the editor takes none of its examples', async () => {
  await openAutomations(['view_automations', 'manage_automations'], [BROKEN]);
  await button('New automation').click();
  const example = page.getByText(/^When a task moves to this section, then remove due date/);
  await expect.element(example).toBeVisible();
  // A detail of 2 marks the second click of a double click. It has to be cancelable, or
  // defaultPrevented would stay false whatever a handler does.
  const second = new MouseEvent('click', { detail: 2, bubbles: true, cancelable: true });
  example.element().dispatchEvent(second);
  expect(second.defaultPrevented).toBe(true);
  // The example is still offered, so the click did not fill the editor with it.
  await expect.element(example).toBeVisible();
});

test('a member who may only view automations can open but not change them', async () => {
  const { routes } = await openAutomations(['view_automations'], [BROKEN]);
  await expect.element(dialog.getByRole('article')).toBeVisible();
  // Comparing the labels, not a bare count, makes a failure list the buttons that were found.
  expect(
    dialog
      .getByRole('button')
      .elements()
      .map(({ textContent }) => textContent),
  ).toHaveLength(2);
  // Without first(), this also requires that the article has a single button; a locator that
  // matches several elements is refused on click.
  await dialog.getByRole('article').getByRole('button').click();
  for (const name of ['Old tag', 'red', 'Doing']) await expect.element(button(name)).toBeDisabled();
  await expect.element(button('Save')).not.toBeInTheDocument();

  await userEvent.keyboard('{Escape}');
  await expect.element(dialog).not.toBeInTheDocument();
  // An empty list leads to the welcome screen at the next opening, where the same member is told
  // why nothing can be created.
  routes[SERVICE_PATHS.boardAutomations] = () => [];
  await button('Automations').click();
  await button('Continue').click();
  await expect.element(page.getByText('Only board admins are able to set board automations')).toBeVisible();
  await expect.element(button('Continue')).toBeVisible();
});

test('a list that could not be loaded is requested again by "Retry"', async () => {
  // The first opening succeeds with an empty list, so the failure is met on a later one, after the
  // route has been replaced.
  const { routes } = await openAutomations(['view_automations'], []);
  await userEvent.keyboard('{Escape}');
  await expect.element(dialog).not.toBeInTheDocument();
  routes[SERVICE_PATHS.boardAutomations] = refuse;
  await button('Automations').click();
  await expect.element(dialog).toHaveTextContent('Please try again');
  // Replaced before the click, so the repeated request is the first to get the new answer.
  routes[SERVICE_PATHS.boardAutomations] = () => [BROKEN];
  await button('Retry').click();
  await expect.element(dialog.getByRole('article')).toBeVisible();
});
