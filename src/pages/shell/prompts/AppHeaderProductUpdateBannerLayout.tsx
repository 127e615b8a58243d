import { Zap } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useI18n } from '../../../i18n/useI18n';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { Drawer } from '../../kit/layout/Drawer';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import './AppHeaderProductUpdateBannerLayout.css';

interface AppHeaderProductUpdateBannerLayoutProps {
  isVisible: boolean;
  onCloseClick: () => void;
}

/** Shows the website's page about the latest changes. */
export function AppHeaderProductUpdateBannerLayout({
  isVisible,
  onCloseClick,
}: AppHeaderProductUpdateBannerLayoutProps) {
  const { formatMessage } = useI18n();
  const analytics = useAnalytics();
  useEffect(() => {
    if (isVisible) analytics?.track('whats_new_entered');
  }, [isVisible, analytics]);
  return (
    <>
      <Backdrop isVisible={isVisible} />
      <Drawer
        isVisible={isVisible}
        isAboveBackdrop
        close={onCloseClick}
        title={
          <span className="AppHeaderProductUpdateBannerLayout__title">
            <Zap aria-hidden />
            {formatMessage('AppHeaderProductUpdateBannerLayout.modal-title')}
          </span>
        }
      >
        <UpdatePage title={formatMessage('AppHeaderProductUpdateBannerLayout.page')} />
      </Drawer>
    </>
  );
}

function UpdatePage({ title }: { title: string }) {
  const [isLoaded, setIsLoaded] = useState(false);
  // The time keeps an old copy of the page from being shown.
  const [url] = useState(
    () => `${serviceUrls.SETTINGS_PRODUCT_WHATS_NEW_URL}?t=${Date.now().toString(32)}#embedded`,
  );
  return (
    <div className="AppHeaderProductUpdateBannerLayout">
      {!isLoaded && <LoadingSpinnerIcon size="medium" />}
      <iframe title={title} src={url} hidden={!isLoaded} onLoad={() => setIsLoaded(true)} />
    </div>
  );
}
