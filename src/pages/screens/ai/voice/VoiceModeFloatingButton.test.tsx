import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { sortBy } from 'es-toolkit';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { UserDetailsRecord } from '../../../../model/records/UserDetailsRecord';
import { VoiceModeFloatingButton } from './VoiceModeFloatingButton';

const microphone = vi.hoisted(() => ({ speak: (_chunks: readonly string[]) => {} }));
vi.mock('./VoiceRecorder', () => ({
  VoiceRecorder: class {
    constructor({ onUtterance }: { onUtterance: typeof microphone.speak }) {
      microphone.speak = onUtterance;
    }
    async start() {}
    destroy() {}
  },
}));

test('adding tasks waits for what is being recognized and keeps what could not be sent', async () => {
  vi.stubEnv('VELMO_SERVICE_URL', 'https://service.example');
  const answers: ((response: Response) => void)[] = [];
  vi.spyOn(window, 'fetch').mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => {
    cleanup();
    vi.unstubAllEnvs();
    vi.restoreAllMocks();
  });
  const { wrapper, desktop, sync } = await createStoreWrapper({
    category: [{ id: 'home', name: 'Home', isDefault: true }],
  });
  render(<VoiceModeFloatingButton platform="linux" openSettings={() => {}} />, { wrapper });
  act(() => {
    const webConfig = { ...desktop.userDetails?.webConfig, personalAiFeaturesConsent: true };
    desktop.userDetails = UserDetailsRecord.create({
      ...desktop.userDetails,
      webConfig,
    } as UserDetailsRecord);
    desktop.emitAuthEvent('userDetailsUpdate');
  });
  const click = (name: string | RegExp) =>
    act(async () => fireEvent.click(screen.getByRole('button', { name })));
  const answer = (index: number, title: string, dateTime?: string) =>
    act(async () => answers[index]?.(Response.json({ tasks: [{ title, dateTime }] })));
  /** In the order of the list. */
  const getTitles = () => sortBy([...sync.read().task.values()], ['position']).map(({ title }) => title);

  await click('Velmo Voice Mode');
  await click('Enable microphone');
  await act(async () => {
    microphone.speak(['a']);
    microphone.speak(['b']);
    microphone.speak(['c']);
  });
  await answer(0, 'Bread');
  await screen.findByText('Bread');
  await click(/Add tasks$/);
  expect(getTitles()).toEqual([]);

  await answer(1, 'Milk');
  await act(async () => answers[2]?.(new Response('{}', { status: 500 })));
  await screen.findByRole('alert');
  await click(/Add tasks$/);
  expect(getTitles()).toEqual(['Bread', 'Milk']);

  await click('Try again');
  await answer(3, 'Salt', '2099-05-01T09:00');
  await screen.findByText('Salt');
  await click(/Add tasks$/);
  expect(getTitles()).toEqual(['Salt', 'Bread', 'Milk']);
  // A spoken hour rings, like a typed one.
  const salt = [...sync.read().task.values()].find(({ title }) => title === 'Salt');
  expect(salt).toMatchObject({
    dueDate: Date.parse('2099-05-01T09:00'),
    alert: { type: 'OFFSET', offset: 0 },
  });
  expect(screen.queryByRole('region')).toBeNull();
});
