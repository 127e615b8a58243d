import { once } from 'node:events';
import { createServer } from 'node:http';
import type { ShellApp } from '../../../../platform/DesktopShell';
import { isAuthorizationRedirect } from './OpenIdClient';

/** In milliseconds. Nothing reports that the user has closed the browser, and the port must be freed. */
const SIGN_IN_TIMEOUT = 5 * 60 * 1000;

const PAGE = '<!doctype html><title>Velmo</title><h1>Close your browser to continue</h1>';

/** Opens the URL in the user's browser and listens on `port` until the provider redirects there. */
export async function waitForLoopbackRedirect(
  app: Pick<ShellApp, 'openExternal'>,
  authorizationUrl: string,
  port: number,
  signal?: AbortSignal,
): Promise<URL> {
  // Whoever has replaced this sign-in needs the port.
  signal?.throwIfAborted();
  const origin = `http://127.0.0.1:${port}`;
  const server = createServer();
  let timer: NodeJS.Timeout | undefined;
  try {
    await once(server.listen(port, '127.0.0.1'), 'listening').catch((cause) => {
      throw new Error(`Unable to create HTTP server at port ${port}`, { cause });
    });
    signal?.throwIfAborted();
    return await new Promise<URL>((resolve, reject) => {
      server.on('request', ({ url: path = '' }, response) => {
        const url = URL.canParse(path, origin) ? new URL(path, origin) : undefined;
        const isRedirect = url && isAuthorizationRedirect(url);
        response.writeHead(isRedirect ? 200 : 404, { 'content-type': 'text/html', connection: 'close' });
        response.end(isRedirect ? PAGE : '');
        if (isRedirect) resolve(url);
      });
      signal?.addEventListener('abort', () => reject(signal.reason));
      timer = setTimeout(() => reject(new Error('The sign-in in the browser timed out')), SIGN_IN_TIMEOUT);
      void app.openExternal(authorizationUrl).then((isOpened) => {
        if (!isOpened) reject(new Error('The browser could not be opened'));
      });
    });
  } finally {
    clearTimeout(timer);
    server.close();
  }
}
