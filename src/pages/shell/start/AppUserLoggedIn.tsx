import { Suspense } from 'react';
import { Outlet } from 'react-router';
import { PageStateSyncBoundary } from '../../data/store/PageStateSyncBoundary';
import { AppLoader } from '../../kit/media/AppLoader';
import { ModalRoot } from '../../kit/overlays/ModalRoot';
import { useNotificationBarVisibility } from '../../kit/overlays/NotificationBarContext';
import { AppDeepLinks } from '../deepLinks/AppDeepLinks';
import { AppKeyboardShortcuts } from '../shortcuts/AppKeyboardShortcuts';
import './AppUserLoggedIn.css';

/** The frame of everything that a signed-in user sees. */
export function AppUserLoggedIn() {
  const hasNotificationBar = useNotificationBarVisibility();
  return (
    <PageStateSyncBoundary>
      <div className="AppUserLoggedIn" data-has-notification-bar={hasNotificationBar || undefined}>
        <main className="AppUserLoggedIn__body">
          <Suspense fallback={<AppLoader />}>
            <Outlet />
          </Suspense>
        </main>
        <AppDeepLinks />
        <AppKeyboardShortcuts />
        <ModalRoot />
      </div>
    </PageStateSyncBoundary>
  );
}
