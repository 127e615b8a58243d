import { createContext, useContext } from 'react';
import type { FileAttachmentUploadErrorRecord } from './FileAttachmentUploadErrorRecord';
import type { FileAttachmentUploadStateRecord } from './FileAttachmentUploadStateRecord';
import type { UploadKind } from './getFileUploadRequest';
import type { S3UploadManager, UploadedFile } from './S3UploadManager';

export interface AttachmentUploads {
  /** By file id: those on their way and those that failed. */
  readonly attachmentsUploadStates: ReadonlyMap<string, FileAttachmentUploadStateRecord>;
  /** In the order in which they came. */
  readonly attachmentsUploadErrors: readonly FileAttachmentUploadErrorRecord[];
  /** For a task or a card. */
  uploadAttachments(taskId: string, files: Iterable<File>, kind: UploadKind): void;
  abortAttachmentUpload(fileId: string): void;
  /** Forgets what has failed. */
  resetAttachmentsUploadErrors(): void;
  /** Returns what ends the subscription. */
  onUploadAttachmentComplete(listener: (file: UploadedFile) => void): () => void;
}

export const AttachmentsContext = createContext<AttachmentUploads | null>(null);

export const S3UploadManagerContext = createContext<S3UploadManager | null>(null);

export function useAttachmentUploads(): AttachmentUploads {
  const uploads = useContext(AttachmentsContext);
  if (!uploads) throw new Error('useAttachmentUploads(): there is no SyncProvider_ above this component');
  return uploads;
}

/** For files that belong to no task or card. */
export function useS3UploadManager(): S3UploadManager {
  const manager = useContext(S3UploadManagerContext);
  if (!manager) throw new Error('useS3UploadManager(): there is no SyncProvider_ above this component');
  return manager;
}
