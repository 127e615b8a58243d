import { useState } from 'react';
import { ACCOUNT_FILE_SIZE_LIMIT, TEAMS_FILE_SIZE_LIMIT } from '../../../model/config/limits';
import { isFileTooBig, isFileTooBigTeams } from '../../../model/utils/isFileTooBig';
import { useAttachmentUploads } from '../../data/uploads/AttachmentsContext';
import { FileAttachmentUploadErrorType } from '../../data/uploads/FileAttachmentUploadErrorRecord';
import { LazyModule, useLazyModule } from '../../kit/hooks/LazyModule';

const errorModule = new LazyModule(() => import('./FileAttachmentErrorModal'));

const LIMITS = {
  task_attachment: { sizeLimit: ACCOUNT_FILE_SIZE_LIMIT, isTooBig: isFileTooBig },
  card_attachment: { sizeLimit: TEAMS_FILE_SIZE_LIMIT, isTooBig: isFileTooBigTeams },
};

/**
 * Uploads files to a task or card. The caller must render `errorModal`, which also reports uploads that failed
 * after their own pane had closed. With `onlyOwn` it reports only the uploads that the caller has started, for
 * controls of which many are shown at once.
 */
export function useFileUpload(id: string, kind: keyof typeof LIMITS, { onlyOwn = false } = {}) {
  const uploads = useAttachmentUploads();
  const [wasTooBig, setWasTooBig] = useState(false);
  const [hasStarted, setHasStarted] = useState(false);
  const failure = uploads.attachmentsUploadErrors.findLast(
    ({ taskId }) => !onlyOwn || (hasStarted && taskId === id),
  );
  const isErrorVisible = wasTooBig || failure !== undefined;
  const error = useLazyModule(errorModule, isErrorVisible);
  const { sizeLimit, isTooBig } = LIMITS[kind];
  return {
    /** Uploads none of the files and returns false if one of them is too big. */
    upload(files: readonly File[]): boolean {
      if (files.some(isTooBig)) {
        setWasTooBig(true);
        return false;
      }
      uploads.uploadAttachments(id, files, kind);
      setHasStarted(true);
      return true;
    },
    errorModal: error && (
      <error.FileAttachmentErrorModal
        isVisible={isErrorVisible}
        errorType={wasTooBig ? FileAttachmentUploadErrorType.FILE_SIZE_IS_TOO_BIG : failure?.type}
        sizeLimit={sizeLimit}
        onDismiss={() => {
          if (wasTooBig) return setWasTooBig(false);
          uploads.resetAttachmentsUploadErrors();
          setHasStarted(false);
        }}
      />
    ),
  };
}
