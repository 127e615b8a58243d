import { logError } from '../../base/logError';
import type { SmallStore } from './SmallStore';

/**
 * Takes over what an earlier version kept in its encrypted file, which is emptied only once everything is
 * written. Without the right key the file stays as it is.
 */
export function migrateOldStore(openOldStore: () => SmallStore, newStore: SmallStore): void {
  try {
    const oldStore = openOldStore();
    if (oldStore.size === 0) return;
    for (const [key, value] of oldStore.entries()) newStore.set(key, value);
    newStore.flush();
    oldStore.clear();
    oldStore.flush();
  } catch (error) {
    logError(error, 'migrateOldStore', 'info');
  }
}
