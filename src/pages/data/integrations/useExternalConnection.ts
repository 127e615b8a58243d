import type { ExternalProvider } from '../../../model/config/EXTERNAL_PROVIDERS';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { type ExternalJobResult, useExternalJob } from './useExternalJob';
import { POLLING_INTERVAL, TIMEOUT, useSyncExternalOAuth } from './useSyncExternalOAuth';

/**
 * Lets the user sign in to a third-party task service in the browser, and waits for the result. The application
 * can't see whether the user has closed the browser's page, so the user must be able to `abort` the wait.
 */
export function useExternalConnection() {
  const { openOAuthUrl } = useSyncExternalOAuth();
  const { begin, waitForResult, abort } = useExternalJob();
  const connect = useStableCallback(async (provider: ExternalProvider): Promise<ExternalJobResult> => {
    const signal = begin();
    try {
      const { taskId } = await openOAuthUrl(provider, undefined, signal);
      return await waitForResult(taskId, { interval: POLLING_INTERVAL, timeout: TIMEOUT });
    } catch (error) {
      if (signal.aborted) return 'aborted';
      throw error;
    }
  });
  return { connect, abort };
}
