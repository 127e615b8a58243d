import { expect, test, vi } from 'vitest';
import { wrapDesktopIpcAction } from './wrapDesktopIpcAction';

test('resolves with a result or an error and never rejects', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const run = (handler: () => unknown) => wrapDesktopIpcAction(handler)();
  const fail = (value: unknown) => () => {
    throw value;
  };

  expect(await run(async () => 5)).toEqual({ result: 5 });
  expect(await run(fail('refused'))).toEqual({ error: 'refused' });
  expect(await run(fail(null))).toEqual({ error: 'NOT_INITIALIZED_ID' });
  expect((await run(fail(new Error('broken')))).error).toMatch(/^broken\nError: broken\n/);
});
