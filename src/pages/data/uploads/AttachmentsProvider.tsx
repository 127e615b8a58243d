import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthService } from '../../auth/useAuthService';
import { usePageHide } from '../../kit/hooks/usePageHide';
import { useUserSessionStorage } from '../settings/useUserSessionStorageValue';
import { useStoreWriter } from '../store/useStoreWriter';
import { AttachmentsContext, type AttachmentUploads, S3UploadManagerContext } from './AttachmentsContext';
import { attachUploadedFile } from './attachUploadedFile';
import type { FileAttachmentUploadErrorRecord } from './FileAttachmentUploadErrorRecord';
import { FileAttachmentUploadStateRecord } from './FileAttachmentUploadStateRecord';
import { keptUploadsModule } from './keptUploadsModule';
import { S3UploadManager } from './S3UploadManager';

type States = ReadonlyMap<string, FileAttachmentUploadStateRecord>;

function withState(states: States, state: FileAttachmentUploadStateRecord): States {
  return new Map(states).set(state.fileId, state);
}

function withoutState(states: States, fileId: string): States {
  if (!states.has(fileId)) return states;
  const others = new Map(states);
  others.delete(fileId);
  return others;
}

/**
 * Provides file uploads and their progress. It also attaches each finished upload, so that this happens even
 * if the screen that started the upload has closed.
 */
export function AttachmentsProvider({ children }: { children?: ReactNode }) {
  const auth = useAuthService();
  const analytics = useAnalytics();
  const manager = useMemo(() => new S3UploadManager({ auth }), [auth]);
  const attach = useStoreWriter(attachUploadedFile);
  const { userSessionStorage: storage } = useUserSessionStorage();
  const [states, setStates] = useState<States>(new Map());
  const [errors, setErrors] = useState<readonly FileAttachmentUploadErrorRecord[]>([]);

  // After a sign-out, nothing could attach the files of unfinished uploads.
  useEffect(() => () => manager.destroy(), [manager]);
  const forget = useCallback(
    async (fileId: string) => {
      setStates((current) => withoutState(current, fileId));
      await (await keptUploadsModule.load()).forgetUpload(storage, fileId);
    },
    [storage],
  );
  useEffect(() => {
    const unsubscribers = [
      manager.subscribeProgress((upload) =>
        setStates((current) => withState(current, FileAttachmentUploadStateRecord.create(upload))),
      ),
      manager.subscribeDone(attach),
      manager.subscribeDone(({ fileId }) => forget(fileId)),
      manager.subscribeAbort(({ fileId }) => forget(fileId)),
      manager.subscribeError((error) => {
        const { fileId, taskId, originalFileName } = error;
        setErrors((current) => [...current, error]);
        if (fileId === null) return;
        const failed = { fileId, taskId, originalFileName, error: true };
        setStates((current) => withState(current, FileAttachmentUploadStateRecord.create(failed)));
      }),
    ];
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe();
    };
  }, [attach, forget, manager]);

  // Copying a large file takes a moment, in which the user may quit.
  const copying = useRef<Promise<unknown>>(Promise.resolve());
  usePageHide(() => copying.current);

  const value = useMemo<AttachmentUploads>(
    () => ({
      attachmentsUploadStates: states,
      attachmentsUploadErrors: errors,
      uploadAttachments(taskId, files, kind) {
        const uploads = manager.uploadFiles(files, taskId, kind);
        const areKept = keptUploadsModule
          .load()
          .then(({ keepUpload }) => Promise.all(uploads.map((upload) => keepUpload(storage, upload))));
        copying.current = Promise.allSettled([copying.current, areKept]);
        analytics?.track('added_file_attachment', { extra_str1: taskId });
      },
      abortAttachmentUpload(fileId) {
        manager.abortUpload(fileId);
        void forget(fileId);
      },
      resetAttachmentsUploadErrors() {
        setErrors([]);
        for (const { fileId, error } of states.values()) if (error) void forget(fileId);
      },
      onUploadAttachmentComplete: manager.subscribeDone,
    }),
    [analytics, errors, forget, manager, states, storage],
  );
  return (
    <S3UploadManagerContext value={manager}>
      <AttachmentsContext value={value}>{children}</AttachmentsContext>
    </S3UploadManagerContext>
  );
}
