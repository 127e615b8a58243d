import type { ReactNode } from 'react';
import { unstable_HistoryRouter as HistoryRouter } from 'react-router';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { FEATURE_NO_LOADER } from '../../../model/config/featureFlags';
import { AUTH_TOKEN_LS_KEY, DEFAULT_VIEW_PATH_CACHE_LS_KEY } from '../../../model/config/storageKeys';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { isDeepLinkUrl } from '../../navigation/deepLinks/useIsDeepLink';
import { signedOutModule } from '../app/appModules';
import { ErrorBoundaryFallback } from '../fallbacks/ErrorBoundaryFallback';
import { OfflineError } from '../fallbacks/OfflineError';
import { ServiceFailure } from '../fallbacks/ServiceFailure';
import { RootLayout } from '../root/RootLayout';
import { ServiceOriginsProvider } from '../root/ServiceOriginsProvider';
import { getDefaultViewPath } from '../routes/getDefaultViewPath';
import { preloadActiveRoute, preloadCachedRoute } from '../routes/preloadActiveRoute';
import { createInitialPropsPromiseForRenderer } from './createInitialPropsPromiseForRenderer';
import { ServiceFailureError } from './ServiceFailureError';
import { StartObjectsContext } from './StartObjectsContext';
import { waitForFirstSync } from './waitForService';

/** Returns the window's content. For a signed-in user, first waits for the records and the first screen. */
export async function loadApplication(bridge: VelmoDesktopBridge): Promise<ReactNode> {
  try {
    const [startObjects] = await Promise.all([
      createInitialPropsPromiseForRenderer(bridge),
      preloadLikelyScreen(bridge),
    ]);
    const { auth, history, sync } = startObjects;
    if (auth.isLoggedIn() && !FEATURE_NO_LOADER) {
      const userDetails = auth.getUserDetails();
      await Promise.all([waitForFirstSync(sync), preloadActiveRoute(userDetails)]);
      // Redirecting from "/" would first render and paint the window without a view.
      if (!isDeepLinkUrl()) history.replace(getDefaultViewPath(userDetails?.webConfig));
    }
    return (
      <StartObjectsContext value={startObjects}>
        {/* With transitions, a key pressed right after a navigation would still go to the previous view. */}
        <HistoryRouter history={history} useTransitions={false}>
          <RootLayout />
        </HistoryRouter>
      </StartObjectsContext>
    );
  } catch (error) {
    if (error instanceof NetworkOfflineError) {
      return (
        <ServiceOriginsProvider>
          <OfflineError />
        </ServiceOriginsProvider>
      );
    }
    if (error instanceof ServiceFailureError) return <ServiceFailure recovery={error.recovery} />;
    return <ErrorBoundaryFallback errorId={VelmoErrorReporter.captureException(error)} />;
  }
}

/** Loads the code that will probably be shown first, while the service is still validating the session. */
async function preloadLikelyScreen({ storage }: VelmoDesktopBridge): Promise<void> {
  // Only a signed-in user has a cached path, and unlike the token it is already at hand.
  const hasSession =
    storage.getItem(DEFAULT_VIEW_PATH_CACHE_LS_KEY) !== null ||
    !!(await storage.getItemAsync(AUTH_TOKEN_LS_KEY));
  await (hasSession ? preloadCachedRoute(storage) : signedOutModule.load());
}
