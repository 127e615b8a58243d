import { setTimeout as wait } from 'node:timers/promises';
import type { XConnection } from './XConnection';

/** In milliseconds. */
const POLL_INTERVAL = 10;
const MAP_TIMEOUT = 5000;
const UNMAPPED = 0;

/**
 * Waits for a program to create its next window, and keeps that from being displayed. Until the program has mapped the
 * window, it is inside an invisible one, where the window manager doesn't see it. Afterwards it is an ordinary hidden
 * window. `matches` decides whether a new window is the awaited one.
 * Resolves to undefined if `signal` ends the wait or the window was displayed too soon.
 */
export async function catchNextWindow(
  connection: XConnection,
  matches: (id: number) => Promise<boolean>,
  signal: AbortSignal,
): Promise<number | undefined> {
  if (signal.aborted) return undefined;
  const id = await new Promise<number | undefined>((resolve) => {
    const off = connection.on('CreateNotify', async ({ wid, overrideRedirect }) => {
      // Menus and tooltips bypass the window manager.
      if (overrideRedirect || !(await matches(wid)) || signal.aborted) return;
      off();
      resolve(wid);
    });
    signal.addEventListener('abort', () => {
      off();
      resolve(undefined);
    });
  });
  // A window that is already displayed has lost its place to the window manager's frame.
  if (id === undefined || (await isMapped(connection, id))) return undefined;
  const holder = await connection.createInvisibleWindow();
  await connection.reparent(id, holder);
  await waitUntilMapped(connection, id);
  await connection.request((client, done) => client.UnmapWindow(id, done));
  await connection.reparent(id, connection.root);
  await connection.request((client, done) => client.DestroyWindow(holder, done));
  return id;
}

async function waitUntilMapped(connection: XConnection, id: number): Promise<void> {
  for (let waited = 0; waited < MAP_TIMEOUT; waited += POLL_INTERVAL) {
    if (await isMapped(connection, id)) return;
    await wait(POLL_INTERVAL);
  }
}

async function isMapped(connection: XConnection, id: number): Promise<boolean> {
  const { mapState } = await connection.request<{ mapState: number }>((client, done) =>
    client.GetWindowAttributes(id, done),
  );
  return mapState !== UNMAPPED;
}
