import { useEffect, useState } from 'react';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { ErrorPage } from './ErrorPage';
import { FullWindowLoader } from './FullWindowLoader';

/** Milliseconds to wait before reloading, which gives the network time to come back. */
const RELOAD_DELAY = 1500;

/** Shown instead of the application when a signed-in user starts it while offline. */
export function OfflineError() {
  const [isReloading, setIsReloading] = useState(false);
  useEffect(() => {
    if (!isReloading) return;
    const timer = setTimeout(() => location.reload(), RELOAD_DELAY);
    return () => clearTimeout(timer);
  }, [isReloading]);

  if (isReloading) return <FullWindowLoader />;
  return (
    <ErrorPage>
      <p>
        This page can’t be displayed because your computer is currently offline.
        <br />
        No need to worry, your data is safe. Try to{' '}
        <ButtonInlineText onClick={() => setIsReloading(true)}>refresh</ButtonInlineText>.
      </p>
    </ErrorPage>
  );
}
