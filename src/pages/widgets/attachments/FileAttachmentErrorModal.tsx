/*
 * Tells the user why a file could not be uploaded. The error type selects a pair of message ids,
 * which are then formatted inside a notice with a single button.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { FileAttachmentUploadErrorType } from '../../data/uploads/FileAttachmentUploadErrorRecord';
import { NoticeModal } from '../../kit/modals/NoticeModal';

interface FileAttachmentErrorModalProps {
  /**
   * May be empty, for example while the modal is hidden. The texts for an unknown error are used
   * then.
   */
  errorType: FileAttachmentUploadErrorType | null | undefined;
  isVisible: boolean;
  /** In bytes. */
  sizeLimit: number;
  onDismiss: () => void;
}

/**
 * Picks the title and the message together, so that they can't get out of step. Null, undefined
 * and types without a case of their own end in the default branch.
 */
function getTexts(type: FileAttachmentErrorModalProps['errorType']): [title: MessageId, message: MessageId] {
  switch (type) {
    case FileAttachmentUploadErrorType.FILE_SIZE_IS_TOO_BIG:
      return [
        'FileAttachmentErrorModal.error.too-big.title',
        'FileAttachmentErrorModal.error.too-big.message',
      ];
    case FileAttachmentUploadErrorType.UPLOAD_TYPE_NOT_ALLOWED:
      return [
        'FileAttachmentErrorModal.error.not-allowed.title',
        'FileAttachmentErrorModal.error.not-allowed.message',
      ];
    case FileAttachmentUploadErrorType.OFFLINE:
      return ['AppSidebarSync.offline.title', 'FileAttachmentErrorModal.error.offline.message'];
    default:
      return [
        'FileAttachmentErrorModal.error.unknown.title',
        'FileAttachmentErrorModal.error.unknown.message',
      ];
  }
}

export function FileAttachmentErrorModal({
  errorType,
  isVisible,
  sizeLimit,
  onDismiss,
}: FileAttachmentErrorModalProps) {
  // The message gets the limit in mebibytes, so 10485760 bytes are passed as 10. The values are
  // passed whichever message is chosen.
  const [title, message] = getTexts(errorType);
  return (
    <NoticeModal
      isVisible={isVisible}
      headerElement={<FormattedMessage id={title} />}
      mainElement={
        <FormattedMessage id={message} values={{ size: sizeLimit / 1024 ** 2, newLine: <br /> }} />
      }
      acceptElement={<FormattedMessage id="FileAttachmentErrorModal.button.gotIt" />}
      onClose={onDismiss}
    />
  );
}
