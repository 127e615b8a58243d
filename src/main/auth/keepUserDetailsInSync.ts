import { logErrorBound } from '../../base/logError';
import type { SyncBase } from '../sync/SyncBase';
import type { AuthBase } from './AuthBase';

/**
 * After each sync response, takes in the details that other devices have changed, and repeats a save that has
 * failed, since the service is evidently reachable again. Returns a function that stops this.
 */
export function keepUserDetailsInSync(
  auth: Pick<AuthBase, 'mergeSyncedUser' | 'getUpdateUserDetailsStatus' | 'retryUpdateUserDetails'>,
  sync: Pick<SyncBase, 'on' | 'read'>,
): () => void {
  return sync.on('sync', ({ updates }) => {
    const [user] = sync.read().user.values();
    if (user && updates.user.has(user.id)) auth.mergeSyncedUser(user);
    if (auth.getUpdateUserDetailsStatus() !== 'error') return;
    auth.retryUpdateUserDetails().catch(logErrorBound('keepUserDetailsInSync()', 'debug'));
  });
}
