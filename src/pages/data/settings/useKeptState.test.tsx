/*
 * Checks when text outlasts the dialog it was typed in: it does if the page goes away or the board
 * is removed first, but not if the dialog just closes.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { BoardRecord } from '../../../model/records/BoardRecord';
import { useKeptState } from './useKeptState';

async function createDialog() {
  const { desktop, wrapper } = await createStoreWrapper({ board: [{ id: 'plan' }] });
  // Each call mounts another dialog on the same store, so a later one shows what an earlier one
  // left behind.
  const open = () => renderHook(() => useKeptState('template', '', { boardId: 'plan' }), { wrapper });
  return { desktop, open };
}

test('text in a dialog survives a quit, until the user has closed the dialog', async () => {
  const { open } = await createDialog();
  const first = open();
  act(() => first.result.current[1]('Glazes'));
  // The first dialog isn't unmounted here, since that would count as closing it.
  act(() => void window.dispatchEvent(new Event('pagehide')));

  const second = open();
  expect(second.result.current[0]).toBe('Glazes');
  second.unmount();
  expect(open().result.current[0]).toBe('');
});

test('text in a dialog that closes with its board is there when the board has been restored', async () => {
  const { desktop, open } = await createDialog();
  const first = open();
  act(() => first.result.current[1]('Glazes'));
  // The board has to go before the dialog unmounts. In the opposite order, this would be an
  // ordinary close, which discards the text.
  act(() => desktop.receive({}, { board: ['plan'] }));
  first.unmount();

  desktop.receive({ board: [BoardRecord.create({ id: 'plan', lastUpdateDate: 3 })] });
  const second = open();
  expect(second.result.current[0]).toBe('Glazes');
  // The board exists this time, so closing the dialog does discard the text.
  second.unmount();
  expect(open().result.current[0]).toBe('');
});
