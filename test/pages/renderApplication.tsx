import { render, screen } from '@testing-library/react';
import { expect, onTestFinished, vi } from 'vitest';
import { createVelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { UserDetailsRecord } from '../../src/model/records/UserDetailsRecord';
import { UserSettingsRecord } from '../../src/model/records/UserSettingsRecord';
import { loadApplication } from '../../src/pages/shell/start/loadApplication';
import { FakeStoreDesktop, type TestRecords } from './createStoreWrapper';
import { holdToasts } from './holdToasts';
import '../../src/pages/kit/tokens.css';
import '../../src/pages/kit/base.css';

/** The addresses that respond with a list. */
const LIST_URLS = /\/calendar_providers|\/smart_cards/;

/** Responds to a request whose content doesn't matter to the test. */
export const createEmptyResponse = (url: string) => new Response(LIST_URLS.test(url) ? '[]' : '{}');

/**
 * Renders the main window's whole page against a fake main process, which `prepare` can configure first. The
 * user last viewed all tasks, so the page opens there.
 */
export async function startPage(records: TestRecords, prepare?: (desktop: FakeStoreDesktop) => void) {
  const fetch = vi
    .spyOn(window, 'fetch')
    .mockImplementation(async (input) =>
      createEmptyResponse(input instanceof Request ? input.url : String(input)),
    );
  const service = Object.assign(document.createElement('meta'), {
    name: 'velmo-service',
    content: 'https://service.example',
  });
  document.head.append(service);
  Object.assign(window, { _INITIALIZE_NOW_: Date.now() });

  const toasts = holdToasts();
  const desktop = new FakeStoreDesktop(records);
  desktop.signIn({ webConfig: UserSettingsRecord.create({ defaultViewLastViewed: 'allmytasks' }) });
  desktop.commands.updateUserDetails = (changes: object) => {
    desktop.userDetails = UserDetailsRecord.create(desktop.userDetails);
    UserDetailsRecord.update(desktop.userDetails, changes);
    desktop.emitAuthEvent('userDetailsUpdate');
  };
  const bridge = createVelmoDesktopBridge(desktop);
  prepare?.(desktop);
  const { container, unmount } = render(await loadApplication(bridge));
  container.id = 'root';
  onTestFinished(() => {
    unmount();
    // Flush pending requests now, while the meta element with the service URL still exists.
    window.dispatchEvent(new Event('pagehide'));
    container.remove();
    service.remove();
    fetch.mockRestore();
    toasts.release();
    localStorage.clear();
    sessionStorage.clear();
  });
  return { desktop, fetch, sync: bridge.sync, dismissToasts: toasts.dismiss };
}

/** Like `startPage`, but also waits until the first view has rendered. */
export async function renderApplication(...options: Parameters<typeof startPage>) {
  const [records] = options;
  if (!records.category?.length) throw new Error('Add a list: without one the page waits for its first sync');
  const started = await startPage(...options);
  await expect.poll(() => screen.queryByRole('link', { current: 'page' })).not.toBeNull();
  return started;
}

const getRunningAnimations = () =>
  document
    .getAnimations()
    .filter(
      ({ effect, timeline }) => timeline === document.timeline && effect?.getTiming().iterations !== Infinity,
    );

/** Waits until all animations have finished, except infinite ones and those that follow scrolling. */
export async function waitForAnimations(): Promise<void> {
  let running: Animation[];
  do {
    await Promise.allSettled(getRunningAnimations().map(({ finished }) => finished));
    // What has just opened, or follows another animation, starts to move only with one of the next frames.
    for (const _ of [1, 2, 3]) await new Promise(requestAnimationFrame);
    running = getRunningAnimations();
  } while (running.length > 0);
}
