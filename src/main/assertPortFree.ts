import { once } from 'node:events';
import { createServer } from 'node:net';
import { SettingError } from './readSettings';

/**
 * Throws if the port is in use. Chromium would silently start without the port, and a test driver would then
 * attach to a different program.
 */
export async function assertPortFree(setting: string, port: number): Promise<void> {
  const server = createServer().listen(port, '127.0.0.1');
  try {
    await once(server, 'listening');
  } catch (error) {
    const { code } = error as NodeJS.ErrnoException;
    const reason = code === 'EADDRINUSE' ? 'is taken by another program' : `can't be opened (${code})`;
    throw new SettingError(`${setting}: port ${port} ${reason}`);
  }
  await once(server.close(), 'close');
}
