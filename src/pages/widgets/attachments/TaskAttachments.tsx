import { memo, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ACCOUNT_FILE_SIZE_LIMIT } from '../../../model/config/limits';
import { isFileTooBig } from '../../../model/utils/isFileTooBig';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncTaskAttachments } from '../../data/attachments/useSyncTaskAttachments';
import { FileAttachmentUploadErrorType } from '../../data/uploads/FileAttachmentUploadErrorRecord';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { FileAttachmentErrorModal } from './FileAttachmentErrorModal';
import { FileAttachments } from './FileAttachments';
import { FileAttachmentsDropzone } from './FileAttachmentsDropzone';

/** While `disabled`, files can't be added but can still be deleted. */
export const TaskAttachments = memo(function TaskAttachments({
  id,
  disabled,
}: {
  id: string;
  disabled: boolean;
}) {
  const analytics = useAnalytics();
  const files = useSyncTaskAttachments(id);
  const [isTooBig, setIsTooBig] = useState(false);
  const [failure] = files.attachmentsUploadErrors;

  const upload = (chosen: readonly File[]) => {
    if (chosen.some(isFileTooBig)) setIsTooBig(true);
    else files.uploadAttachments(id, chosen, 'task_attachment');
  };
  const remove = (attachmentId: string) => {
    analytics?.track('removed_attachment', { extra_str1: id });
    files.removeAttachment(attachmentId);
  };
  const dismiss = () => {
    if (isTooBig) setIsTooBig(false);
    else files.resetAttachmentsUploadErrors();
  };

  return (
    <section>
      <SectionLabel>
        <FormattedMessage id="TaskEditPaneDetails.attachments.title" />
      </SectionLabel>
      <FileAttachments
        fileAttachments={files.attachments}
        fileAttachmentUploadStates={files.attachmentsUploadStates}
        removeAttachment={remove}
        abortAttachmentUpload={files.abortAttachmentUpload}
      />
      <FileAttachmentsDropzone disabled={disabled} onFileDrop={upload} />
      <FileAttachmentErrorModal
        isVisible={isTooBig || failure !== undefined}
        errorType={isTooBig ? FileAttachmentUploadErrorType.FILE_SIZE_IS_TOO_BIG : failure?.type}
        sizeLimit={ACCOUNT_FILE_SIZE_LIMIT}
        onDismiss={dismiss}
      />
    </section>
  );
});
