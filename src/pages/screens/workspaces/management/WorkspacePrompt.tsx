/*
 * Provides the common layout of the small workspace dialogs: a heading, the content, and a row
 * with "Cancel" and the caller's own button. It has to be rendered inside a backdrop modal, whose
 * context supplies the close function and the heading's id.
 */
import type { FormEvent, ReactNode } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { useBackdropModalClose, useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import './WorkspacePrompt.css';

interface WorkspacePromptProps {
  title: string;
  children: ReactNode;
  /**
   * Needs the type "submit", because onSubmit is attached to the form and not to this button.
   */
  submitButton: ReactNode;
  onSubmit: (event: FormEvent) => void;
}

/** The form of a small dialog. Its "Cancel" button closes the dialog. */
export function WorkspacePrompt({ title, children, submitButton, onSubmit }: WorkspacePromptProps) {
  const close = useBackdropModalClose();
  return (
    <form className="WorkspacePrompt" onSubmit={onSubmit}>
      <h2 id={useBackdropModalHeaderId()}>{title}</h2>
      {children}
      <div className="WorkspacePrompt__buttons">
        <ConfirmDialogButton onClick={close}>
          <FormattedMessage id="_.buttons.cancel" />
        </ConfirmDialogButton>
        {submitButton}
      </div>
    </form>
  );
}
