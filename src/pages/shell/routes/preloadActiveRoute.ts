import { useEffect } from 'react';
import type { VelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { DEFAULT_VIEW_PATH_CACHE_LS_KEY } from '../../../model/config/storageKeys';
import type { UserDetailsRecord } from '../../../model/records/UserDetailsRecord';
import { captureException } from '../../../model/utils/captureException';
import { signedInModule } from '../app/appModules';
import { getDefaultViewPath } from './getDefaultViewPath';

type Storage = VelmoDesktopBridge['storage'];

/** Loads the signed-in application and the screen that it opens on. */
export async function preloadActiveRoute(userDetails: UserDetailsRecord | null): Promise<void> {
  await preload(getDefaultViewPath(userDetails?.webConfig));
}

/** Like `preloadActiveRoute`, but uses the previous run's default view, so it needs no user details. */
export async function preloadCachedRoute(storage: Storage): Promise<void> {
  await preload(storage.getItem(DEFAULT_VIEW_PATH_CACHE_LS_KEY));
}

/**
 * Loads the default view during the first sync after a sign-in, and caches its path for the next start. Nobody has one
 * after signing out.
 */
export function useDefaultViewPreload(userDetails: UserDetailsRecord | null, storage: Storage): void {
  const path = userDetails && getDefaultViewPath(userDetails.webConfig);
  useEffect(() => {
    if (!path) {
      storage.removeItem(DEFAULT_VIEW_PATH_CACHE_LS_KEY);
      return;
    }
    storage.setItem(DEFAULT_VIEW_PATH_CACHE_LS_KEY, path);
    preload(path).catch(captureException);
  }, [path, storage]);
}

async function preload(path: string | null): Promise<void> {
  const { preloadRoute } = await signedInModule.load();
  if (path) await preloadRoute(path);
}
