import type { FormEvent } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { DynamicTextArea } from '../../../kit/fields/DynamicTextArea';
import './DescriptionForm.css';

/** The service refuses longer texts. */
const MAX_LENGTH = 2000;

interface DescriptionFormProps {
  text: string;
  placeholder: MessageId;
  footnote?: MessageId;
  isBusy: boolean;
  onChange: (text: string) => void;
  onSubmit: () => void;
}

/** One large text field. Enter submits it. */
export function DescriptionForm({
  text,
  placeholder,
  footnote,
  isBusy,
  onChange,
  onSubmit,
}: DescriptionFormProps) {
  const { formatMessage } = useI18n();
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (text.trim()) onSubmit();
  };
  return (
    <form className="DescriptionForm" onSubmit={submit}>
      <DynamicTextArea
        autoFocus
        disallowEnter
        className="DescriptionForm__field"
        aria-label={formatMessage(placeholder)}
        placeholder={formatMessage(placeholder)}
        maxLength={MAX_LENGTH}
        value={text}
        readOnly={isBusy}
        onChange={onChange}
      />
      {footnote && <p>{formatMessage(footnote)}</p>}
      <div className="DescriptionForm__buttons">
        <ConfirmDialogButton type="submit" theme="primary" disabled={!text.trim()} loading={isBusy}>
          {formatMessage('_.buttons.continue')}
        </ConfirmDialogButton>
      </div>
    </form>
  );
}
