import type { ReactNode } from 'react';
import { RouterProvider } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';
import { FEATURE_NO_LOADER } from '../../../model/config/featureFlags';
import { AUTH_TOKEN_LS_KEY } from '../../../model/config/storageKeys';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { signedInSide, signedOutSide } from '../app/sides';
import { ErrorBoundaryFallback } from '../fallbacks/ErrorBoundaryFallback';
import { OfflineError } from '../fallbacks/OfflineError';
import { createInitialPropsPromiseForRenderer } from './createInitialPropsPromiseForRenderer';
import { StartObjectsContext } from './StartObjectsContext';

/** Gives what the window shows, once a signed-in user's records are there. */
export async function loadApplication(bridge: VelmoDesktopBridge): Promise<ReactNode> {
  try {
    const [startObjects] = await Promise.all([
      createInitialPropsPromiseForRenderer(bridge),
      loadLikelySide(bridge),
    ]);
    const { auth, router, sync } = startObjects;
    if (auth.isLoggedIn() && !FEATURE_NO_LOADER) await waitForFirstSync(sync);
    return (
      <StartObjectsContext value={startObjects}>
        {/* A view is there before the next key, which would otherwise go to the one that is being left. */}
        <RouterProvider router={router} useTransitions={false} />
      </StartObjectsContext>
    );
  } catch (error) {
    if (error instanceof NetworkOfflineError) return <OfflineError />;
    return <ErrorBoundaryFallback errorId={VelmoErrorReporter.captureException(error)} />;
  }
}

/** Its code comes while the service is still asked whether the session holds. */
async function loadLikelySide({ storage }: VelmoDesktopBridge): Promise<void> {
  const hasSession = !!(await storage.getItemAsync(AUTH_TOKEN_LS_KEY));
  await (hasSession ? signedInSide : signedOutSide).load();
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
