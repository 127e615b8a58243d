import { CardAttachmentRecord } from '../../../model/records/CardAttachmentRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { addAttachment } from '../attachments/attachmentUpdates';
import type { SyncUpdates } from '../updates/SyncUpdates';
import type { UploadedFile } from './S3UploadManager';

/** Returns the update that attaches a finished upload, or undefined if its task or card no longer exists. */
export function attachUploadedFile(
  store: SyncStoreSnapshot,
  { fileId, taskId, originalFileName: displayName, url, fileSize, mimeType, duration }: UploadedFile,
): SyncUpdates | undefined {
  if (taskId === null) return undefined;
  const file = { displayName, url, fileSize, mimeType, duration };
  if (store.task.has(taskId)) {
    return addAttachment({
      ...file,
      attachmentId: fileId,
      globalTaskId: taskId,
      attachments: store.attachment,
    });
  }
  if (!store.card.has(taskId)) return undefined;
  const fields = { ...file, id: fileId, cardId: taskId, creationDate: Date.now(), dirty: 1 };
  return { cardAttachment: [CardAttachmentRecord.create(fields)] };
}
