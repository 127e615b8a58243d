/*
 * Tests the sign-in providers with real Chromium windows and local servers. A sign-in opens a
 * window, watches the addresses it visits, and ends with a token, an error or a cancellation. The
 * fake servers steer the window through misleading or unusual redirects, to show which address
 * ends the wait. The last test follows a Google token on to the service.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, expect, onTestFinished, test, vi } from 'vitest';
import { DesktopMainGoogleAuthFlow } from '../../src/main/auth/providers/google/DesktopMainGoogleAuthFlow';
import { GoogleTokenStore } from '../../src/main/auth/providers/google/GoogleTokenStore';
import { loginDesktopWithFacebook } from '../../src/main/auth/providers/loginDesktopWithFacebook';
import {
  type WindowOpener,
  waitForSignInRedirect,
} from '../../src/main/auth/providers/waitForSignInRedirect';
import { AuthStatusCode } from '../../src/model/enums/AuthStatusCode';
import { createTestShell } from '../../src/platform/chromium/testShell';
import { startService } from '../../src/service/startService';

const { shell, open, end } = createTestShell();
const service = await startService({});
vi.stubEnv('VELMO_SERVICE_URL', service.origin);
// Keep one window open, because Chromium exits when its last window closes.
await open('<p>The main window');
afterAll(() => Promise.all([end(), service.close()]));

/**
 * Starts a fake provider whose dialog redirects through a page that looks like a failure, then to `target`.
 */
async function startDialog(target: string): Promise<string> {
  const server = createServer(({ url }, response) => {
    // A path below /dialog/ leads to the misleading page, and any other path leads to the target.
    // The first address carries both an error and a foreign token, so code that looked only at
    // these parameters would stop too early.
    const location = url?.startsWith('/dialog/') ? '/checkpoint?error=x#access_token=foreign' : target;
    response.writeHead(302, { location }).end();
  }).listen(0, '127.0.0.1');
  onTestFinished(() => void server.close());
  // Port 0 lets the system pick a free port, which is known only once the server is listening.
  await once(server, 'listening');
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

test("accepts a token or a denial only from Facebook's own success page", async () => {
  const approvedDialog = await startDialog('/connect/login_success.html#access_token=mine&expires_in=5');
  // Getting "mine" and not "foreign" shows that the checkpoint page was passed over.
  expect(await loginDesktopWithFacebook(shell, approvedDialog)).toBe('mine');

  const deniedDialog = await startDialog('/connect/login_success.html?error=access_denied#_=_');
  await expect(loginDesktopWithFacebook(shell, deniedDialog)).rejects.toThrow("User didn't authorize");
});

test('closing the window cancels the sign-in', async () => {
  // Wraps the shell's window and replaces its URL with a page of the service, so no provider is
  // needed.
  const closing: WindowOpener = {
    async createWindow(options) {
      const window = await shell.createWindow({ ...options, url: `${service.origin}/web/` });
      // setImmediate closes the window only after the other handlers of this event have run.
      window.on('ready-to-show', () => setImmediate(() => window.close()));
      return window;
    },
  };
  await expect(loginDesktopWithFacebook(closing, service.origin)).rejects.toMatchObject({
    code: AuthStatusCode.ABORTED_BY_USER,
  });
});

test('the sign-in window sees a redirect to a custom scheme that a script starts', async () => {
  const server = createServer((_, response) => {
    // The page answers normally and then navigates by script, so there is no redirect response
    // from which the address could be read.
    response
      .writeHead(200, { 'content-type': 'text/html' })
      .end('<script>location = "custom://auth?code=1"</script>');
  }).listen(0, '127.0.0.1');
  onTestFinished(() => void server.close());
  await once(server, 'listening');
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  // The first address has the protocol http: and doesn't match, so the wait goes on until the
  // script's address appears.
  const redirect = await waitForSignInRedirect(shell, url, ({ protocol }) => protocol === 'custom:');
  expect(redirect.href).toBe('custom://auth?code=1');
});

test('the service accepts tokens issued by Google and rejects others', async () => {
  const signIn = (access_token: string) =>
    fetch(`${service.origin}/user/login/google`, { method: 'POST', body: JSON.stringify({ access_token }) });
  // This storage never returns anything, so the flow can't find a token from an earlier sign-in.
  const tokens = new GoogleTokenStore({ getItem: () => null, setItem() {}, removeItem() {} });
  const token = await new DesktopMainGoogleAuthFlow(shell, tokens).getUserTokenByLogin();
  // The order matters: the first sign-in creates the user, and the second one with the same token
  // finds it.
  expect(await (await signIn(token)).json()).toMatchObject({ new_user: true });
  expect(await (await signIn(token)).json()).toMatchObject({ new_user: false });
  expect((await signIn('guessed')).status).toBe(401);
});
