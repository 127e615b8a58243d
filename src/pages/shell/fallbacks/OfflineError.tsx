import { useState } from 'react';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { usePing } from '../../kit/hooks/usePing';
import { ErrorPage } from './ErrorPage';
import { FullWindowLoader } from './FullWindowLoader';
import { useReloadAfter } from './useReloadAfter';

/** Milliseconds to wait before reloading, which gives the network time to come back. */
const RELOAD_DELAY = 1500;

/**
 * The same if the very first ping succeeds. The network is only just back, or a firewall blocks all requests but
 * pings, so that the page would reload forever.
 */
const EARLY_RELOAD_DELAY = 5000;

/**
 * Shown instead of the application when a signed-in user starts it while offline. It reloads by itself, because an
 * application that starts at login can have a hidden window and nobody who clicks.
 */
export function OfflineError() {
  const isReachable = usePing(false);
  const [delay, setDelay] = useState(EARLY_RELOAD_DELAY);
  if (isReachable === false && delay !== RELOAD_DELAY) setDelay(RELOAD_DELAY);
  const [isRequested, setIsRequested] = useState(false);
  const isReloading = isRequested || isReachable === true;
  useReloadAfter(isReloading ? delay : undefined);

  if (isReloading) return <FullWindowLoader />;
  return (
    <ErrorPage title="Hey, you’re offline" picture={<OfflinePicture />}>
      <p className="OfflineError">
        This page can’t be displayed because your computer is currently offline.
        <br />
        No need to worry, your data is safe. Try to{' '}
        <ButtonInlineText onClick={() => setIsRequested(true)}>refresh</ButtonInlineText>.
      </p>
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
