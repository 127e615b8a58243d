import { type FormEvent, type ReactNode, useState } from 'react';
import { ConfirmDialogButton } from '../buttons/ConfirmDialogButton';
import { TextField } from '../fields/TextField';
import { BackdropCardModal } from './BackdropCardModal';
import { CardModalContent } from './CardModalContent';
import { CardModalContentHeader } from './CardModalContentHeader';
import './TextFieldDialog.css';

interface TextFieldDialogProps {
  isVisible: boolean;
  title: string;
  /** What the field is for. */
  label: string;
  initialText?: string | undefined;
  maxLength?: number | undefined;
  submitElement: ReactNode;
  /** Gets the text without the spaces around it; there is always some. */
  onSubmit: (text: string) => void;
  onClose: () => void;
  /** Called with the typed text, instead of `onClose`, when the close button is clicked. */
  onCloseButtonClick?: ((text: string) => void) | undefined;
}

/** Asks for one line of text. */
export function TextFieldDialog({ isVisible, onClose, ...formProps }: TextFieldDialogProps) {
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <TextFieldForm {...formProps} />
    </BackdropCardModal>
  );
}

/** Mounted with the dialog, so each opening starts with the initial text. */
function TextFieldForm({
  title,
  label,
  initialText = '',
  maxLength,
  submitElement,
  onSubmit,
  onCloseButtonClick,
}: Omit<TextFieldDialogProps, 'isVisible' | 'onClose'>) {
  const [text, setText] = useState(initialText);
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (text.trim()) onSubmit(text.trim());
  };
  return (
    <CardModalContent onCloseButtonClick={onCloseButtonClick && (() => onCloseButtonClick(text))}>
      <CardModalContentHeader>{title}</CardModalContentHeader>
      <form className="TextFieldDialog" onSubmit={submit}>
        <TextField
          autoFocus
          value={text}
          maxLength={maxLength}
          placeholder={label}
          aria-label={label}
          privateInSessionReplay
          onChange={setText}
        />
        <ConfirmDialogButton type="submit" theme="primary" disabled={!text.trim()}>
          {submitElement}
        </ConfirmDialogButton>
      </form>
    </CardModalContent>
  );
}
