/*
 * Mounts the screens for creating, templating and browsing boards, works them by accessible role
 * and name, and checks the outcome in the request bodies, the synced records, the route or the
 * visible text. Each test gets its own scene, which renders a component for a user, posts as a
 * member, and makes chosen requests fail. A failure has to be set up before the click or render
 * whose request should meet it. The small helpers wait for elements to appear, so tests read as a
 * sequence of user actions. The dialogs run inside a wrapper that can close and reopen them
 * without unmounting.
 */
import { act, cleanup, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { type ComponentType, useState } from 'react';
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { WorkspaceTypeT } from '../../src/model/enums/WorkspaceTypeT';
import { DesktopIpcAction } from '../../src/model/ipc/DesktopIpcAction';
import { SpaceRecord } from '../../src/model/records/SpaceRecord';
import { BackdropCardModal } from '../../src/pages/kit/modals/BackdropCardModal';
import { BrowseBoards } from '../../src/pages/screens/boardSetup/browse/BrowseBoards';
import { BrowseBoardsConnector } from '../../src/pages/screens/boardSetup/browse/BrowseBoardsConnector';
import { CreateBoardTemplateFirst } from '../../src/pages/screens/boardSetup/CreateBoardTemplateFirst';
import { CreateEmptyBoard } from '../../src/pages/screens/boardSetup/CreateEmptyBoard';
import { CreateGroceryBoard } from '../../src/pages/screens/boardSetup/CreateGroceryBoard';
import type { CreationFlowProps } from '../../src/pages/screens/boardSetup/useCreationFlow';
import { BrowseTemplates } from '../../src/pages/widgets/boardTemplates/BrowseTemplates';
import { BrowseTemplatesConnector } from '../../src/pages/widgets/boardTemplates/BrowseTemplatesConnector';
import { CreateBoardNameFirst } from '../../src/pages/widgets/boardTemplates/CreateBoardNameFirst';
import { CreateEditBoardTemplateModal } from '../../src/pages/widgets/boardTemplates/CreateEditBoardTemplateModal';
import { TeamScene } from './TeamScene';

const FROM_TEMPLATE = '/me/boards/create_from_template';

/**
 * Replaced before each test, so boards, members and prepared failures of one test don't reach the
 * next.
 */
let scene: TeamScene;

beforeEach(async () => {
  scene = await TeamScene.create();
});

/**
 * Owns only the visibility, and starts open. The dialog stays mounted when it closes, so a test
 * that clicks "Open" again checks that the dialog itself resets its state, not that a new mount
 * starts empty.
 */
function Flow({ Dialog }: { Dialog: ComponentType<CreationFlowProps> }) {
  const [isVisible, setIsVisible] = useState(true);
  return (
    <>
      <button type="button" onClick={() => setIsVisible(true)}>
        Open
      </button>
      <Dialog isVisible={isVisible} spaceId="team" onClose={() => setIsVisible(false)} />
    </>
  );
}

/**
 * Waits for the button. A string has to equal the whole accessible name, while a pattern such as
 * /Create$/ also accepts a name with other text in front. Two matching buttons make it reject.
 */
const click = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
const field = (name: string) => screen.findByRole<HTMLInputElement>('textbox', { name });
/**
 * Replaces the whole value with one change event instead of typing key by key, so a second call
 * doesn't append to the first.
 */
const type = async (name: string, value: string) =>
  fireEvent.change(await field(name), { target: { value } });
/**
 * Climbs from the text to its list item and limits the queries to it, because buttons like "Add"
 * occur in several rows. The text must occur once and lie inside an `li`.
 */
const row = async (text: string) => within((await screen.findByText(text)).closest('li') as HTMLElement);
const clickInRow = async (text: string, name: string) =>
  fireEvent.click(await (await row(text)).findByRole('button', { name }));
/**
 * Several articles may carry the same name, so the first in document order is used instead of
 * insisting on a single match.
 */
const card = async (name: string) =>
  within((await screen.findAllByRole('article', { name }))[0] as HTMLElement);
/**
 * Waits for the card only. The button has to be there as soon as the card is.
 */
const clickInCard = async (title: string, name: string) =>
  fireEvent.click((await card(title)).getByRole('button', { name }));
/**
 * `queryByRole` gives null where `getByRole` would throw, so the wait ends once no dialog is left
 * in the document.
 */
const waitUntilClosed = () => waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

describe('creating a board', () => {
  test('sends the trimmed name and the last choice for each member, and opens the board', async () => {
    const { router } = await scene.render(<Flow Dialog={CreateEmptyBoard} />);
    // Spaces alone don't count as a name, so "Create" has to stay disabled.
    await type('Add a board name', '  ');
    expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Create' }).disabled).toBe(true);
    // Lower case with a trailing space: the request below is expected to hold "Roof", both trimmed
    // and capitalized.
    await type('Add a board name', 'roof ');
    expect(screen.queryByText('anna@example.com')).toBeNull();
    await clickInRow('bob@example.com', 'Add');
    await click('Bob: Member');
    await click('Viewer');
    // Cleo is added and then removed again, which has to be confirmed. Her row must offer "Add"
    // once more, and she must not be in the request.
    await clickInRow('cleo@example.com', 'Add');
    await click('Cleo: Member');
    await click('Remove');
    await click('Yes');
    await (await row('cleo@example.com')).findByRole('button', { name: 'Add' });
    await click(/Create$/);
    await waitUntilClosed();

    const request = (await scene.readRequestBodies('/me/boards/create')).at(-1);
    // Arrays have to match in length even in `toMatchObject`, so a leftover entry for Cleo would
    // fail here.
    expect(request).toMatchObject({
      name: 'Roof',
      members: [{ memberPuid: scene.bob.userId, permission: 'VIEWER' }],
    });
    // The route has to carry the same ID that was sent with the request.
    expect(router.state.location.pathname).toBe(`/boards/${request?.id}`);
  });

  test('keeps the name while offline, and retries a lost response with the same ID', async () => {
    await scene.render(<Flow Dialog={CreateEmptyBoard} />);
    await type('Add a board name', 'Roof');
    scene.failOffline();
    await click(/Create$/);
    await screen.findByText(/You’re offline/);
    // This time the response is dropped instead of the request being refused as offline, so the
    // dialog can't know whether the board exists.
    await scene.fail({ path: '/me/boards/create', drop: true });
    await click(/Create$/);
    const name = await field('Add a board name');
    // The field is disabled while a request runs. Waiting for it to be enabled makes the next
    // click a real retry and not a click during the pending attempt.
    await waitFor(() => expect(name.disabled).toBe(false));
    await click(/Create$/);
    await waitUntilClosed();

    await click('Open');
    // After a success the same mounted dialog has to open empty, although it kept the name through
    // the failures.
    expect((await field('Add a board name')).value).toBe('');
    await type('Add a board name', 'Cellar');
    await click(/Create$/);
    await waitUntilClosed();
    await scene.anna.pull();
    // "Roof" must occur once in spite of its retries, and "Cellar" beside it shows that the next
    // board doesn't reuse the ID. "Plan" comes with the scene. Sorting makes the order of the
    // records irrelevant.
    expect(
      scene.anna
        .all('board')
        .map(({ name }) => name)
        .sort(),
    ).toEqual(['Cellar', 'Plan', 'Roof']);
  });

  test('leaving the templates while they are loading leads back to what was entered', async () => {
    await scene.render(
      <BackdropCardModal frameLess isVisible onClose={() => {}}>
        <CreateBoardNameFirst spaceId="team" onDone={() => {}} />
      </BackdropCardModal>,
    );
    scene.failOffline();
    await type('Add a board name', 'Roof');
    await clickInRow('bob@example.com', 'Add');
    await click(/Create$/);
    await screen.findByText(/You’re offline/);
    // Focus on the loading element proves that loading is under way at the moment "Close" is
    // clicked, which is the case this test is about.
    await waitFor(() => expect(document.activeElement?.className).toBe('BrowseTemplates__loading'));
    await click('Close');
    expect((await field('Add a board name')).value).toBe('Roof');
    // The chosen member has to survive the way back as well as the name.
    await screen.findByRole('button', { name: 'Bob: Member' });
  });

  test('a grocery list has no levels, and takes along the invitation requests of a member', async () => {
    const { router } = await scene.render(<Flow Dialog={CreateGroceryBoard} />, scene.bob);
    await type('Add a board name', 'Shop');
    await clickInRow('cleo@example.com', 'Add');
    // On an ordinary board the row of an added person has a button for the level. Here no button
    // at all may remain.
    await waitFor(async () => expect((await row('cleo@example.com')).queryByRole('button')).toBeNull());
    // The capital letter is deliberate: the request is expected to hold the address in lower case.
    await type('Add people by name or email', 'New@example.com');
    await click('Add to workspace');
    await screen.findByText('cleo@example.com');
    await click(/Create$/);
    await waitUntilClosed();
    const [request] = await scene.readRequestBodies('/me/grocery_boards/create');
    expect(request).toMatchObject({
      members: [{ memberPuid: scene.cleo.userId }],
      spaceInvites: ['new@example.com'],
    });
    expect(router.state.location.pathname).toBe(`/grocery-boards/${request?.id}`);
  });
});

describe('templates', () => {
  test('"Without content" creates a board with the name and the sections of the template at once', async () => {
    const { sync, track } = await scene.render(<Flow Dialog={CreateBoardTemplateFirst} />);
    await clickInCard('Home projects', 'More options');
    await click('Without content');
    await waitUntilClosed();
    // Inside this test `card` is the map of synced cards and hides the helper of the same name.
    const { board, section, card } = sync.read();
    expect([...board.values()].map(({ name }) => name)).toEqual(['Plan', 'Home projects']);
    // Sections without a single card are what tells this choice from using the template with its
    // content.
    expect([section.size > 0, card.size]).toEqual([true, 0]);
    expect(track).toHaveBeenCalledWith(
      'template_selected',
      expect.objectContaining({ extra_str3: 'without_content' }),
    );
  });

  test('a blank board asks for a name, and the next opening starts with the templates again', async () => {
    const { sync } = await scene.render(<Flow Dialog={CreateBoardTemplateFirst} />);
    await click('Create a blank board');
    await type('Add a board name', 'Secret');
    fireEvent.click(screen.getByRole('switch', { name: 'Make private' }));
    await click(/Create$/);
    await waitUntilClosed();
    // A map keeps the order of insertion, so the last value is the board that was just added.
    expect([...sync.read().board.values()].at(-1)).toMatchObject({ name: 'Secret', isPrivate: true });
    await click('Open');
    // The search field belongs to the template step. Finding it shows that the dialog didn't
    // reopen at the name, where the blank board had led.
    await field('Search templates');
  });

  test('a search without results suggests the popular templates, and choosing a tag clears it', async () => {
    // Takes the first element with an ID in each article as its title, in the order of display.
    const readTitles = () =>
      screen.getAllByRole('article').map((card) => card.querySelector('[id]')?.textContent);
    await scene.render(<Flow Dialog={CreateBoardTemplateFirst} />);
    await type('Search templates', 'submarine');
    // No waiting here or below: the results have to follow the change of the field at once.
    screen.getByText(/no results for "submarine"/);
    expect(readTitles()).toEqual(['Team management', 'Home projects', 'Content calendar']);
    await click('All templates');
    await click('Marketing');
    expect(readTitles()).toEqual(['Content calendar', 'Product launch']);
    expect((await field('Search templates')).value).toBe('');
    // "hiring" doesn't occur in the title it finds, so the search covers more than titles. The
    // result isn't among the two marketing templates either, so the search isn't confined to the
    // tag chosen before.
    await type('Search templates', 'hiring');
    expect(readTitles()).toEqual(['Job applications']);
  });

  test('templates that could not be loaded offline appear once the connection is back', async () => {
    const { desktop } = await scene.render(<Flow Dialog={CreateBoardTemplateFirst} />);
    await field('Search templates');
    // The templates were loaded once already. Closing and reopening makes the dialog load again,
    // this time offline.
    await click('Close');
    await waitUntilClosed();
    scene.failOffline();
    await click('Open');
    await screen.findByText(/You’re offline/);
    // Hides the `type` helper within this test. The value is needed twice, in the message and in
    // the event it carries.
    const type = 'connectivity-change';
    const event = { type, isOnline: true, isSyncing: false, lastUpdate: 1 };
    // The message comes from outside React, so `act` is needed to flush the updates it causes.
    // Nobody clicks a retry: the event alone has to bring the templates back.
    act(() => desktop.broadcast(DesktopIpcAction.SYNC_EVENT, { fromId: 'main', type, event }));
    await field('Search templates');
    await waitFor(() => expect(screen.queryByText(/You’re offline/)).toBeNull());
  });

  test('one flow creates one board, and a retry sends the same ID', async () => {
    const onBoardCreated = vi.fn();
    await scene.render(
      <BrowseTemplatesConnector
        isInActiveFlow
        spaceRecord={SpaceRecord.create({ id: 'team' })}
        boardName="Ours"
        boardMembers={new Map()}
        onBoardCreated={onBoardCreated}
      >
        {({ templateData, refetch, onCreate }) => (
          <BrowseTemplates
            {...templateData}
            analyticsSource="new_board"
            refetch={refetch}
            onSelectTemplate={onCreate}
            onCreateBlankTemplateClick={onCreate}
          />
        )}
      </BrowseTemplatesConnector>,
    );
    await scene.fail({ path: FROM_TEMPLATE, status: 500 });
    await clickInCard('Job applications', 'Use this template');
    await screen.findByText(/Please try again/);
    await clickInCard('Job applications', 'Use this template');
    // Clicked while the retry may still be running or just after it. It must neither send a
    // request nor create a second board.
    await clickInCard('Home projects', 'Use this template');
    await waitFor(() => expect(onBoardCreated).toHaveBeenCalledOnce());
    const [first, ...others] = await scene.readRequestBodies(FROM_TEMPLATE);
    // Exactly two requests with equal bodies: the one that failed and its retry. Equal bodies
    // include the ID, and a request for "Home projects" would make a third.
    expect(others).toEqual([first]);
  });

  test('a board that is saved as a template is offered in the browser, where it can be renamed and deleted', async () => {
    const onAfterSave = vi.fn();
    await scene.render(
      <CreateEditBoardTemplateModal
        isVisible
        mode="create"
        boardId="plan"
        onAfterSave={onAfterSave}
        onDismiss={vi.fn()}
      />,
    );
    await type('Template name', 'Our way');
    fireEvent.click(screen.getByRole('radio', { name: 'Sections and Tasks' }));
    // The first save fails, so the second click also shows that the modal stays usable and reports
    // its success just once.
    scene.failOffline();
    await click(/Save$/);
    await screen.findByText(/You’re offline/);
    await click(/Save$/);
    await waitFor(() => expect(onAfterSave).toHaveBeenCalledOnce());
    // Unmounts the modal before the next render, as otherwise queries would search both trees.
    cleanup();

    await scene.render(<Flow Dialog={CreateBoardTemplateFirst} />);
    await clickInCard('Our way', 'Edit');
    // The earlier choice has to be shown, but it can't be changed when editing. The properties are
    // read from the input element itself.
    expect(await screen.findByRole('radio', { name: 'Sections and Tasks' })).toMatchObject({
      checked: true,
      disabled: true,
    });
    await type('Template name', 'The new way');
    await click(/Save$/);
    await clickInCard('The new way', 'Edit');
    await click('Delete template');
    await click('Yes');
    await waitFor(() => expect(screen.queryByRole('article', { name: 'The new way' })).toBeNull());
  });
});

describe('browsing boards', () => {
  // An element is only a description, so the tests can share it: each render mounts it with fresh
  // state.
  const browser = (
    <BrowseBoardsConnector spaceId="team">
      {(boards) => (
        <BrowseBoards
          {...boards}
          canUserCreateBoard
          spaceType={WorkspaceTypeT.Work}
          onCreateBoard={() => {}}
        />
      )}
    </BrowseBoardsConnector>
  );
  // Joins the texts of a row without separators: "Shop1 memberJoin" is the name, "1 member" and
  // the button "Join". An empty list gives an empty array instead of an error.
  const readRows = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent);

  test('lists public boards and grocery lists by position, and shows "Joined" once the board is synced', async () => {
    const spaceId = 'team';
    await scene.anna.post('/me/grocery_boards/create', {
      id: 'shop',
      spaceId,
      name: 'shop',
      position: '7000',
    });
    // Bob isn't a member of this private board, so it must be absent from his list and from the
    // search at the end.
    await scene.anna.post('/me/boards/create', { id: 'secret', spaceId, name: 'Secret', isPrivate: true });
    const { syncPage } = await scene.render(browser, scene.bob);
    await clickInRow('Plan', 'Join');
    // Waits until the service counts Bob as a member. The row must still offer "Join" then,
    // because the page hasn't synced yet.
    await expect.poll(() => scene.readMembers()).toHaveLength(2);
    // The hidden label keeps the size of the loading button.
    expect(readRows()).toEqual(['Shop1 memberJoin', 'Plan1 memberJoin']);
    screen.getByRole('img', { name: /Loading/ });
    await syncPage();
    expect(readRows()).toEqual(['Shop1 memberJoin', 'PlanJoined · 2 membersLeave']);

    await click('Find a board');
    await type('Find a board', 'SHO');
    // The search ignores case: "SHO" finds "Shop".
    expect(readRows()).toEqual(['Shop1 memberJoin']);
    await type('Find a board', 'secret');
    screen.getByText('Please try another search, nothing was found');
  });

  test('the last member archives the board instead of leaving it, and it is no longer offered', async () => {
    await scene.render(browser);
    await clickInRow('Plan', 'Leave');
    await click('Archive board');
    await screen.findByText('No board was found');
    expect(await scene.readRequestBodies('/me/boards/archive')).toEqual([{ boardId: 'plan' }]);
  });

  test('leaving a private board asks first, because it is no longer offered', async () => {
    // Bob has to be a member before the board turns private, as the list only keeps it for him in
    // that case.
    await scene.addToBoard(scene.bob, 'MEMBER');
    await scene.anna.post('/me/boards/toggle_private', { boardId: 'plan', isPrivate: true });
    await scene.render(browser, scene.bob);
    await clickInRow('Plan', 'Leave');
    await screen.findByText('Leave this board?');
    // Nothing may be sent before the question is answered.
    expect(await scene.readRequestBodies('/me/boards/leave')).toEqual([]);
    await click('OK');
    await screen.findByText('No board was found');
  });

  test('the sole admin cannot leave the other members behind', async () => {
    // Bob joins as a plain member, which leaves one admin. Without him, leaving would lead to
    // archiving, as in the test above.
    await scene.addToBoard(scene.bob, 'MEMBER');
    await scene.render(browser);
    await clickInRow('Plan', 'Leave');
    await screen.findByText(/You are the sole admin/);
    expect(await scene.readRequestBodies('/me/boards/leave')).toEqual([]);
  });

  test('a failed load can be retried, and a refused join explains the limit', async () => {
    await scene.fail({ path: '/me/spaces/boards', status: 500 });
    // With a limit of zero, even the first join is refused.
    await scene.anna.post('/__test/config', { maxSharedBoards: 0 });
    await scene.render(browser, scene.bob);
    await click('Retry');
    await clickInRow('Plan', 'Join');
    await screen.findByText('You have reached the maximum number of shared boards');
    // After the refusal the row has to be back in its first state, with "Join" and a single
    // member.
    expect(readRows()).toEqual(['Plan1 memberJoin']);
  });
});
