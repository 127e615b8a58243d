import { useCallback } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useAuthService } from '../../auth/useAuthService';
import { useSyncContext } from '../store/SyncContext';
import type { SyncUpdates } from '../updates/SyncUpdates';
import type { AuthToken } from './makeRequest';

export interface ServiceAccess {
  readonly authToken: AuthToken;
  /** Read again after the answer: the records go on changing meanwhile. */
  read(): SyncStoreSnapshot;
  /** Does nothing once the store belongs to somebody else. */
  update(updates: SyncUpdates | undefined): void;
}

/** Gives a function that asks the service first and then shows the answer in the store. `operation` must stay the same. */
export function useServiceOperation<Values extends unknown[], Result>(
  operation: (access: ServiceAccess, ...values: Values) => Promise<Result>,
): (...values: Values) => Promise<Result> {
  const auth = useAuthService();
  const { read, update } = useSyncContext();
  return useCallback(
    (...values) => {
      const userId = auth.getUserDetails()?.id;
      const access: ServiceAccess = {
        authToken: auth.getAuthToken(),
        read,
        update(updates) {
          if (updates && auth.getUserDetails()?.id === userId) update(updates);
        },
      };
      return operation(access, ...values);
    },
    [auth, operation, read, update],
  );
}
