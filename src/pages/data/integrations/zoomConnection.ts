import { atom, useSetAtom, useStore } from 'jotai';
import { getOutsideOrigin } from '../../../model/config/getOutsideOrigin';
import { serviceUrls } from '../../../model/config/serviceUrls';
import { ZOOM_CLIENT_ID } from '../../../model/config/thirdPartyServices';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { openNewWindowUrl } from '../../kit/utils/openNewWindowUrl';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpIntegrationAuthInit, fetchSyncHttpMeetingZoomConnect } from './integrationRequests';

/** How long the user may take to sign in to Zoom, in milliseconds. */
const MAX_CONNECTION_TIME = 10 * 60_000;

/** When the user last began to connect a Zoom account, in epoch milliseconds. */
const connectionStartedAtState = atom(Number.NEGATIVE_INFINITY);

/** The user has to finish something elsewhere first. This is no failure to report. */
export class UserAbortError extends Error {
  override readonly name = 'UserAbortError';

  constructor() {
    super('Aborted by user');
  }
}

const getRedirectUri = () => new URL('/auth/zoom.html', window.location.origin).href;

/** Returns the page on which the user allows Velmo to create Zoom meetings. */
export function getZoomUrl(): URL {
  const url = new URL(`${getOutsideOrigin('zoom')}/oauth/authorize`);
  url.searchParams.set('response_type', 'code');
  url.searchParams.set('client_id', ZOOM_CLIENT_ID);
  url.searchParams.set('redirect_uri', getRedirectUri());
  return url;
}

/**
 * Returns a function that lets the user connect their Zoom account on the website. It always rejects with a
 * `UserAbortError`, because the application doesn't learn when the user has finished.
 */
export function useConnectZoom(): () => Promise<never> {
  const setStartedAt = useSetAtom(connectionStartedAtState);
  const init = useServiceRequest(fetchSyncHttpIntegrationAuthInit);
  return useStableCallback(async () => {
    // The user may not be signed in to the website. This ID tells it whose account to connect.
    const { task_id: state } = await init();
    setStartedAt(Date.now());
    const query = new URLSearchParams({ action: 'openintegrations', integration: 'zoom', state });
    openNewWindowUrl(`${serviceUrls.SETTINGS_WEB_ORIGIN_URL}/ul?${query}`);
    throw new UserAbortError();
  });
}

/** Returns a function that connects the Zoom account with the code from a deep link. */
export function useConnectZoomHeadless(): (code: string) => Promise<void> {
  const store = useStore();
  const connect = useServiceRequest(fetchSyncHttpMeetingZoomConnect);
  return useStableCallback(async (code) => {
    // Any website can open a deep link, and could tie a stranger's account to the user.
    if (Date.now() - store.get(connectionStartedAtState) > MAX_CONNECTION_TIME) {
      throw new Error('No Zoom connection has been started');
    }
    store.set(connectionStartedAtState, Number.NEGATIVE_INFINITY);
    await connect({ code, redirectUri: getRedirectUri() });
  });
}
