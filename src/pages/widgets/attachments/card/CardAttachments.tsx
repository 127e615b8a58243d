/*
 * Shows a card's attachments and uploads as rows, handing over the remove and abort callbacks only
 * if `readonly` is false; otherwise the list receives undefined for both.
 */
import { useSyncCardAttachments } from '../../../data/attachments/useSyncCardAttachments';
import { FileAttachments } from '../FileAttachments';

export function CardAttachments({ cardId, readonly }: { cardId: string; readonly: boolean }) {
  const files = useSyncCardAttachments(cardId);
  return (
    <FileAttachments
      alwaysAsRows
      fileAttachments={files.attachments}
      fileAttachmentUploadStates={files.attachmentsUploadStates}
      removeAttachment={readonly ? undefined : files.removeAttachment}
      abortAttachmentUpload={readonly ? undefined : files.abortAttachmentUpload}
    />
  );
}
