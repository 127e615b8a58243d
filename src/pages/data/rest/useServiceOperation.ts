import { useCallback } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useAuthService } from '../../auth/useAuthService';
import { useSyncContext } from '../store/SyncContext';
import type { SyncUpdates } from '../updates/SyncUpdates';
import type { AuthToken } from './makeRequest';

export interface ServiceAccess {
  readonly authToken: AuthToken;
  /** Call this again after awaiting a response, because the records may have changed in the meantime. */
  read(): SyncStoreSnapshot;
  /** Await this before a request for which the service needs the user's latest edits. */
  pushEdits(): Promise<void>;
  /** Writes to the store. Does nothing if the signed-in user has changed since the operation started. */
  update(updates: SyncUpdates | undefined): void;
}

/**
 * Like `useServiceRequest`, but the operation can also read and write the store. Use it only when the
 * response must show in the store before the next sync, or if the service needs the latest edits; otherwise
 * `useServiceRequest` is the default.
 * `operation` must have a stable identity.
 */
export function useServiceOperation<Values extends unknown[], Result>(
  operation: (access: ServiceAccess, ...values: Values) => Promise<Result>,
): (...values: Values) => Promise<Result> {
  const auth = useAuthService();
  const { read, update, pushEdits } = useSyncContext();
  return useCallback(
    (...values) => {
      const userId = auth.getUserDetails()?.id;
      const access: ServiceAccess = {
        authToken: auth.getAuthToken(),
        read,
        pushEdits,
        update(updates) {
          if (updates && auth.getUserDetails()?.id === userId) update(updates);
        },
      };
      return operation(access, ...values);
    },
    [auth, operation, read, update, pushEdits],
  );
}
