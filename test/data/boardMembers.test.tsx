/*
 * Tests the member dialog, the assignee picker and the avatar row as a user meets them, with real
 * requests to a test service. Each test gets a new scene, changes its starting state through a
 * device where needed, renders a component and operates it by its accessible names. Most checks
 * then compare two sides: what the page shows, and what `readMembers` reports from the service.
 * Since requests run in the background, a test has to wait for a visible sign of completion before
 * it reads the service.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { useSyncLeaveBoard } from '../../src/pages/data/boards/useSyncLeaveBoard';
import { useTeamBoardPermissions } from '../../src/pages/data/boards/useTeamBoardPermissions';
import {
  useSyncRemoveBoardMembers,
  useSyncUpdateBoardMembers,
} from '../../src/pages/data/members/boardMemberChanges';
import { useSyncBoardMembers } from '../../src/pages/data/members/useSyncBoardMembers';
import { useSyncQueryModelById } from '../../src/pages/data/store/useSyncQueryModelById';
import { useSyncSpaceMembers } from '../../src/pages/data/workspaces/useSyncSpaceMembers';
import { BoardAssigneeManager } from '../../src/pages/widgets/assignees/BoardAssigneeManager';
import { BoardMembershipProvider } from '../../src/pages/widgets/members/BoardMembershipProvider';
import { BoardTeamMemberManager } from '../../src/pages/widgets/members/BoardTeamMemberManager';
import { TeamMemberAvatars } from '../../src/pages/widgets/members/TeamMemberAvatars';
import { TeamScene } from './TeamScene';

let scene: TeamScene;

beforeEach(async () => {
  scene = await TeamScene.create();
});

/**
 * Connects the dialog to the store and to the real change hooks, so that a click travels through a
 * request and back into the rows. The board may be absent from the store, in which case the
 * workspace id passed on is null.
 */
function Manager({ id = 'plan' }) {
  const board = useSyncQueryModelById('board', id);
  const updateMembers = useSyncUpdateBoardMembers();
  const removeMembers = useSyncRemoveBoardMembers();
  const leaveBoard = useSyncLeaveBoard();
  return (
    <BoardMembershipProvider boardId={id}>
      <BoardTeamMemberManager
        flow="boardHeader"
        boardId={id}
        spaceName="Team"
        spaceMembers={useSyncSpaceMembers(board?.spaceId ?? null).members}
        boardMembers={useSyncBoardMembers(id).members}
        boardPermissions={useTeamBoardPermissions(board)}
        updateBoardMember={(member, level) =>
          updateMembers({ id }, { [member.publicUserId]: [member, level] })
        }
        removeBoardMember={(member) => removeMembers({ id }, [member])}
        leaveBoard={() => leaveBoard({ id })}
      />
    </BoardMembershipProvider>
  );
}

/**
 * Looks once and throws if the button isn't there yet, unlike `click`, which waits for it to
 * appear. A pattern or name that fits several buttons fails in both.
 */
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
const click = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
const field = () => screen.getByRole<HTMLInputElement>('textbox');
/**
 * Replaces the whole text in one change event; no single keys are simulated. It needs exactly one
 * textbox on the page.
 */
const type = (value: string) => fireEvent.change(field(), { target: { value } });
/**
 * Finds a person by the e-mail address and limits queries to that list item, because buttons such
 * as "Add" occur in several rows.
 */
const row = (email: string) => within(screen.getByText(email).closest('li') as HTMLElement);
/**
 * Returns the names in the order of the document, so that comparisons also check the sorting.
 */
const readNames = () =>
  [...document.querySelectorAll('.TeamMemberBox__name')].map((name) => name.textContent);

test('an admin adds a member, changes their level and removes them after a confirmation', async () => {
  await scene.render(<Manager />);
  const add = row('cleo@example.com').getByRole('button', { name: 'Add' });
  // `fireEvent.click` doesn't move the focus as a real click does. It is set by hand, so that the
  // test can see where it goes once this button is replaced.
  add.focus();
  fireEvent.click(add);
  await expect.poll(() => document.activeElement?.getAttribute('aria-label')).toBe('Cleo: Member');
  // The row stays where it is until the next search, so that a quick second click doesn't reach somebody else.
  expect(readNames()).toEqual(['Anna', 'Bob', 'Cleo']);
  // The field is already empty, and React ignores a change to the same value. Typing "x" first
  // makes the second call a real new search, after which Cleo, now a member, stands before Bob.
  type('x');
  type('');
  expect(readNames()).toEqual(['Anna', 'Cleo', 'Bob']);
  await click('Cleo: Member');

  await click('Viewer');
  // The button takes its new name before the request need be finished. Only when it is no longer
  // busy does the service have to know the level.
  await expect.poll(() => button('Cleo: Viewer').getAttribute('aria-busy')).toBe('false');
  expect(await scene.readMembers()).toEqual(['anna@example.com ADMIN', 'cleo@example.com VIEWER']);

  await click('Cleo: Viewer');
  await click('Remove');
  await click('Yes');
  await waitFor(() => row('cleo@example.com').getByRole('button', { name: 'Add' }));
  // Cleo keeps the place she had as a member, although she and Bob are now equally outside the
  // board.
  expect(readNames()).toEqual(['Anna', 'Cleo', 'Bob']);
  expect(document.activeElement).toBe(row('cleo@example.com').getByRole('button', { name: 'Add' }));
  expect(await scene.readMembers()).toEqual(['anna@example.com ADMIN']);
});

test('people who are added to the board while choosing assignees stay in their rows', async () => {
  // Carl gives the search for "c" a second match besides Cleo, so that there is an order which
  // could change.
  await scene.anna.post('/me/spaces/members/add', {
    spaceId: 'team',
    members: [{ memberEmail: 'carl@example.com', permission: 'MEMBER' }],
  });
  const onChange = vi.fn();
  await scene.render(
    <BoardAssigneeManager boardId="plan" owners={[]} onChange={onChange} onClose={vi.fn()} />,
  );
  type('c');
  const names = readNames();
  expect(names).toHaveLength(2);
  // The second row is the telling one: if added people moved to the top, it would change places
  // with the first.
  fireEvent.click(screen.getAllByRole('button', { name: 'Add' }).at(1) as HTMLElement);
  await screen.findByRole('checkbox', { checked: true });
  expect(readNames()).toEqual(names);
  await click('Save');
  // The person added to the board is also ticked as an assignee, so saving passes on one owner.
  expect(onChange.mock.lastCall?.[0]).toHaveLength(1);
});

test('a level change that fails offline says so and shows the stored level again', async () => {
  await scene.addToBoard(scene.bob, 'MEMBER');
  await scene.render(<Manager />);
  await click('Bob: Member');
  // Placed after the menu has opened, so that the failure is used up by the level change and by
  // nothing before it.
  scene.failOffline();
  await click('Admin');
  await screen.findByText(/You’re offline/);
  await screen.findByRole('button', { name: 'Bob: Member' });
});

test('the last admin cannot leave until there is another one', async () => {
  const { syncPage } = await scene.render(<Manager />);
  await click('Anna: Admin');
  // The button is found even while leaving is barred, since that state is expressed by
  // `aria-disabled`. The poll looks it up again on each attempt, in case it is rendered anew.
  await expect
    .poll(async () => (await screen.findByRole('button', { name: 'Leave' })).getAttribute('aria-disabled'))
    .toBe('true');
  // Bob is promoted on the service only. The page learns of a second admin through `syncPage`, and
  // without it "Leave" would stay disabled.
  await scene.addToBoard(scene.bob, 'ADMIN');
  await syncPage();
  await click('Leave');
  await click('OK');
  await expect.poll(() => scene.readMembers()).toEqual(['bob@example.com ADMIN']);
});

test('an invitation keeps the address while offline, and then adds it whatever its case', async () => {
  // Creates the account with mixed case, while the invitation below is typed in another mixture.
  // Both must lead to the same person.
  await scene.anna.post('/__test/session', { email: 'Dora@Example.com' });
  await scene.render(<Manager />);
  type('DORA@example.com');
  scene.failOffline();
  await click('Add to workspace');
  await screen.findByText(/You’re offline/);
  // After the failure the focus belongs in the field again, with the text kept, so that Enter
  // alone repeats the invitation.
  await waitFor(() => expect(document.activeElement).toBe(field()));
  expect(field().value).toBe('DORA@example.com');

  // Only one request was made to fail, so this second attempt reaches the service. The emptied
  // field is the sign that it succeeded.
  fireEvent.keyDown(field(), { key: 'Enter' });
  await waitFor(() => expect(field().value).toBe(''));
  // The last entry is the newest member. Lower case is used for the comparison because the test
  // leaves open which spelling is stored.
  expect((await scene.readMembers()).at(-1)?.toLowerCase()).toBe('dora@example.com member');
});

test('several addresses are invited at once', async () => {
  await scene.render(<Manager />);
  // The semicolon separates two entries, but the comma belongs to the display name "Lee, Eve". The
  // result must be two addresses, not three entries.
  type('New@example.com; Lee, Eve <eve@example.com>');
  await click('Add to workspace');
  await waitFor(() => expect(field().value).toBe(''));
  expect((await scene.readMembers()).slice(-2)).toEqual(['new@example.com MEMBER', 'eve@example.com MEMBER']);
});

test('an invitation leaves the focus in the field that the user has gone to meanwhile', async () => {
  await scene.render(
    <>
      <Manager />
      <input aria-label="Name" />
    </>,
  );
  // Textboxes come in document order: the dialog's search field first, then the unrelated "Name"
  // field.
  const [search, name] = screen.getAllByRole<HTMLInputElement>('textbox') as [HTMLInputElement, HTMLElement];
  fireEvent.change(search, { target: { value: 'new@example.com' } });
  search.focus();
  fireEvent.keyDown(search, { key: 'Enter' });
  // Moves the focus while the invitation is still under way, as a user might who doesn't wait for
  // the answer.
  name.focus();
  // An empty field that can be edited again shows that the invitation is over. Checking the focus
  // earlier would prove nothing.
  await waitFor(() => expect([search.value, search.readOnly, search.disabled]).toEqual(['', false, false]));
  // Lets effects and promise callbacks that are still due run, so that a late attempt to take the
  // focus back would be noticed.
  await act(async () => {});
  expect(document.activeElement).toBe(name);
});

// With Anna, Bob and Cleo the workspace already has 3 members, so one more exceeds the first
// limit. In the second case no shared board is allowed at all, so the first invitation to "plan"
// is refused.
test.each([
  [{ maxMembers: 3 }, 'You cannot add more than 3 members to this space'],
  [{ maxSharedBoards: 0 }, 'You have reached the maximum number of shared boards'],
])('an invitation beyond the limit %j explains the limit', async (config, message) => {
  await scene.anna.post('/__test/config', config);
  await scene.render(<Manager />);
  type('new@example.com');
  await click('Add to workspace');
  await screen.findByText(message);
  // Only Anna is left on the board: the refused invitation has added nobody.
  expect(await scene.readMembers()).toHaveLength(1);
});

test('a member who may not invite sends a request to the admins', async () => {
  await scene.addToBoard(scene.bob, 'MEMBER');
  await scene.render(<Manager />, scene.bob);
  type('new@example.com');
  await click('Add to workspace');
  await screen.findByText('An invitation confirmation has been sent to your workspace admin.');
  // The body names the board as well as the workspace, and the whole list is compared, so a second
  // request would fail the test.
  expect(await scene.readRequestBodies('/me/spaces/members/invite')).toEqual([
    { spaceId: 'team', email: 'new@example.com', boardId: 'plan' },
  ]);
});

test('a viewer sees only the members of the board, and can do nothing but leave', async () => {
  await scene.addToBoard(scene.bob, 'VIEWER');
  await scene.render(<Manager />, scene.bob);
  // Cleo belongs to the workspace but not to the board. An admin would see her with an "Add"
  // button; a viewer doesn't see her.
  expect(readNames()).toEqual(['Anna', 'Bob']);
  // The one button left is Bob's own level, which opens the menu.
  expect(screen.getAllByRole('button')).toEqual([button('Bob: Viewer')]);
  expect(screen.queryByRole('switch')).toBeNull();
  type('new@example.com');
  expect(screen.queryByRole('button', { name: 'Add to workspace' })).toBeNull();
});

test('in a workspace of one, the invite button waits for the address of someone else', async () => {
  await scene.anna.post('/me/spaces/create', { id: 'solo', name: 'Solo' });
  await scene.anna.post('/me/boards/create', { id: 'mine', spaceId: 'solo', name: 'Mine' });
  await scene.render(<Manager id="mine" />);
  expect(readNames()).toEqual([]);
  // `fireEvent.change` returns true unless a handler prevents the event, so the expression goes on
  // to the button's state.
  const isDisabledFor = (text: string) => type(text) && button('Add to workspace').disabled;
  // The texts are typed one after another: an incomplete address and Anna's own both disable the
  // button, and only another person's address enables it. The capital A shows that case makes no
  // difference.
  expect(['new@', 'new@example.com', 'Anna@example.com'].map(isDisabledFor)).toEqual([true, false, true]);
  // Anna's address was typed last and is still in the field, so its explanation is visible now.
  screen.getByText('You are already in this workspace');
});

test('publishing copies the link, and a failure turns the switch back off', async () => {
  const copy = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  await scene.render(<Manager />);
  const toggle = screen.getByRole<HTMLInputElement>('switch');
  // Only the first attempt gets the error 500; the second click below goes through.
  await scene.fail({ path: '/me/boards/public_view/enable', status: 500 });
  fireEvent.click(toggle);
  // The switch moves before the service has answered, and returns once the error arrives.
  expect(toggle.checked).toBe(true);
  await waitFor(() => expect(toggle.checked).toBe(false));

  fireEvent.click(toggle);
  await waitFor(() => expect(copy).toHaveBeenCalledOnce());
  // The link is created by the service, so Anna's device must pull the board before the copied
  // text can be compared with it.
  await scene.anna.pull();
  expect(copy).toHaveBeenCalledWith(scene.anna.get('board', 'plan')?.publicViewUrl);
});

/**
 * The name serves as the id too, so that selections and click callbacks can be checked by name.
 */
const people = (...names: string[]) =>
  names.map((name) => ({ publicUserId: name, name, email: `${name}@example.com`, permissionLevel: '' }));

// A bubble for one hidden person would take the room of that person's avatar. Two people are
// therefore both shown with a maximum of 1, while three become one avatar and "+2 more".
test.each([
  [
    ['Ann', 'Bo'],
    ['Ann', 'Bo'],
  ],
  [
    ['Ann', 'Bo', 'Cy'],
    ['Ann', '+2 more'],
  ],
])('with room for one avatar, %j are shown as %j', async (names, expected) => {
  await scene.render(<TeamMemberAvatars members={people(...names)} maxMembers={1} />);
  expect(screen.getAllByRole('img').map((avatar) => avatar.getAttribute('aria-label'))).toEqual(expected);
});

/**
 * Sends the entry and then a movement of 5 pixels, so that the hover is backed by actual pointer
 * motion.
 */
function movePointerTo(element: HTMLElement): void {
  fireEvent.mouseEnter(element);
  fireEvent.mouseMove(element, { movementX: 5 });
}

test('the bubble stands for the hidden members in a filter, and lists them on hover', async () => {
  const onAvatarClick = vi.fn();
  await scene.render(
    <TeamMemberAvatars
      showUnassigned
      members={people('Ann', 'Bo', 'Cy')}
      maxMembers={1}
      selectedMembers={new Map([['Cy', true]])}
      onAvatarClick={onAvatarClick}
    />,
  );
  // Cy is selected but hidden, so the bubble must not be faded. Ann and "Unassigned" are not
  // selected and are.
  expect([...document.querySelectorAll('.TeamMemberAvatars__item--faded')]).toEqual([
    button('Ann'),
    button('Unassigned'),
  ]);
  movePointerTo(button('+2 more'));
  await screen.findByRole('button', { name: 'Cy', pressed: true });
  await click('Bo');
  await click('Unassigned');
  // Members are reported by their id, and the extra entry by the fixed id "unassigned".
  expect(onAvatarClick.mock.calls).toEqual([['Bo'], ['unassigned']]);
});

/**
 * Reads the members from the store on each render, so an avatar disappears as soon as the removal
 * reaches the board record.
 */
function Avatars() {
  const board = useSyncQueryModelById('board', 'plan');
  return <TeamMemberAvatars board={board} members={Object.values(board?.members ?? {})} />;
}

test("an admin removes a member from the avatar's hover card", async () => {
  await scene.addToBoard(scene.bob, 'MEMBER');
  await scene.render(<Avatars />);
  // The hover card opens from the avatar, which has the role "img" here because no click handler
  // is passed.
  movePointerTo(screen.getByRole('img', { name: 'Bob' }));
  await click('Remove from board');
  await click('Yes');
  await waitFor(() => expect(screen.queryByRole('img', { name: 'Bob' })).toBeNull());
  expect(await scene.readMembers()).toEqual(['anna@example.com ADMIN']);
});
