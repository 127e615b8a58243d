import { del, get, set } from 'idb-keyval';
import { logErrorBound } from '../../../base/logError';
import { parseJson } from '../../../base/parseJson';
import { KEPT_UPLOADS_USS_KEY } from '../../../model/config/storageKeys';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { UserSessionValues } from '../../auth/UserSessionStorageContext';
import type { FileUpload, S3UploadManager, StartedUpload } from './S3UploadManager';

/*
 * While a file is being uploaded, or its failure hasn't been dismissed, it is kept on this computer, so that Velmo can
 * upload it after it has quit or crashed. The file is in the browser's database, and what it is for in the user's
 * session storage. Signing out deletes both.
 */

type Storage = Pick<UserSessionValues, 'getString' | 'setString'>;

const getFileKey = (fileId: string) => `velmo_upload_${fileId}`;

function readUploads(storage: Storage): readonly StartedUpload[] {
  const uploads = parseJson(storage.getString(KEPT_UPLOADS_USS_KEY, '[]'));
  return Array.isArray(uploads) ? uploads : [];
}

function writeUploads(storage: Storage, uploads: readonly StartedUpload[]): void {
  storage.setString(KEPT_UPLOADS_USS_KEY, uploads.length > 0 ? JSON.stringify(uploads) : '');
}

export async function keepUpload(storage: Storage, { file, ...upload }: FileUpload): Promise<void> {
  writeUploads(storage, [...readUploads(storage), upload]);
  // The disk may be full. The upload itself goes on.
  await set(getFileKey(upload.fileId), file).catch(logErrorBound('keepUpload()', 'info'));
}

export async function forgetUpload(storage: Storage, fileId: string): Promise<void> {
  // Velmo may quit in between. Without its entry in the list, nothing would ever delete the file.
  await del(getFileKey(fileId)).catch(logErrorBound('forgetUpload()', 'info'));
  writeUploads(
    storage,
    readUploads(storage).filter((upload) => upload.fileId !== fileId),
  );
}

/** Uploads what an earlier run has left. */
export async function resumeUploads(
  storage: Storage,
  manager: S3UploadManager,
  store: SyncStoreSnapshot,
): Promise<void> {
  for (const upload of readUploads(storage)) {
    const { fileId } = upload;
    const file = await get<File>(getFileKey(fileId)).catch(logErrorBound('resumeUploads()'));
    // Velmo may have crashed right after the upload.
    const isAttached = store.attachment.has(fileId) || store.cardAttachment.has(fileId);
    if (file && !isAttached) manager.resumeUpload({ ...upload, file });
    else await forgetUpload(storage, fileId);
  }
}
