import { createContext, useContext } from 'react';
import type { FileAttachmentUploadErrorRecord } from './FileAttachmentUploadErrorRecord';
import type { FileAttachmentUploadStateRecord } from './FileAttachmentUploadStateRecord';
import type { UploadKind } from './getFileUploadRequest';
import type { S3UploadManager, UploadedFile } from './S3UploadManager';

export interface AttachmentUploads {
  /** Pending and failed uploads, by file ID. */
  readonly attachmentsUploadStates: ReadonlyMap<string, FileAttachmentUploadStateRecord>;
  /** Oldest first. */
  readonly attachmentsUploadErrors: readonly FileAttachmentUploadErrorRecord[];
  /** `taskId` is the ID of a task or a card. */
  uploadAttachments(taskId: string, files: Iterable<File>, kind: UploadKind): void;
  abortAttachmentUpload(fileId: string): void;
  /** Clears the errors and removes the failed uploads. */
  resetAttachmentsUploadErrors(): void;
  onUploadAttachmentComplete(listener: (file: UploadedFile) => void): () => void;
}

export const AttachmentsContext = createContext<AttachmentUploads | null>(null);

export const S3UploadManagerContext = createContext<S3UploadManager | null>(null);

export function useAttachmentUploads(): AttachmentUploads {
  const uploads = useContext(AttachmentsContext);
  if (!uploads) throw new Error('useAttachmentUploads(): there is no SyncProvider_ above this component');
  return uploads;
}

/** Use this to upload files that don't belong to a task or card, such as profile pictures. */
export function useS3UploadManager(): S3UploadManager {
  const manager = useContext(S3UploadManagerContext);
  if (!manager) throw new Error('useS3UploadManager(): there is no SyncProvider_ above this component');
  return manager;
}
