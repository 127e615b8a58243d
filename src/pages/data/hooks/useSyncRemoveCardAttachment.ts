/*
 * Turns an attachment id into a store update, using the record and sync counter from the same
 * snapshot.
 */
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { removeCardAttachment } from '../updates/attachmentUpdates';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useStoreWriter } from './useStoreWriter';

function remove(
  { cardAttachment, clientSyncCounter }: SyncStoreSnapshot,
  { id }: { readonly id: string },
): SyncUpdates | undefined {
  // The stored record is looked up afresh, so callers need only the id. An unknown id yields
  // undefined instead of an update.
  const model = cardAttachment.get(id);
  return model && { cardAttachment: [removeCardAttachment({ model, clientSyncCounter })] };
}

/** Gives a function that takes a file off its card. */
export function useSyncRemoveCardAttachment(): (attachment: { readonly id: string }) => void {
  return useStoreWriter(remove);
}
