import { Suspense, useDeferredValue, useEffect } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { FEATURE_FORCE_CRASH, FEATURE_NO_LOADER } from '../../../model/config/featureFlags';
import { DOCUMENT_TITLE_CACHE_LS_KEY } from '../../../model/config/storageKeys';
import { useAuth } from '../../auth/useAuth';
import { useLazyModule } from '../../kit/hooks/LazyModule';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { FullWindowLoader } from '../fallbacks/FullWindowLoader';
import { useDefaultViewPreload } from '../routes/preloadActiveRoute';
import type { StartObjects } from '../start/createInitialPropsPromiseForRenderer';
import { signedInModule, signedOutModule } from './appModules';
import { useAppIsPostFirstSyncStartupLogin } from './useAppIsPostFirstSyncStartupLogin';
import { usePointerAnchor } from './usePointerAnchor';

/** Renders the application for a signed-in user, and the sign-in screens otherwise. */
export function App({ storage, sync }: Pick<StartObjects, 'storage' | 'sync'>) {
  if (FEATURE_FORCE_CRASH) throw new Error('FEATURE_FORCE_CRASH');
  const auth = useAuth();
  const isSynced = useAppIsPostFirstSyncStartupLogin(auth, sync);
  const isReady = FEATURE_NO_LOADER ? auth.isLoggedIn : isSynced;
  // After a sign-in or sign-out, the previous screen stays visible while the next renders in the background.
  const isApplicationShown = useDeferredValue(isReady);
  const signedIn = useLazyModule(signedInModule, auth.isLoggedIn);
  const signedOut = useLazyModule(signedOutModule, !auth.isLoggedIn);
  useDefaultViewPreload(auth.isLoggedIn ? auth.userDetails : null, storage);
  useWindowTitle(isReady, storage);
  usePointerAnchor(sync);

  const toasts = useMiniToastNotifications();
  useEffect(() => {
    if (!isReady) toasts.deleteAll();
  }, [isReady, toasts]);

  if (isApplicationShown && signedIn) {
    return (
      <Suspense fallback={<FullWindowLoader />}>
        <signedIn.AppUserLoggedIn storage={storage} />
      </Suspense>
    );
  }
  return signedOut ? <signedOut.AppLogin /> : <FullWindowLoader />;
}

function useWindowTitle(isReady: boolean, storage: StartObjects['storage']): void {
  const { formatMessage } = useI18n();
  const title = formatMessage(isReady ? '_.main-window.title.logged-in' : '_.main-window.title.logged-out');
  useEffect(() => {
    document.title = title;
    // At the next start, an inline script of index.html restores the title before any module has loaded.
    storage.setItem(DOCUMENT_TITLE_CACHE_LS_KEY, title);
  }, [title, storage]);
}
