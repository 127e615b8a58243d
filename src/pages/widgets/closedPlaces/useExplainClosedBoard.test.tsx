/*
 * Tests that a board which closes under the user is explained by a toast, and when that toast must
 * stay, go or not appear. Each test renders the hook on a small store, replaces `fetch` with the
 * service's answer, and then removes records with `desktop.receive` as if another member had
 * acted. The answer decides which text appears, so it must be in place before the removal. Tests
 * about timing switch to fake timers only after the toast is visible and its effects have run.
 */
import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { renderWithRecords } from '../../../../test/pages/renderWithRecords';
import { SERVICE_PATHS } from '../../../model/config/servicePaths';
import { BoardStatus } from '../../../model/enums/BoardStatus';
import { BoardRecord } from '../../../model/records/BoardRecord';
import { useSyncLeaveBoard } from '../../data/boards/useSyncLeaveBoard';
import { useSyncQueryActiveBoardById } from '../../data/boards/useSyncQueryActiveBoardById';
import { READING_TIME } from '../../kit/toasts/dismissOnceRead';
import { useExplainClosedBoard } from './useExplainClosedBoard';

document.head.insertAdjacentHTML('beforeend', '<meta name="velmo-service" content="http://localhost:1">');

// Unmounts first, so that anything the hooks still do meets the mocked `fetch`.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/**
 * Opens 'plan' in a workspace with two boards. Tests switch to another board with `open`, while
 * `leave` is the user's own way out.
 */
function openBoard() {
  const records = {
    user: [{ id: 'ada', currentUserSpaces: ['studio'] }],
    space: [{ id: 'studio', name: 'Studio', currentUserBoards: { plan: true, kiln: true } }],
    board: [
      { id: 'plan', name: 'Plan', spaceId: 'studio' },
      { id: 'kiln', name: 'Kiln', spaceId: 'studio' },
    ],
  };
  return renderWithRecords(records, () => {
    const [id, open] = useState('plan');
    const board = useSyncQueryActiveBoardById(id);
    useExplainClosedBoard(id, board);
    return { board, open, leave: useSyncLeaveBoard() };
  });
}

/** Runs the effects of an explanation that has just appeared. They observe whether the user is there. */
const letExplanationListen = () => act(async () => {});

// Each row holds the end of the test's name, the status that the service reports, the IDs removed
// from the store and the expected text. The first two rows remove the same record, so only the
// reported status tells them apart. In the third the workspace goes too, and the text names it
// instead of the board.
test.each<[string, BoardStatus, Record<string, string[]>, string]>([
  ['archives it', BoardStatus.ARCHIVED, { board: ['plan'] }, 'Plan was archived'],
  ['removes the user', BoardStatus.ACTIVE, { board: ['plan'] }, 'You no longer have access to Plan'],
  [
    'removes the user from its workspace',
    BoardStatus.ACTIVE,
    { space: ['studio'], board: ['plan'] },
    'You no longer have access to Studio',
  ],
])('the open board says why it closes if another member %s', async (_, status, removals, expected) => {
  // The board is listed without members, so an active one still counts as closed to the user. The
  // last test adds the user as a member and expects no toast.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () =>
    Response.json({ board: [{ id: 'plan', status }], groceryBoard: [] }),
  );
  const { desktop } = await openBoard();
  // The first argument holds records that arrive, the second the IDs of those that are removed.
  act(() => desktop.receive({}, removals));
  await screen.findByText(expected);
});

test('the explanation disappears when the board can be opened again, but not when a late edit of it is saved', async () => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () =>
    Response.json({ board: [], groceryBoard: [] }),
  );
  const { desktop } = await openBoard();
  act(() => desktop.receive({}, { board: ['plan'] }));
  await screen.findByText('You no longer have access to Plan');
  // A record with `dirty` set is a local edit, which says nothing about access, so the toast has
  // to stay.
  act(() => desktop.receive({ board: [BoardRecord.create({ id: 'plan', dirty: 1 })] }));
  expect(screen.getByText('You no longer have access to Plan')).toBeDefined();
  // Without `dirty`, the same record shows that the board is back.
  act(() => desktop.receive({ board: [BoardRecord.create({ id: 'plan' })] }));
  await waitFor(() => expect(screen.queryByText('You no longer have access to Plan')).toBeNull());
});

test('the explanation waits for the user, and disappears some time after they have used Velmo again', async () => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () =>
    Response.json({ board: [], groceryBoard: [] }),
  );
  const { desktop } = await openBoard();
  act(() => desktop.receive({}, { board: ['plan'] }));
  const text = 'You no longer have access to Plan';
  await screen.findByText(text);
  // The listeners must be attached before the first key press, which would otherwise go unnoticed.
  await letExplanationListen();
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // Ten reading times without input must not remove the toast, since its time starts with the
  // first input.
  act(() => vi.advanceTimersByTime(READING_TIME * 10));
  fireEvent.keyDown(document.body, { key: 'a' });
  act(() => vi.advanceTimersByTime(READING_TIME - 1));
  // A second key press 1 ms before the end must not start the time again. Counted from the first
  // press, the toast is still there at `READING_TIME - 1` and is due to go at `READING_TIME`.
  fireEvent.keyDown(document.body, { key: 'b' });
  expect(screen.queryByText(text)).not.toBeNull();
  act(() => vi.advanceTimersByTime(1));
  // `waitFor` polls with timers, so the real ones have to be back first.
  vi.useRealTimers();
  await waitFor(() => expect(screen.queryByText(text)).toBeNull());
});

test('the explanation of a second board that closes can be read for as long as the first', async () => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () =>
    Response.json({ board: [], groceryBoard: [] }),
  );
  const { desktop, result } = await openBoard();
  act(() => desktop.receive({}, { board: ['plan'] }));
  await screen.findByText('You no longer have access to Plan');
  await letExplanationListen();
  // `shouldAdvanceTime` lets the fake clock run along with real time, which the later `findByText`
  // needs for its polling.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  fireEvent.keyDown(document.body, { key: 'a' });
  act(() => vi.advanceTimersByTime(READING_TIME / 2));
  act(() => result.current.open('kiln'));
  act(() => desktop.receive({}, { board: ['kiln'] }));
  await screen.findByText('You no longer have access to Kiln');
  await letExplanationListen();
  // Together with the first half, a full reading time has passed since the key press. If the
  // second toast had taken over the first one's timer, it would be gone by now.
  act(() => vi.advanceTimersByTime(READING_TIME / 2));
  expect(screen.queryByText('You no longer have access to Kiln')).not.toBeNull();
});

test('a board that the user leaves closes without an explanation', async () => {
  const { desktop, result } = await openBoard();
  // The removal arrives while the request to leave is still pending, so the board closes before
  // `leave` resolves.
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    // The service announces the change before it responds.
    act(() => desktop.receive({}, { board: ['plan'] }));
    return Response.json({});
  });
  await result.current.leave({ id: 'plan' });
  await waitFor(() => expect(result.current.board).toBeUndefined());
  // An explanation would begin with a request for the workspace's boards.
  const paths = fetch.mock.calls.map(([url]) => new URL(String(url), 'http://localhost').pathname);
  expect(paths).toEqual([expect.stringContaining(SERVICE_PATHS.leaveBoard)]);
});

test('a link to a board that the user can not open says nothing about the board that was open', async () => {
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({}));
  const { result } = await openBoard();
  // The store has no such board, so `board` becomes undefined just as it does when a board closes.
  // Only the changed ID distinguishes the two cases.
  act(() => result.current.open('unknown'));
  expect(result.current.board).toBeUndefined();
  expect(fetch).not.toHaveBeenCalled();
});

test('a board that is restored at once is not called inaccessible', async () => {
  // The board is active and lists the user as a member, so the answer contradicts the removal.
  const board = { id: 'plan', status: BoardStatus.ACTIVE, members: { ada: { publicUserId: 'ada' } } };
  // One response object is shared, so that `bodyUsed` can tell when the answer has been read. A
  // body can be read only once, so this suits a single request.
  const response = Response.json({ board: [board], groceryBoard: [] });
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => response);
  const { desktop } = await openBoard();
  act(() => desktop.receive({}, { board: ['plan'] }));
  await waitFor(() => expect(response.bodyUsed).toBe(true));
  // A toast would be there after the next task.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  // The pattern matches any text with the board's name, so neither explanation may be there.
  expect(screen.queryByText(/Plan/)).toBeNull();
});
