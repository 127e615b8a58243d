import { useCallback } from 'react';
import { useAuthService } from '../../auth/useAuthService';
import { fetchSyncHttpConvertTaskToCard } from '../cards/cardRequests';
import { useSyncConnectivityContext } from '../store/SyncConnectivityContext';
import { useSyncContext } from '../store/SyncContext';

type Values = Parameters<typeof fetchSyncHttpConvertTaskToCard>[0]['values'];

/** Turns a task into a card, then starts the sync that adds the card to the store and removes the task. */
export function useSyncConvertTaskToCard(): (values: Values) => Promise<void> {
  const auth = useAuthService();
  const connectivity = useSyncConnectivityContext();
  const { pushEdits } = useSyncContext();
  return useCallback(
    async (values) => {
      await pushEdits();
      await fetchSyncHttpConvertTaskToCard({ authToken: auth.getAuthToken(), values });
      connectivity.forceSync();
    },
    [auth, connectivity, pushEdits],
  );
}
