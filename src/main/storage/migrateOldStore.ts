import { logError } from '../../base/logError';
import type { SmallStore } from './SmallStore';

/**
 * Moves the entries of an earlier version's encrypted file into the new store. The old file is emptied only
 * after the new one has been written, and is left untouched if the key is wrong.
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
