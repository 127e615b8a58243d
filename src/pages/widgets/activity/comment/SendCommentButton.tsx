/*
 * Renders the send button of a comment editor, which `RichTextEditor.Submit` connects to the
 * editor around it. While a comment is being posted, a spinner replaces the icon.
 */
import { Send } from 'lucide-react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { RichTextEditor } from '../../../kit/fields/richText/RichTextEditor';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import './SendCommentButton.css';

interface SendCommentButtonProps {
  /**
   * Sets only `aria-disabled`, since `useSubmitComment` accepts more comments during a post and
   * queues them.
   */
  isSubmitting: boolean;
  /**
   * Sets the real `disabled` attribute, as for a read-only field.
   */
  disabled?: boolean;
}

export function SendCommentButton({ isSubmitting, disabled }: SendCommentButtonProps) {
  const { formatMessage } = useI18n();
  return (
    <RichTextEditor.Submit>
      {/* The `disabled` attribute would make the button lose the focus while the comment is posted. */}
      <IconButton
        className="SendCommentButton"
        size="small"
        aria-label={formatMessage('_.buttons.send')}
        aria-disabled={isSubmitting}
        disabled={disabled}
      >
        {isSubmitting ? <LoadingSpinnerIcon /> : <Send className="rtl-mirror-icon" aria-hidden />}
      </IconButton>
    </RichTextEditor.Submit>
  );
}
