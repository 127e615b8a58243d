import { logErrorBound } from '../../base/logError';
import type { UserDetailsRecord } from '../../model/records/UserDetailsRecord';
import type { SyncBase } from '../sync/SyncBase';
import type { AuthBase } from './AuthBase';
import { isChangeRefused } from './AuthUserDetailsUpdateQueue';

/**
 * After each sync response, takes in the details that other devices have changed, and repeats a save that has
 * failed, since the service is evidently reachable again. Returns a function that stops this.
 */
export function keepUserDetailsInSync(
  auth: Pick<
    AuthBase,
    'getUserDetails' | 'mergeSyncedUser' | 'getUpdateUserDetailsStatus' | 'retryUpdateUserDetails'
  >,
  sync: Pick<SyncBase, 'on' | 'read'>,
): () => void {
  /** Each change creates a new object, so a corrected change is sent again. */
  let refused: UserDetailsRecord | null | undefined;
  return sync.on('sync', ({ updates }) => {
    const [user] = sync.read().user.values();
    if (user && updates.user.has(user.id)) auth.mergeSyncedUser(user);
    const details = auth.getUserDetails();
    if (auth.getUpdateUserDetailsStatus() !== 'error' || details === refused) return;
    auth.retryUpdateUserDetails().catch((error) => {
      if (isChangeRefused(error)) refused = details;
      logErrorBound('keepUserDetailsInSync()', 'debug')(error);
    });
  });
}
