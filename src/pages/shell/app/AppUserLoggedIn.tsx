import { Suspense } from 'react';
import { PageStateSyncBoundary } from '../../data/store/PageStateSyncBoundary';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { useNotificationBarVisibility } from '../../kit/toasts/NotificationBarContext';
import { AppDeepLinks } from '../../navigation/deepLinks/AppDeepLinks';
import { ScreensContext } from '../../navigation/ScreensContext';
import { AppKeyboardShortcuts } from '../../navigation/shortcuts/AppKeyboardShortcuts';
import { AppHeader } from '../header/AppHeader';
import { AppRoutes } from '../routes/AppRoutes';
import { AppSidebar } from '../sidebar/AppSidebar';
import { AppTimeTracker } from '../timeTracker/AppTimeTracker';
import { SCREENS } from './SCREENS';
import './AppUserLoggedIn.css';

// Re-exported so that the start-up code can preload a route after importing this module dynamically.
export { preloadRoute } from '../routes/AppRoutes';

/** The frame around every screen of a signed-in user. */
export function AppUserLoggedIn() {
  const hasNotificationBar = useNotificationBarVisibility();
  return (
    <PageStateSyncBoundary>
      <ScreensContext value={SCREENS}>
        <div className="AppUserLoggedIn" data-has-notification-bar={hasNotificationBar || undefined}>
          <AppSidebar />
          <main className="AppUserLoggedIn__body">
            <Suspense fallback={<AppLoader />}>
              <AppRoutes />
            </Suspense>
            <AppHeader />
          </main>
          <AppDeepLinks />
          <AppKeyboardShortcuts />
          <AppTimeTracker />
          <ModalRoot />
        </div>
      </ScreensContext>
    </PageStateSyncBoundary>
  );
}
