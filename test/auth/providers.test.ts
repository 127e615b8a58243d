import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, expect, onTestFinished, test } from 'vitest';
import { loginDesktopWithFacebook } from '../../src/main/auth/providers/loginDesktopWithFacebook';
import { loginDesktopWithGoogle } from '../../src/main/auth/providers/loginDesktopWithGoogle';
import type { WindowOpener } from '../../src/main/auth/providers/waitForSignInRedirect';
import { AuthStatusCode } from '../../src/model/enums/AuthStatusCode';
import { createTestShell } from '../../src/platform/chromium/testShell';
import { startService } from '../../src/service/startService';

const { shell, open, end } = createTestShell();
const service = await startService({});
// Keep one window open, because Chromium exits when its last window closes.
await open('<p>The main window');
afterAll(() => Promise.all([end(), service.close()]));

/**
 * Starts a fake provider whose dialog redirects through a page that looks like a failure, then to `target`.
 */
async function startDialog(target: string): Promise<string> {
  const server = createServer(({ url }, response) => {
    const location = url?.startsWith('/dialog/') ? '/checkpoint?error=x#access_token=foreign' : target;
    response.writeHead(302, { location }).end();
  }).listen(0, '127.0.0.1');
  onTestFinished(() => void server.close());
  await once(server, 'listening');
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

test("accepts a token or a denial only from Facebook's own success page", async () => {
  const approvedDialog = await startDialog('/connect/login_success.html#access_token=mine&expires_in=5');
  expect(await loginDesktopWithFacebook(shell, approvedDialog)).toBe('mine');

  const deniedDialog = await startDialog('/connect/login_success.html?error=access_denied#_=_');
  await expect(loginDesktopWithFacebook(shell, deniedDialog)).rejects.toThrow("User didn't authorize");
});

test('closing the window cancels the sign-in', async () => {
  const closing: WindowOpener = {
    async createWindow(options) {
      const window = await shell.createWindow({ ...options, url: `${service.origin}/web/` });
      window.on('ready-to-show', () => setImmediate(() => window.close()));
      return window;
    },
  };
  await expect(loginDesktopWithFacebook(closing, service.origin)).rejects.toMatchObject({
    code: AuthStatusCode.ABORTED_BY_USER,
  });
});

const google = `${service.origin}/outside/google-oidc`;

test.each([
  ['state', 'unexpected "state"'],
  ['code_challenge', 'unexpected HTTP status'],
])("Google sign-in fails when the request's %s is forged", async (name, failure) => {
  const forging: WindowOpener = {
    createWindow(options) {
      const url = new URL(options.url);
      url.searchParams.set(name, 'forged');
      return shell.createWindow({ ...options, url: url.href });
    },
  };
  await expect(loginDesktopWithGoogle(forging, google)).rejects.toThrow(failure);
});

test('the service accepts tokens issued by Google and rejects others', async () => {
  const signIn = (access_token: string) =>
    fetch(`${service.origin}/user/login/google`, { method: 'POST', body: JSON.stringify({ access_token }) });
  const token = await loginDesktopWithGoogle(shell, google);
  expect(await (await signIn(token)).json()).toMatchObject({ new_user: true });
  expect(await (await signIn(token)).json()).toMatchObject({ new_user: false });
  expect((await signIn('guessed')).status).toBe(401);
});
