import { Suspense } from 'react';
import { useRoutes } from 'react-router';
import { PageStateSyncBoundary } from '../../data/store/PageStateSyncBoundary';
import { ModalRoot } from '../../kit/modals/ModalRoot';
import { AppLoader } from '../../kit/placeholders/AppLoader';
import { useNotificationBarVisibility } from '../../kit/toasts/NotificationBarContext';
import { AppDeepLinks } from '../../navigation/deepLinks/AppDeepLinks';
import { AppKeyboardShortcuts } from '../../navigation/shortcuts/AppKeyboardShortcuts';
import { AppHeader } from '../header/AppHeader';
import { AppSidebar } from '../sidebar/AppSidebar';
import { createRoutes } from './createRoutes';
import './AppUserLoggedIn.css';

const ROUTES = createRoutes();

/** Apart from the frame, which needn't be drawn again for another address. */
function Screen() {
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
