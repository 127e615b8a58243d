import { CardAttachmentRecord } from '../../../model/records/CardAttachmentRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { addAttachment } from '../attachments/attachmentUpdates';
import type { SyncUpdates } from '../updates/SyncUpdates';
import type { UploadedFile } from './S3UploadManager';

/**
 * Returns the update that attaches a finished upload. The task or card may have left the store because somebody moved
 * it to a board. The service then attaches the file to the moved card.
 */
export function attachUploadedFile(
  store: SyncStoreSnapshot,
  {
    kind,
    fileId,
    taskId,
    startedAt,
    originalFileName: displayName,
    url,
    fileSize,
    mimeType,
    duration,
  }: UploadedFile,
): SyncUpdates | undefined {
  if (taskId === null) return undefined;
  const file = { displayName, url, fileSize, mimeType, duration };
  if (kind === 'card_attachment') {
    const fields = { ...file, id: fileId, cardId: taskId, creationDate: startedAt, dirty: 1 };
    return { cardAttachment: [CardAttachmentRecord.create(fields)] };
  }
  return addAttachment({
    ...file,
    attachmentId: fileId,
    globalTaskId: taskId,
    attachments: store.attachment,
    now: startedAt,
  });
}
