import { Suspense } from 'react';
import { Outlet } from 'react-router';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAuth } from '../../auth/useAuth';
import { PageStateSyncBoundary } from '../../data/store/PageStateSyncBoundary';
import { AppLoader } from '../../kit/media/AppLoader';
import { ButtonRounded } from '../../kit/menus/ButtonRounded';
import { ModalRoot } from '../../kit/overlays/ModalRoot';
import { useNotificationBarVisibility } from '../../kit/overlays/NotificationBarContext';
import './AppUserLoggedIn.css';

/** The frame of everything that a signed-in user sees. */
export function AppUserLoggedIn() {
  const { isPending, logout } = useAuth();
  const hasNotificationBar = useNotificationBarVisibility();
  return (
    <PageStateSyncBoundary>
      <div className="AppUserLoggedIn" data-has-notification-bar={hasNotificationBar || undefined}>
        <main className="AppUserLoggedIn__body">
          <ButtonRounded theme="secondary" isLoading={isPending} onClick={logout}>
            <FormattedMessage id="SettingsMenuProfileTab.nav.signOut" />
          </ButtonRounded>
          <Suspense fallback={<AppLoader />}>
            <Outlet />
          </Suspense>
        </main>
        <ModalRoot />
      </div>
    </PageStateSyncBoundary>
  );
}
