/*
 * Renders the single-line title field of a create form, which takes the focus when it appears.
 * Text, length limit and blur handling come from the caller.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { DynamicTextArea } from '../../../kit/fields/DynamicTextArea';
import { useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import './CreateForm.css';

interface CreateFormTitleProps {
  value: string;
  maxLength: number;
  disabled: boolean;
  onChange: (text: string) => void;
  /**
   * The card form uses this to create its card.
   */
  onBlur?: (() => void) | undefined;
}

export function CreateFormTitle(props: CreateFormTitleProps) {
  // Also names the field for screen readers, as there is no visible label.
  const placeholder = useI18n().formatMessage('_.calendar.modalFlow.titlePlaceholder');
  return (
    <div id={useBackdropModalHeaderId()} className="CreateForm__title">
      <DynamicTextArea
        {...props}
        theme="MINIMAL"
        dir="auto"
        autoFocus
        isSingleLine
        placeholder={placeholder}
        aria-label={placeholder}
      />
    </div>
  );
}
