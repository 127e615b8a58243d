import { CardAttachmentStatus } from '../../../model/enums/CardAttachmentStatus';
import type { CardAttachmentRecord } from '../../../model/records/CardAttachmentRecord';
import { FileAttachmentRecord } from '../../../model/records/FileAttachmentRecord';
import { updateRecord } from '../updates/changeRecord';
import type { FieldEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';

interface UploadedFile {
  attachmentId: string;
  globalTaskId: string;
  url: string;
  displayName: string;
  mimeType?: string | null | undefined;
  fileSize: number | null;
  /** The length of an audio or video file, in whole milliseconds. */
  duration: number | null;
  attachments: ReadonlyMap<string, FileAttachmentRecord>;
  now?: number;
}

type AttachmentUpdate = FieldEdit<'attachment'> & { readonly model: FileAttachmentRecord };

/** Creates the attachment record for a finished upload. Throws if the URL is invalid or the ID is in use. */
export function addAttachment({
  attachmentId,
  attachments,
  url,
  now = Date.now(),
  ...file
}: UploadedFile): SyncUpdates {
  if (!URL.canParse(url)) throw new Error(`addAttachment() - Invalid url: "${url}"`);
  if (attachments.has(attachmentId)) {
    throw new Error(
      `addAttachment(): You cannot add an attachment with a id of "${attachmentId}" which already exist`,
    );
  }
  return {
    attachment: [
      FileAttachmentRecord.create({ ...file, id: attachmentId, url, creationDate: now, dirty: 1 }),
    ],
  };
}

export function updateAttachment(update: AttachmentUpdate): FileAttachmentRecord {
  // Attachments have no per-field sync counters, so the counter is unused.
  return updateRecord('attachment', { ...update, clientSyncCounter: 0 });
}

export function removeAttachment({
  attachment,
}: {
  attachment: FileAttachmentRecord;
}): SyncUpdates | undefined {
  const removed = updateAttachment({ model: attachment, key: 'deleted', value: 1 });
  return removed === attachment ? undefined : { attachment: [removed] };
}

export function removeCardAttachment({
  model,
  clientSyncCounter,
}: {
  model: CardAttachmentRecord;
  clientSyncCounter: number;
}): CardAttachmentRecord {
  const value = CardAttachmentStatus.DELETED;
  return updateRecord('cardAttachment', { model, key: 'status', value, clientSyncCounter });
}
