import type { ComponentType } from 'react';
import { RouterProvider } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { createInitialPropsPromiseForRenderer } from './createInitialPropsPromiseForRenderer';
import { ErrorBoundaryFallback } from './ErrorBoundaryFallback';
import { OfflineError } from './OfflineError';
import { StartObjectsContext } from './StartObjectsContext';

/** Gives what the window shows, once a signed-in user's records are there. */
export async function loadApplication(bridge: VelmoDesktopBridge): Promise<{ default: ComponentType }> {
  try {
    const startObjects = await createInitialPropsPromiseForRenderer(bridge);
    const { auth, router, sync } = startObjects;
    if (auth.isLoggedIn()) await waitForFirstSync(sync);
    return {
      default: () => (
        <StartObjectsContext value={startObjects}>
          <RouterProvider router={router} />
        </StartObjectsContext>
      ),
    };
  } catch (error) {
    if (error instanceof NetworkOfflineError) return { default: OfflineError };
    const errorId = VelmoErrorReporter.captureException(error);
    return { default: () => <ErrorBoundaryFallback errorId={errorId} /> };
  }
}

async function waitForFirstSync(sync: DesktopSyncPrerender): Promise<void> {
  if (sync.isReady()) return;
  await new Promise<void>((resolve) => {
    const release = sync.on('first-sync', () => {
      release();
      resolve();
    });
  });
}
