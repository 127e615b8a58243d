import { type FormEvent, type ReactNode, type RefObject, useState } from 'react';
import { ConfirmDialogButton } from '../buttons/ConfirmDialogButton';
import { TextField } from '../fields/TextField';
import { usePageHide } from '../hooks/usePageHide';
import { BackdropCardModal } from './BackdropCardModal';
import { CardModalContent } from './CardModalContent';
import { CardModalContentHeader } from './CardModalContentHeader';
import './TextFieldDialog.css';

interface TextFieldDialogProps {
  isVisible: boolean;
  /** The element that opens the dialog and gets the focus back. */
  fromRef?: RefObject<Element | null> | undefined;
  title: string;
  /** The field's placeholder and accessible name. */
  label: string;
  initialText?: string | undefined;
  maxLength?: number | undefined;
  submitElement: ReactNode;
  /** Called with the trimmed text, which is never empty. */
  onSubmit: (text: string) => void;
  onClose: () => void;
  /** Called with the typed text, instead of `onClose`, when the close button is clicked. */
  onCloseButtonClick?: ((text: string) => void) | undefined;
  /** Called with the typed text when the application quits. */
  onPageHide?: ((text: string) => void) | undefined;
}

/** A dialog that prompts for one line of text. */
export function TextFieldDialog({ isVisible, fromRef, onClose, ...formProps }: TextFieldDialogProps) {
  return (
    <BackdropCardModal isVisible={isVisible} fromRef={fromRef} onClose={onClose}>
      <TextFieldForm {...formProps} />
    </BackdropCardModal>
  );
}

/** A separate component, so that its state resets to `initialText` each time the dialog opens. */
function TextFieldForm({
  title,
  label,
  initialText = '',
  maxLength,
  submitElement,
  onSubmit,
  onCloseButtonClick,
  onPageHide,
}: Omit<TextFieldDialogProps, 'isVisible' | 'fromRef' | 'onClose'>) {
  const [text, setText] = useState(initialText);
  usePageHide(() => onPageHide?.(text));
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
