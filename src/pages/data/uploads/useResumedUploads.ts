import { useEffect, useState } from 'react';
import { KEPT_UPLOADS_USS_KEY } from '../../../model/config/storageKeys';
import { usePing } from '../../kit/hooks/usePing';
import { useUserSessionStorage } from '../settings/useUserSessionStorageValue';
import { useSyncContext } from '../store/SyncContext';
import { useS3UploadManager } from './AttachmentsContext';
import { keptUploadsModule } from './keptUploadsModule';

/**
 * Uploads what was left when Velmo last quit or crashed, as soon as the service responds: without a connection, the
 * uploads would fail. Only one window may do so, or each would attach the files.
 */
export function useResumedUploads(): void {
  const manager = useS3UploadManager();
  const { read } = useSyncContext();
  const { userSessionStorage: storage } = useUserSessionStorage();
  const [isWaiting, setIsWaiting] = useState(() => storage.getString(KEPT_UPLOADS_USS_KEY) !== '');
  const isServiceResponding = usePing(!isWaiting);
  useEffect(() => {
    if (!isWaiting || !isServiceResponding) return;
    setIsWaiting(false);
    void keptUploadsModule.load().then(({ resumeUploads }) => resumeUploads(storage, manager, read()));
  }, [isWaiting, isServiceResponding, manager, read, storage]);
}
