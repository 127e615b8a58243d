import { type Dispatch, type SetStateAction, useEffect, useState } from 'react';
import { captureException } from '../../../model/utils/captureException';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { useServiceRequest } from '../rest/useServiceRequest';
import {
  fetchSyncHttpGetMeetingProviders,
  fetchSyncHttpMeetingZoomDisconnect,
  type MeetingProvider,
} from './integrationRequests';

type MeetingProviders = readonly MeetingProvider[] | null;

/** Returns a function that fetches the services with which the user can create video meetings. */
export function useSyncGetMeetingProviders(): () => Promise<readonly MeetingProvider[]> {
  return useServiceRequest(fetchSyncHttpGetMeetingProviders);
}

const disconnectZoom = (authToken: Parameters<typeof fetchSyncHttpMeetingZoomDisconnect>[0]['authToken']) =>
  fetchSyncHttpMeetingZoomDisconnect({ authToken });

/** Returns a function that disconnects the user's Zoom account. */
export function useSyncMeetingZoomDisconnect(): () => Promise<void> {
  return useServiceRequest(disconnectZoom);
}

/**
 * The services with which the user can create video meetings, or null until they are known. While there are
 * none, they are fetched again whenever the user comes back, because connecting happens in the browser.
 */
export function useMeetingProvidersState(): [
  providers: MeetingProviders,
  setProviders: Dispatch<SetStateAction<MeetingProviders>>,
  isLoading: boolean,
  /** Why they couldn't be fetched. The list is then empty. */
  failure: { readonly error: unknown } | null,
] {
  const [providers, setProviders] = useState<MeetingProviders>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [failure, setFailure] = useState<{ error: unknown } | null>(null);
  const request = useSyncGetMeetingProviders();
  const load = useStableCallback(async () => {
    setIsLoading(true);
    try {
      setProviders(await request());
      setFailure(null);
    } catch (error) {
      captureException(error);
      setFailure({ error });
      setProviders((current) => current ?? []);
    } finally {
      setIsLoading(false);
    }
  });
  useEffect(() => void load(), [load]);
  const isEmpty = !providers?.length;
  useEffect(() => {
    if (!isEmpty) return;
    const handleFocus = () => void load();
    window.addEventListener('focus', handleFocus);
    return () => window.removeEventListener('focus', handleFocus);
  }, [isEmpty, load]);
  return [providers, setProviders, isLoading, failure];
}
