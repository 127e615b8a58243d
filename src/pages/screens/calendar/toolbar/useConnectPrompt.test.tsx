/*
 * Visits the hook several times with a fake modal dispatcher and counts how often it opens the
 * dialog.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { setModalDispatcher } from '../../../kit/modals/openModal';
import { useConnectPrompt } from './useConnectPrompt';

test('the invitation to connect a calendar comes by itself until it has been closed', async () => {
  const useProviders = vi.spyOn(thirdPartyCalendarsApi, 'useProviders');
  // The cast allows a partial result; the hook reads just this field.
  useProviders.mockReturnValue({ shouldShowConnectPrompts: true } as ReturnType<typeof useProviders>);
  onTestFinished(() => useProviders.mockRestore());
  // Holds one resolver per opened dialog: the length counts the openings, and calling an entry
  // closes that dialog.
  const closings: (() => void)[] = [];
  const openModal = () => new Promise<void>((resolve) => closings.push(resolve));
  onTestFinished(setModalDispatcher({ openModal, close: () => {} }));
  const { wrapper } = await createStoreWrapper({});
  const visit = () => renderHook(useConnectPrompt, { wrapper });

  // Leaving with the dialog still open does not count as closing it, so the second visit opens
  // another.
  visit().unmount();
  visit();
  expect(closings).toHaveLength(2);
  // The async act lets the code after the awaited dialog store the flag before the next visit.
  await act(async () => closings[1]?.());
  const { result } = visit();
  expect(closings).toHaveLength(2);
  act(() => result.current?.());
  expect(closings).toHaveLength(3);
});
