/*
 * Shows a task's attachments above a dropzone for new ones. The list and the upload are connected
 * only by the task's ID: the one hook supplies the files and their upload states, the other takes
 * dropped files and supplies the error dialog.
 */
import { memo } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useSyncTaskAttachments } from '../../data/attachments/useSyncTaskAttachments';
import { SectionLabel } from '../../kit/layout/SectionLabel';
import { FileAttachments } from './FileAttachments';
import { FileAttachmentsDropzone } from './FileAttachmentsDropzone';
import { useFileUpload } from './useFileUpload';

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
  const { upload, errorModal } = useFileUpload(id, 'task_attachment');
  // The event is tracked with the ID of the task, not of the attachment. Without analytics, the
  // removal still goes ahead.
  const remove = (attachmentId: string) => {
    analytics?.track('removed_attachment', { extra_str1: id });
    files.removeAttachment(attachmentId);
  };

  // `disabled` is passed to the dropzone only, which is why deleting keeps working. The error
  // dialog has to be rendered here, or a refused upload would go unexplained.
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
      {errorModal}
    </section>
  );
});
