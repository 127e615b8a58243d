/*
 * Runs two queued claims against a stubbed connection, and checks that aborting the first leaves
 * the next listed window to the second.
 */
import { setImmediate as yieldToLoop } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import type { XConnection } from './XConnection';
import { XWindows } from './XWindows';

/**
 * Hoisted because `vi.mock` is moved above the imports and its factory needs this.
 */
const create = vi.hoisted(() => vi.fn(async () => ({})));
vi.mock('./XWindow', () => ({ XWindow: { create } }));

const BROWSER_PID = 7;

test("a window that closes before it is listed doesn't pass its style on to the next one", async () => {
  const listed: number[] = [];
  const connection = {
    readNumbers: async (_: number, name: string) => (name === '_NET_CLIENT_LIST' ? listed : [BROWSER_PID]),
    // Answers for both WM_CLASS and WM_WINDOW_ROLE, so window 42 counts as an app window.
    readText: async () => 'pop-up',
    async waitFor(find: () => Promise<unknown>) {
      for (;;) {
        const found = await find();
        if (found !== undefined) return found;
        // Promises alone would starve the event loop, and the test would never resume.
        await yieldToLoop();
      }
    },
  } as unknown as XConnection;
  const windows = new XWindows(connection, 1);
  const closed = new AbortController();
  const first = windows.claim(BROWSER_PID, { isFrameless: true }, closed.signal);
  await yieldToLoop();
  closed.abort();
  const second = windows.claim(BROWSER_PID, { isResizable: false });
  // The aborted claim polls after this, and would take 42 if it ignored its signal.
  listed.push(42);

  expect(await first).toBeUndefined();
  await second;
  const options = expect.objectContaining({ style: { isResizable: false } });
  expect(create).toHaveBeenCalledExactlyOnceWith(connection, 42, options);
});
