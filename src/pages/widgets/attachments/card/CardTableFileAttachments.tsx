/*
 * Passes a card's attachments to a list of the given width and ends that list with a label around
 * a hidden file input. Chosen files go from the input's change event to `upload`, and the card's
 * upload states come back as the pulse of the label.
 */
import { Paperclip } from 'lucide-react';
import { type ChangeEvent, memo } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { useSyncCardAttachments } from '../../../data/attachments/useSyncCardAttachments';
import { classNames } from '../../../kit/utils/classNames';
import { CARD_CLICK_IGNORE_CLASSNAME } from '../../../kit/utils/clickIgnore';
import { useFileUpload } from '../useFileUpload';
import { AttachmentList } from './AttachmentList';
import './CardTableFileAttachments.css';

interface CardTableFileAttachmentsProps {
  cardId: string;
  disabled: boolean;
  /** In pixels. */
  width: number;
  /** Makes the upload control pulse, as it does during an upload. */
  animateAttachments?: boolean | undefined;
}

/** A card's attachments in one line, followed by a control that uploads more. */
export const CardTableFileAttachments = memo(function CardTableFileAttachments({
  cardId,
  disabled,
  width,
  animateAttachments = false,
}: CardTableFileAttachmentsProps) {
  const { formatMessage } = useI18n();
  const { attachments, attachmentsUploadStates } = useSyncCardAttachments(cardId);
  // Upload errors come from a shared context, so without `onlyOwn` each mounted control would show
  // a modal for the same failure.
  const { upload, errorModal } = useFileUpload(cardId, 'card_attachment', { onlyOwn: true });
  // A failed upload does not count: with one failed and one running the control pulses, with only
  // the failed one left it stops.
  const isPulsing = animateAttachments || attachmentsUploadStates.some(({ error }) => !error);
  const uploadChosen = ({ target }: ChangeEvent<HTMLInputElement>) => {
    // The files are copied into an array before the reset below clears the input's selection.
    if (target.files?.length) upload([...target.files]);
    // Without the reset, choosing the same file again would not fire a change event.
    target.value = '';
  };
  return (
    <>
      <AttachmentList
        width={width}
        fileAttachments={attachments}
        lastChild={
          <label
            className={classNames(
              'CardTableFileAttachments',
              isPulsing && 'CardTableFileAttachments--isPulsing',
              CARD_CLICK_IGNORE_CLASSNAME,
            )}
          >
            <Paperclip className="u-small-icon" aria-hidden />
            <input
              type="file"
              multiple
              className="u-visually-hidden"
              aria-label={formatMessage('_.attachment')}
              disabled={disabled}
              onChange={uploadChosen}
            />
          </label>
        }
      />
      {errorModal}
    </>
  );
});
