/*
 * Sets up a shared workspace on a running test service and renders page elements against it. The
 * three devices talk to the service directly, while the page works on its own store, which is
 * filled from a device when `render` is called. Changes made through a device therefore stay
 * invisible to the page until `syncPage` carries them over. In the other direction, `readMembers`
 * and `readRequestBodies` ask the service what the page's actions have really done.
 */
import { act, cleanup, render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { createMemoryRouter, RouterProvider } from 'react-router';
import { onTestFinished, vi } from 'vitest';
import { AUTH_TOKEN_LS_KEY } from '../../src/model/config/storageKeys';
import { mapKinds } from '../../src/model/store/mapKinds';
import { AnalyticsProvider } from '../../src/pages/analytics/AnalyticsProvider';
import type { SyncUpdates } from '../../src/pages/data/updates/SyncUpdates';
import type { HttpFault, RecordedRequest } from '../../src/service/testing/HttpFaults';
import { TestDevice } from '../../src/service/testing/TestDevice';
import { createStoreWrapper } from '../pages/createStoreWrapper';
import { startServiceForPage } from './startServiceForPage';

/**
 * A workspace "team" on the current test's own service. Anna is its admin and the only member of its board "plan"; Bob and
 * Cleo are members of the workspace.
 */
export class TeamScene {
  static async create(): Promise<TeamScene> {
    const service = await startServiceForPage();
    // Registered before the first request, so that the service is closed even if the rest of the
    // setup fails. The page is unmounted first, while the service still answers.
    onTestFinished(async () => {
      cleanup();
      vi.restoreAllMocks();
      await service.close();
    });
    const signIn = async (name: string) => {
      const body = JSON.stringify({ name, email: `${name.toLowerCase()}@example.com` });
      const response = await fetch(`${service.origin}/__test/session`, { method: 'POST', body });
      const device = new TestDevice(service.origin, (await response.json()).auth_token);
      await device.pull();
      return device;
    };
    const scene = new TeamScene(await signIn('Anna'), await signIn('Bob'), await signIn('Cleo'));
    // The order counts: the members and the board both refer to the workspace "team", so it has to
    // exist first.
    await scene.anna.post('/me/spaces/create', { id: 'team', name: 'Team' });
    await scene.anna.post('/me/spaces/members/add', {
      spaceId: 'team',
      members: ['bob', 'cleo'].map((name) => ({ memberEmail: `${name}@example.com`, permission: 'MEMBER' })),
    });
    await scene.anna.post('/me/boards/create', {
      id: 'plan',
      spaceId: 'team',
      name: 'Plan',
      position: '8000',
    });
    return scene;
  }

  constructor(
    readonly anna: TestDevice,
    readonly bob: TestDevice,
    readonly cleo: TestDevice,
  ) {}

  addToBoard({ userId }: TestDevice, permission: string, boardId = 'plan'): Promise<unknown> {
    return this.anna.post('/me/boards/members/add', {
      boardId,
      members: [{ memberPuid: userId, permission }],
    });
  }

  /** Returns the board's members on the service as "e-mail level". */
  async readMembers(boardId = 'plan'): Promise<string[]> {
    // Asked of the service and not of a device's pulled records, so no `pull` is needed before. An
    // unknown board id makes the destructuring below throw.
    const { body } = await this.anna.request('GET', '/me/spaces/boards?spaceId=team&includePrivate=true');
    const { members } = body.board.find(({ id }: { id: string }) => id === boardId);
    return Object.values<{ email: string; permissionLevel: string }>(members).map(
      ({ email, permissionLevel }) => `${email} ${permissionLevel}`,
    );
  }

  /**
   * The fault applies to one request, so a second attempt at the same path can succeed.
   */
  fail(fault: Omit<HttpFault, 'times'>): Promise<unknown> {
    return this.anna.post('/__test/faults', { times: 1, ...fault });
  }

  /** Makes the page's next request fail as it does without a network. */
  failOffline(): void {
    // The rejection hits the next `fetch` of the whole test, whoever makes it. Call this directly
    // before the action that should fail; later calls reach the real function again.
    vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  }

  async readRequestBodies(path: string): Promise<Record<string, unknown>[]> {
    const { body } = await this.anna.request('GET', `/__test/requests?path=${path}`);
    return body.map((request: RecordedRequest) => request.body);
  }

  /** Renders the element for the device's user. The page receives later changes only through `syncPage`. */
  async render(element: ReactNode, device = this.anna) {
    const readService = async () => {
      await device.pull();
      return mapKinds<SyncUpdates>((kind) => device.all(kind));
    };
    const { wrapper, desktop, sync } = await createStoreWrapper(await readService());
    const analytics = { track: vi.fn(), getUtms: () => new Map<string, string>() };
    const router = createMemoryRouter([{ path: '*', element }]);
    // Nothing is rendered at first, so that the sign-in below is complete before the element
    // mounts.
    const { rerender } = render(null, { wrapper });
    await act(async () => {
      desktop.signIn({ id: device.userId, email: String(device.get('user', device.userId)?.email) });
      desktop.stored.set(AUTH_TOKEN_LS_KEY, device.token);
      desktop.emitAuthEvent('loggedIn');
    });
    rerender(
      <AnalyticsProvider analytics={analytics}>
        <RouterProvider router={router} />
      </AnalyticsProvider>,
    );
    return {
      sync,
      desktop,
      router,
      track: analytics.track,
      async syncPage() {
        // The device's state is fetched before `act` begins. Inside it, the page's outstanding
        // writes are confirmed before the newer updates arrive.
        const updates = await readService();
        await act(async () => {
          if (desktop.written.length > 0) desktop.confirmWrites();
          desktop.receive(updates);
        });
      },
    };
  }
}
