/*
 * Joins a popup, a window message listener and the caller's abort signal into one promise for the
 * authorization code. The state goes out in the authorize URL and has to come back with the code,
 * so an answer to another sign-in is ignored. Whatever the outcome, the listeners are removed and
 * the popup is closed before the code is exchanged.
 */
import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { BOX_CLIENT_ID } from '../../../model/config/thirdPartyServices';
import { fetchSyncHttpExchangeBoxCode } from '../integrations/integrationRequests';
import type { AuthToken } from '../rest/makeRequest';

const POPUP_FEATURES =
  'toolbar=no,location=no,status=no,menubar=no,scrollbars=no,resizable=yes,width=600,height=600';

/**
 * Prompts the user to sign in to Box in a popup, and lets the service exchange the code for a token. If the
 * user closes the popup, the call waits until `signal` aborts it.
 */
export async function getBoxAccessToken(authToken: AuthToken, signal: AbortSignal): Promise<string> {
  // An abort event doesn't fire again for late listeners, so a signal that has already aborted
  // must be caught here, before a popup opens.
  signal.throwIfAborted();
  const state = createGlobalModelId();
  const query = new URLSearchParams({
    client_id: BOX_CLIENT_ID,
    response_type: 'code',
    redirect_uri: `${location.origin}/auth/box.html`,
    state,
  });
  const popup = window.open(
    `${getOutsideOrigin('box')}/api/oauth2/authorize?${query}`,
    '_blank',
    POPUP_FEATURES,
  );
  if (!popup) throw new Error('getBoxAccessToken: failed to open authentication popup');

  // One controller removes both the message listener and the abort listener.
  const listening = new AbortController();
  const code = await new Promise<string>((resolve, reject) => {
    const options = { signal: listening.signal };
    const handleMessage = ({ source, data }: MessageEvent) => {
      if (source !== popup || data?.type !== 'code' || data.state !== state) return;
      if (typeof data.code === 'string') resolve(data.code);
      else reject(new Error('getBoxAccessToken: access was denied'));
    };
    window.addEventListener('message', handleMessage, options);
    signal.addEventListener('abort', () => reject(signal.reason), options);
  }).finally(() => {
    listening.abort();
    popup.close();
  });
  return (await fetchSyncHttpExchangeBoxCode(authToken, code, signal)).access_token;
}
