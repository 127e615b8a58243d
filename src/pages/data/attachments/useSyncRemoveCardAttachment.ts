import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { removeCardAttachment } from './attachmentUpdates';

function remove(
  { cardAttachment, clientSyncCounter }: SyncStoreSnapshot,
  { id }: { readonly id: string },
): SyncUpdates | undefined {
  const model = cardAttachment.get(id);
  return model && { cardAttachment: [removeCardAttachment({ model, clientSyncCounter })] };
}

export function useSyncRemoveCardAttachment(): (attachment: { readonly id: string }) => void {
  return useStoreWriter(remove);
}
