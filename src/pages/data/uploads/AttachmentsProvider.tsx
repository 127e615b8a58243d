import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useAuthService } from '../../auth/useAuthService';
import { useStoreWriter } from '../store/useStoreWriter';
import { AttachmentsContext, type AttachmentUploads, S3UploadManagerContext } from './AttachmentsContext';
import { attachUploadedFile } from './attachUploadedFile';
import type { FileAttachmentUploadErrorRecord } from './FileAttachmentUploadErrorRecord';
import { FileAttachmentUploadStateRecord } from './FileAttachmentUploadStateRecord';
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
  const [states, setStates] = useState<States>(new Map());
  const [errors, setErrors] = useState<readonly FileAttachmentUploadErrorRecord[]>([]);

  // After a sign-out, nothing could attach the files of unfinished uploads.
  useEffect(() => () => manager.destroy(), [manager]);
  useEffect(() => {
    const unsubscribers = [
      manager.subscribeProgress((upload) =>
        setStates((current) => withState(current, FileAttachmentUploadStateRecord.create(upload))),
      ),
      manager.subscribeDone(({ fileId }) => setStates((current) => withoutState(current, fileId))),
      manager.subscribeDone(attach),
      manager.subscribeAbort(({ fileId }) => setStates((current) => withoutState(current, fileId))),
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
  }, [attach, manager]);

  const value = useMemo<AttachmentUploads>(
    () => ({
      attachmentsUploadStates: states,
      attachmentsUploadErrors: errors,
      uploadAttachments(taskId, files, kind) {
        manager.uploadFiles(files, taskId, kind);
        analytics?.track('added_file_attachment', { extra_str1: taskId });
      },
      abortAttachmentUpload(fileId) {
        manager.abortUpload(fileId);
        setStates((current) => withoutState(current, fileId));
      },
      resetAttachmentsUploadErrors() {
        setErrors([]);
        setStates((current) => new Map([...current].filter(([, { error }]) => !error)));
      },
      onUploadAttachmentComplete: manager.subscribeDone,
    }),
    [analytics, errors, manager, states],
  );
  return (
    <S3UploadManagerContext value={manager}>
      <AttachmentsContext value={value}>{children}</AttachmentsContext>
    </S3UploadManagerContext>
  );
}
