import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createPageWrapper } from '../../../../test/pages/createPageWrapper';
import { FakeDesktop } from '../../../../test/pages/FakeDesktop';
import { useKeptState } from './useKeptState';

/** Opens the dialog in a new page, as after a start. */
async function openDialog(desktop: FakeDesktop) {
  const wrapper = await createPageWrapper(desktop);
  return renderHook(() => useKeptState('new board', ''), { wrapper });
}

test('text in a dialog survives a quit, until the user has closed the dialog', async () => {
  const desktop = new FakeDesktop();
  desktop.signIn();
  const first = await openDialog(desktop);
  act(() => first.result.current[1]('Glazes'));
  act(() => void window.dispatchEvent(new Event('pagehide')));

  const second = await openDialog(desktop);
  expect(second.result.current[0]).toBe('Glazes');
  second.unmount();
  expect((await openDialog(desktop)).result.current[0]).toBe('');
});
