/*
 * Lays out the signed-in application: the sidebar, the header and the global helpers stay in place
 * around the screen that the router picks. All of it sits inside the boundary that syncs the
 * page's state. While a screen is still loading, the loader replaces that screen alone.
 */
import { Suspense } from 'react';
import { useRoutes } from 'react-router';
import { PageStateSyncBoundary } from '../../data/store/PageStateSyncBoundary';
import { AppDeepLinks } from '../../deepLinks/AppDeepLinks';
import { AppLoader } from '../../kit/media/AppLoader';
import { ModalRoot } from '../../kit/overlays/ModalRoot';
import { useNotificationBarVisibility } from '../../kit/overlays/NotificationBarContext';
import { AppKeyboardShortcuts } from '../../shortcuts/AppKeyboardShortcuts';
import { AppSidebar } from '../../sidebar/AppSidebar';
import { AppHeader } from '../header/AppHeader';
import { createRoutes } from './createRoutes';
import './AppUserLoggedIn.css';

/**
 * Built once for the module, so each render hands the router the same route objects.
 */
const ROUTES = createRoutes();

/** Apart from the frame, which needn't be drawn again for another address. */
function Screen() {
  // Reads the current address, so a navigation renders this component again without involving its
  // parent.
  return useRoutes(ROUTES);
}

/** The frame of everything that a signed-in user sees. */
export function AppUserLoggedIn() {
  const hasNotificationBar = useNotificationBarVisibility();
  return (
    <PageStateSyncBoundary>
      <div className="AppUserLoggedIn" data-has-notification-bar={hasNotificationBar || undefined}>
        <AppSidebar />
        <main className="AppUserLoggedIn__body">
          <Suspense fallback={<AppLoader />}>
            <Screen />
          </Suspense>
          <AppHeader />
        </main>
        <AppDeepLinks />
        <AppKeyboardShortcuts />
        <ModalRoot />
      </div>
    </PageStateSyncBoundary>
  );
}
