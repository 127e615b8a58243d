import { useEffect, useState } from 'react';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { usePing } from '../../kit/hooks/usePing';
import { ErrorPage } from './ErrorPage';
import { FullWindowLoader } from './FullWindowLoader';
import './OfflineError.css';

/** Milliseconds to wait before reloading, which gives the network time to come back. */
const RELOAD_DELAY = 1500;

/** Milliseconds to wait before reloading if the service can be reached but refused the start, as when it is busy. */
const REFUSED_RELOAD_DELAY = 30_000;

/**
 * Shown instead of the application when a signed-in user starts it while offline. It reloads by itself, because an
 * application that starts at login can have a hidden window and nobody who clicks.
 */
export function OfflineError() {
  const [isRequested, setIsRequested] = useState(false);
  const [isRefused, setIsRefused] = useState<boolean>();
  const isReachable = usePing(isRefused === true);
  // A service that responds to the very first ping was reachable when it failed to start the application.
  if (isRefused === undefined && isReachable !== undefined) setIsRefused(isReachable);

  const isReloading = isRequested || (isReachable === true && isRefused === false);
  const delay = isReloading ? RELOAD_DELAY : isRefused ? REFUSED_RELOAD_DELAY : undefined;
  useEffect(() => {
    if (delay === undefined) return;
    const timer = setTimeout(() => location.reload(), delay);
    return () => clearTimeout(timer);
  }, [delay]);

  if (isReloading) return <FullWindowLoader />;
  return (
    <ErrorPage picture={<OfflinePicture />}>
      <div className="OfflineError">
        <h1>Hey, you’re offline</h1>
        <p>
          This page can’t be displayed because your computer is currently offline.
          <br />
          No need to worry, your data is safe. Try to{' '}
          <ButtonInlineText onClick={() => setIsRequested(true)}>refresh</ButtonInlineText>.
        </p>
      </div>
    </ErrorPage>
  );
}

/** A cloud in front of the sun. */
function OfflinePicture() {
  return (
    <svg width="280" height="160" viewBox="0 0 280 160" aria-hidden="true">
      <rect width="280" height="160" rx="80" fill="var(--art-sky-deep)" />
      <circle cx="176" cy="60" r="30" fill="var(--art-sun)" />
      <path d="M92 122a25 25 0 0 1 0-50 36 36 0 0 1 70-4 28 28 0 0 1 24 54z" fill="var(--art-paper)" />
    </svg>
  );
}
