/*
 * Loads a web page into a frame inside a drawer, after a separate request has shown that the
 * address can be reached. UpdatePage moves from connecting to loading or failed, and from loading
 * to loaded when the frame reports its load event. A retry goes back to connecting, which runs the
 * request again. The drawer and the page in the frame share one close callback.
 */
import { Zap } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useI18n } from '../../../i18n/useI18n';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { LoadFailure } from '../../data/rest/LoadFailure';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { Drawer } from '../../kit/layout/Drawer';
import { Backdrop } from '../../kit/overlays/Backdrop';
import { LoadingSpinnerIcon } from '../../kit/placeholders/LoadingSpinnerIcon';
import { fetchUncached } from '../../kit/utils/fetchUncached';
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
  // Tracks each change to visible, not each render.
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
        <UpdatePage title={formatMessage('AppHeaderProductUpdateBannerLayout.page')} onClose={onCloseClick} />
      </Drawer>
    </>
  );
}

function UpdatePage({ title, onClose }: { title: string; onClose: () => void }) {
  // The spinner shows while connecting and loading. The frame exists from loading on, but stays
  // hidden until loaded, so a half-loaded page is not seen.
  const [status, setStatus] = useState<'connecting' | 'loading' | 'loaded' | 'failed'>('connecting');
  // The time keeps an old copy of the page from being shown.
  const [url] = useState(
    () => `${serviceUrls.SETTINGS_PRODUCT_WHATS_NEW_URL}?t=${Date.now().toString(32)}#embedded`,
  );
  // The effect depends on this flag instead of the status. The step from loading to loaded
  // therefore doesn't run it again, while a retry after a failure does.
  const isConnecting = status === 'connecting';
  // A frame doesn't report a failure, but shows the browser's own error page.
  useEffect(() => {
    if (!isConnecting) return;
    const controller = new AbortController();
    // An aborted request also rejects. Without this check, closing the drawer's content during the
    // request would be taken for a failure and set the status.
    const finish = (next: 'loading' | 'failed') => !controller.signal.aborted && setStatus(next);
    // With no-cors the response can't be read, and even an HTTP error status resolves. The request
    // thus tells whether the server answers, not whether the page exists.
    fetchUncached(url, { mode: 'no-cors', signal: controller.signal }).then(
      () => finish('loading'),
      () => finish('failed'),
    );
    return () => controller.abort();
  }, [url, isConnecting]);
  const isLoaded = status === 'loaded';

  const frame = useRef<HTMLIFrameElement>(null);
  // Keeps the message listener registered once, even if the parent passes a new onClose with each
  // render.
  const close = useStableCallback(onClose);
  // Keys that are pressed in the frame don't reach this window, so the page reports Escape itself.
  useEffect(() => {
    const handleMessage = ({ source, data }: MessageEvent) => {
      // Other windows and frames can post messages here too, so the source must be this frame. A
      // message without a source is ignored, as it would otherwise equal the null contentWindow of
      // a detached frame.
      if (data === 'close' && source && source === frame.current?.contentWindow) close();
    };
    window.addEventListener('message', handleMessage);
    return () => window.removeEventListener('message', handleMessage);
  }, [close]);
  return (
    <div className="AppHeaderProductUpdateBannerLayout">
      {status === 'failed' ? (
        <LoadFailure onRetry={() => setStatus('connecting')}>
          <FormattedMessage id="_.errors.offline" />
        </LoadFailure>
      ) : (
        !isLoaded && <LoadingSpinnerIcon size="medium" />
      )}
      {(status === 'loading' || isLoaded) && (
        <iframe ref={frame} title={title} src={url} hidden={!isLoaded} onLoad={() => setStatus('loaded')} />
      )}
    </div>
  );
}
