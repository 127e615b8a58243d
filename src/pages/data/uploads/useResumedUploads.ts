import { useEffect } from 'react';
import { KEPT_UPLOADS_USS_KEY } from '../../../model/config/storageKeys';
import { useUserSessionStorage } from '../settings/useUserSessionStorageValue';
import { useSyncContext } from '../store/SyncContext';
import { useS3UploadManager } from './AttachmentsContext';
import { keptUploadsModule } from './keptUploadsModule';

/** Uploads what was left when Velmo last quit or crashed. Only one window may do so, or each would attach the files. */
export function useResumedUploads(): void {
  const manager = useS3UploadManager();
  const { read } = useSyncContext();
  const { userSessionStorage: storage } = useUserSessionStorage();
  useEffect(() => {
    if (!storage.getString(KEPT_UPLOADS_USS_KEY)) return;
    void keptUploadsModule.load().then(({ resumeUploads }) => resumeUploads(storage, manager, read()));
  }, [manager, read, storage]);
}
