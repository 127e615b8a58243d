/*
 * Joins a task's attachments in the synced store with the uploads from the attachments context,
 * and adds a function to remove an attachment.
 */
import { useMemo } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import { useSyncQueryModelsByValue } from '../store/useSyncQueryModelsByValue';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useAttachmentUploads } from '../uploads/AttachmentsContext';
import { removeAttachment } from './attachmentUpdates';

/**
 * An ID that is not in the store gives undefined instead of updates.
 */
function remove(store: SyncStoreSnapshot, id: string): SyncUpdates | undefined {
  const attachment = store.attachment.get(id);
  return attachment && removeAttachment({ attachment });
}

/**
 * Returns a task's attachments, oldest first, and its pending uploads. The upload errors are not filtered by task:
 * they cover the whole window.
 */
export function useSyncTaskAttachments(taskId: string) {
  // onUploadAttachmentComplete is taken out here so that the spread below does not hand it to
  // callers.
  const { attachmentsUploadStates: states, onUploadAttachmentComplete, ...uploads } = useAttachmentUploads();
  const stored = useSyncQueryModelsByValue('attachment', 'globalTaskId', taskId);
  // The filter creates a new array, so the sort does not reorder the stored one. An attachment
  // without a creationDate counts as 0 and comes first.
  return {
    ...uploads,
    attachments: useMemo(
      () =>
        stored
          .filter(({ deleted }) => deleted !== 1)
          .sort((a, b) => (a.creationDate ?? 0) - (b.creationDate ?? 0)),
      [stored],
    ),
    attachmentsUploadStates: useMemo(
      () => [...states.values()].filter((state) => state.taskId === taskId),
      [states, taskId],
    ),
    removeAttachment: useStoreWriter(remove),
  };
}
