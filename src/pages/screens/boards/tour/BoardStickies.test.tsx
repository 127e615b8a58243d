import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../../test/pages/createStoreWrapper';
import { SpaceRecord } from '../../../../model/records/SpaceRecord';
import { useSyncQueryModelById } from '../../../data/store/useSyncQueryModelById';
import { BoardStickies } from './BoardStickies';

function Stickies() {
  const space = useSyncQueryModelById('space', 'studio');
  return space && <BoardStickies space={space} />;
}

test('an import that has started is not offered again, and stays visible until it ends', async () => {
  vi.useFakeTimers();
  vi.stubEnv('VELMO_SERVICE_URL', 'https://service.example');
  vi.spyOn(window, 'open').mockReturnValue(null);
  let importResult: object | undefined;
  const routes: Record<string, () => object | undefined> = {
    'POST /me/integrations/auth_init': () => ({ task_id: 'sign-in' }),
    'GET /me/background_tasks/sign-in': () => ({ status: 0 }),
    'POST /me/integrations/import': () => ({ task_id: 'import', polling_interval: 1, total_timeout: 3 }),
    'GET /me/integrations/import': () => ({ task_id: 'import', provider: 'trello' }),
    'GET /me/background_tasks/import': () => importResult,
  };
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    const body = routes[`${init?.method ?? 'GET'} ${new URL(String(input)).pathname}`]?.();
    return body ? Response.json(body) : new Response('{}', { status: 404 });
  });
  onTestFinished(() => {
    cleanup();
    vi.runOnlyPendingTimers();
    vi.useRealTimers();
    vi.unstubAllEnvs();
    vi.restoreAllMocks();
  });
  const metadata = { onboarding: true, auto_open_calendly: false, external_providers: ['trello'] };
  const { wrapper, sync } = await createStoreWrapper({
    space: [{ id: 'studio', spacePermissions: ['import_space'], metadata }],
  });
  render(<Stickies />, { wrapper });
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));

  fireEvent.click(screen.getByRole('button', { name: 'Import your data from Trello' }));
  await pass(1);
  fireEvent.click(screen.getByRole('button', { name: 'Import' }));
  // The import takes longer than the service has estimated.
  await pass(10);
  expect(sync.read().space.get('studio')?.metadata).toEqual({ ...metadata, external_providers: [] });
  screen.getByRole('button', { name: 'Loading...' });

  importResult = { status: 0 };
  await pass(2);
  screen.getByText('Import successful');
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('closing an offer brings up the next one only after a new start, without those that are pointless', async () => {
  const space = { id: 'studio', spacePermissions: ['invite_member'], metadata: { onboarding: true } };
  const member = { publicUserId: 'bob' } as SpaceRecord['members'][string];
  const { wrapper, desktop } = await createStoreWrapper({ space: [space] });
  const start = () => {
    cleanup();
    render(<Stickies />, { wrapper });
  };
  const getOffer = () => screen.queryByRole('complementary')?.getAttribute('aria-label');
  const close = () => fireEvent.click(screen.getByRole('button', { name: 'Close' }));

  start();
  expect(getOffer()).toBe('Need help getting started?');
  close();
  expect(getOffer()).toBeUndefined();
  start();
  expect(getOffer()).toBe('Bring your team on board');
  act(() =>
    desktop.receive({ space: [SpaceRecord.create({ ...space, members: { ada: member, bob: member } })] }),
  );
  start();
  expect(getOffer()).toBe('Connect WhatsApp with Velmo');
});
