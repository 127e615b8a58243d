import { useEffect, useState } from 'react';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { ErrorPage } from './ErrorPage';
import { FullWindowLoader } from './FullWindowLoader';
import { useReloadAfter } from './useReloadAfter';

/** In milliseconds. Reloading at once would look as if the click had done nothing. */
const REQUESTED_RELOAD_DELAY = 1500;

/**
 * Shown instead of the application if the service responds with errors while a signed-in user starts it. The page
 * reloads when `recovery` resolves.
 */
export function ServiceFailure({ recovery }: { recovery: Promise<unknown> }) {
  const [reloadDelay, setReloadDelay] = useState<number>();
  useReloadAfter(reloadDelay);
  useEffect(() => {
    void recovery.then(() => setReloadDelay(0));
  }, [recovery]);

  if (reloadDelay !== undefined) return <FullWindowLoader />;
  return (
    <ErrorPage title="We’re sorry but something went wrong">
      <p className="ServiceFailure">
        Our service has a problem at the moment. Velmo will open as soon as it is solved.
        <br />
        No need to worry, your data is safe. Try to{' '}
        <ButtonInlineText onClick={() => setReloadDelay(REQUESTED_RELOAD_DELAY)}>refresh</ButtonInlineText>.
      </p>
    </ErrorPage>
  );
}
