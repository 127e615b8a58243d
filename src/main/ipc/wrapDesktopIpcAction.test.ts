import { expect, test, vi } from 'vitest';
import { wrapDesktopIpcAction } from './wrapDesktopIpcAction';

test('answers every outcome without failing itself', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const answer = (handler: () => unknown) => wrapDesktopIpcAction(handler)();
  const fail = (value: unknown) => () => {
    throw value;
  };

  expect(await answer(async () => 5)).toEqual({ result: 5 });
  expect(await answer(fail('refused'))).toEqual({ error: 'refused' });
  expect(await answer(fail(null))).toEqual({ error: 'NOT_INITIALIZED_ID' });
  expect((await answer(fail(new Error('broken')))).error).toMatch(/^broken\nError: broken\n/);
});
