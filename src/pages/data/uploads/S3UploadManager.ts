import { createGlobalModelId } from '../../../base/createGlobalModelId';
import { createSingleEventEmitter } from '../../../base/createSingleEventEmitter';
import type { DesktopAuthPrerender } from '../../../bridge/DesktopAuthPrerender';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { isHttpError } from '../rest/createHttpError';
import { ERROR_UPLOAD_TYPE_NOT_ALLOWED } from '../rest/serviceErrorCodes';
import {
  FileAttachmentUploadErrorRecord,
  FileAttachmentUploadErrorType,
} from './FileAttachmentUploadErrorRecord';
import {
  type FileUploadRequest,
  getFileUploadRequest,
  getUploadedFileUrl,
  type UploadKind,
} from './getFileUploadRequest';
import { getMediaDurationMs } from './getMediaDurationMs';
import { uploadFileWithPresignedPost } from './uploadFileWithPresignedPost';

interface Upload {
  readonly fileId: string;
  /** The ID of the task or card that the file is for. */
  readonly taskId: string | null;
}

export interface UploadProgress extends Upload {
  readonly originalFileName: string;
  /** From 0 to 100. */
  readonly progress: number;
}

export interface StartedUpload extends Upload {
  readonly kind: UploadKind;
  /**
   * When the upload started, in epoch milliseconds. It differs for each upload, so that files which the user has chosen
   * together can be shown in that order, whichever arrives first.
   */
  readonly startedAt: number;
}

export interface FileUpload extends StartedUpload {
  readonly file: File;
}

export interface UploadedFile extends StartedUpload {
  readonly originalFileName: string;
  readonly url: string;
  readonly fileSize: number;
  readonly mimeType: string;
  /** The length of an audio or video file, in whole milliseconds. */
  readonly duration: number | null;
}

interface S3UploadManagerOptions {
  auth: Pick<DesktopAuthPrerender, 'createHeaders'>;
}

/** Uploads files to the service's storage in parallel and emits events for each upload. */
export class S3UploadManager {
  private readonly _uploads = new Map<string, AbortController>();
  private _lastStart = 0;
  private readonly _progress = createSingleEventEmitter<UploadProgress>();
  private readonly _done = createSingleEventEmitter<UploadedFile>();
  private readonly _abort = createSingleEventEmitter<Upload>();
  private readonly _error = createSingleEventEmitter<FileAttachmentUploadErrorRecord>();

  readonly subscribeProgress = this._progress.on;
  /** Every upload ends with exactly one done, abort or error event. */
  readonly subscribeDone = this._done.on;
  readonly subscribeAbort = this._abort.on;
  readonly subscribeError = this._error.on;

  constructor(private readonly _options: S3UploadManagerOptions) {}

  uploadFiles(files: Iterable<File>, taskId: string | null, kind: UploadKind): FileUpload[] {
    return Array.from(files, (file) => {
      const fileId = createGlobalModelId(kind === 'card_attachment' ? 'uuid4' : undefined);
      this._lastStart = Math.max(Date.now(), this._lastStart + 1);
      const upload = { fileId, taskId, kind, startedAt: this._lastStart, file };
      void this._runUpload(upload);
      return upload;
    });
  }

  /** Uploads a file that an earlier run of Velmo has left. */
  resumeUpload(upload: FileUpload): void {
    if (!this._uploads.has(upload.fileId)) void this._runUpload(upload);
  }

  abortUpload(fileId: string): void {
    this._uploads.get(fileId)?.abort();
  }

  /** Uploads a file that doesn't belong to a task or card. Emits no events. */
  async uploadFile(file: File, kind: UploadKind, signal?: AbortSignal): Promise<{ url: string }> {
    const uploadRequest = await getFileUploadRequest(this._options.auth, file, kind, signal);
    await uploadFileWithPresignedPost({
      uploadRequest,
      file,
      signal: signal ?? new AbortController().signal,
    });
    return { url: getUploadedFileUrl(uploadRequest) };
  }

  destroy(): void {
    for (const emitter of [this._progress, this._done, this._abort, this._error]) emitter.off();
    for (const controller of this._uploads.values()) controller.abort();
  }

  private async _runUpload({ file, ...started }: FileUpload): Promise<void> {
    const { fileId, taskId, kind } = started;
    const upload = { fileId, taskId, originalFileName: file.name };
    const controller = new AbortController();
    const { signal } = controller;
    this._uploads.set(fileId, controller);

    const onProgress = (progress: number) => {
      if (taskId) this._progress.emit({ ...upload, progress });
    };
    // While the service can't be reached, the user sees that the file is waiting.
    onProgress(0);
    const fail = (type: FileAttachmentUploadErrorType) =>
      this._error.emit(FileAttachmentUploadErrorRecord.create({ ...upload, type }));
    let uploadRequest: FileUploadRequest | undefined;
    let duration: number | null;
    try {
      [duration, uploadRequest] = await Promise.all([
        getMediaDurationMs(file),
        getFileUploadRequest(this._options.auth, file, kind, signal),
      ]);
      await uploadFileWithPresignedPost({ uploadRequest, file, signal, onProgress });
    } catch (error) {
      if (signal.aborted) this._abort.emit({ fileId, taskId });
      else if (error instanceof NetworkOfflineError) fail(FileAttachmentUploadErrorType.OFFLINE);
      else if (await isFolder(file)) fail(FileAttachmentUploadErrorType.UPLOAD_TYPE_NOT_ALLOWED);
      else if (uploadRequest) fail(FileAttachmentUploadErrorType.FAILED_TO_UPLOAD);
      else fail(reportRequestError(error));
      return;
    } finally {
      this._uploads.delete(fileId);
    }
    const url = getUploadedFileUrl(uploadRequest);
    const { size: fileSize, type: mimeType } = file;
    this._done.emit({ ...started, ...upload, url, fileSize, mimeType, duration });
  }
}

/** A dropped folder looks like a file without a type, which can't be read. */
async function isFolder(file: File): Promise<boolean> {
  if (file.type) return false;
  return file
    .slice(0, 1)
    .arrayBuffer()
    .then(
      () => false,
      () => true,
    );
}

function reportRequestError(error: unknown): FileAttachmentUploadErrorType {
  const isTypeNotAllowed = isHttpError(error) && error.errorCode === ERROR_UPLOAD_TYPE_NOT_ALLOWED;
  const type = isTypeNotAllowed
    ? FileAttachmentUploadErrorType.UPLOAD_TYPE_NOT_ALLOWED
    : FileAttachmentUploadErrorType.FAILED_TO_GET_UPLOAD_REQUEST;
  VelmoErrorReporter.withScope((scope) => {
    scope.setTag('s3upload_error', type);
    VelmoErrorReporter.addBreadcrumb({ type: 's3upload_error', message: 'Failed to upload a file' });
    VelmoErrorReporter.captureException(error);
  });
  return type;
}
