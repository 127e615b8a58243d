/*
 * Tests the Box sign-in and the OneDrive command channel against a fake popup, fetch and port. The
 * sign-in is driven by message events on the window, and the OneDrive side by calling the handler
 * that the code puts on the port.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { serveOneDrivePicker } from './connectOneDrivePicker';
import { getBoxAccessToken } from './getBoxAccessToken';

beforeEach(() => void vi.stubEnv('VELMO_SERVICE_URL', 'http://127.0.0.1:1'));
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

function startBoxSignIn() {
  const popup = { close: vi.fn() };
  const open = vi.spyOn(window, 'open').mockReturnValue(popup as unknown as Window);
  // The fake service puts the code it received into the token, so a test can tell which code was
  // exchanged.
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) =>
    Response.json({ access_token: `token for ${JSON.parse(String(init?.body)).code}` }),
  );
  const controller = new AbortController();
  const token = getBoxAccessToken('session', controller.signal);
  // An async function runs synchronously up to its first await, so window.open has been called and
  // the message listener added by now.
  const state = new URL(String(open.mock.calls[0]?.[0])).searchParams.get('state');
  // A plain Event is used because the MessageEvent constructor refuses an ordinary object as its
  // source. The data is spread last, so a test can replace the state.
  const post = (source: object, data: object) =>
    window.dispatchEvent(
      Object.assign(new Event('message'), { source, data: { type: 'code', state, ...data } }),
    );
  return { popup, controller, token, post };
}

test('the Box sign-in takes a code only from its own popup and with its own state', async () => {
  const { popup, token, post } = startBoxSignIn();
  // If either of the first two messages were accepted, the promise would settle with its code and
  // the later one would come too late.
  post({}, { code: 'from another window' });
  post(popup, { code: 'with another state', state: 'other' });
  post(popup, { code: 'the real code' });
  await expect(token).resolves.toBe('token for the real code');
  expect(popup.close).toHaveBeenCalled();
});

// The name of each case is also the text expected in the error: a null code gives "access was
// denied", and the abort reason is "aborted".
test.each(['denied', 'aborted'])('a Box sign-in that is %s fails and closes its popup', async (ending) => {
  const { popup, controller, token, post } = startBoxSignIn();
  if (ending === 'denied') post(popup, { code: null });
  else controller.abort(new Error('aborted'));
  await expect(token).rejects.toThrow(ending);
  expect(popup.close).toHaveBeenCalled();
});

const ITEM = {
  id: '1',
  name: 'plan.txt',
  size: 3,
  webUrl: 'https://drive.example/private',
  '@sharePoint.endpoint': 'https://drive.example/api',
};

test.each([
  [{ command: 'authenticate' }, { result: 'token', token: 'secret' }, []],
  [{ command: 'dance' }, { result: 'error', error: { code: 'unsupportedCommand', message: 'dance' } }, []],
  // The request for a shared link is refused, so the item's own URL is attached.
  [{ command: 'pick', items: [ITEM] }, { result: 'success' }, [ITEM.webUrl]],
])('the OneDrive command %j is acknowledged and then answered', async (command, result, pickedUrls) => {
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('Not allowed', { status: 403 }));
  const sent: unknown[] = [];
  // Records what is sent. The code under test assigns onmessage to this object, which is how the
  // test can deliver a command.
  const port = { postMessage: (message: unknown) => sent.push(message) } as unknown as MessagePort;
  const picked: string[] = [];
  const { signal } = new AbortController();
  serveOneDrivePicker(port, {
    token: 'secret',
    signal,
    onPick: ({ url }) => picked.push(url),
    onClose: () => {},
  });

  port.onmessage?.(new MessageEvent('message', { data: { type: 'command', id: 7, data: command } }));
  // Polling is needed because a pick is answered only after its request for a link. The whole list
  // is compared, so the order counts too.
  await expect
    .poll(() => sent)
    .toEqual([{ type: 'activate' }, { type: 'acknowledge', id: 7 }, { type: 'result', id: 7, data: result }]);
  expect(picked).toEqual(pickedUrls);
});
