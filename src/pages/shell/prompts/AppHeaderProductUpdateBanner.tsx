/*
 * Decides when the drawer about the latest changes is open, by comparing the running version with
 * the one in storage. The deep link, the version check and other users of isWhatsNewOpenAtom all
 * open it through that atom, which also triggers loading the layout.
 */
import { useAtom } from 'jotai';
import { useEffect } from 'react';
import { APP_HEADER_PRODUCT_UPDATE_LAST_ID_LS } from '../../../model/config/storageKeys';
import { getAppVersion } from '../../../model/getAppVersion';
import { isWhatsNewOpenAtom } from '../../data/account/isWhatsNewOpenAtom';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';
import { useDeepLink } from '../../navigation/deepLinks/DeepLinkerContext';
import type { StartObjects } from '../start/createInitialPropsPromiseForRenderer';

const drawerModule = new LazyModule(() => import('./AppHeaderProductUpdateBannerLayout'));

/** Opens the drawer that describes the latest changes, at the first start of a new version and on request. */
export function AppHeaderProductUpdateBanner({ storage }: Pick<StartObjects, 'storage'>) {
  const [isOpen, setIsOpen] = useAtom(isWhatsNewOpenAtom);
  const drawer = useLazyModule(drawerModule, isOpen);
  useDeepLink('whatsnew', () => setIsOpen(true));
  useEffect(() => {
    const seenVersion = storage.getItem(APP_HEADER_PRODUCT_UPDATE_LAST_ID_LS);
    // A missing entry means that no version was recorded yet, so the current one is stored without
    // opening the drawer. With 1.0 stored and 1.1 running, the drawer opens.
    if (seenVersion === null) storage.setItem(APP_HEADER_PRODUCT_UPDATE_LAST_ID_LS, getAppVersion());
    else if (seenVersion !== getAppVersion()) setIsOpen(true);
  }, [storage, setIsOpen]);
  const close = () => {
    // The version is recorded on closing, not on opening. If the application quits while the
    // drawer is open, the drawer opens again at the next start.
    storage.setItem(APP_HEADER_PRODUCT_UPDATE_LAST_ID_LS, getAppVersion());
    setIsOpen(false);
  };
  return drawer && <drawer.AppHeaderProductUpdateBannerLayout isVisible={isOpen} onCloseClick={close} />;
}
