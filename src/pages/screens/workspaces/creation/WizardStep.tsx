import type { FormEvent, ReactNode } from 'react';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { useBackdropModalClose, useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import './WizardStep.css';

interface WizardStepProps {
  /** Rendered above the title. */
  intro?: ReactNode;
  title: string;
  children: ReactNode;
  /** Rendered at the start of the footer. */
  footnote?: ReactNode;
  submitButton: ReactNode;
  onSubmit: () => void;
}

/** One form of the wizard. It has a close button while the dialog can be closed. */
export function WizardStep({ intro, title, children, footnote, submitButton, onSubmit }: WizardStepProps) {
  const close = useBackdropModalClose();
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // Some steps can be submitted empty, so a double click or a held Enter would skip the next one.
    ignoreDoubleClick();
    onSubmit();
  };
  return (
    <form
      className="WizardStep"
      noValidate
      onSubmit={submit}
      onKeyDown={(event) => event.key === 'Enter' && event.repeat && event.preventDefault()}
    >
      <div className="WizardStep__scroller">
        <div className="WizardStep__body">
          {intro}
          <h2 id={useBackdropModalHeaderId()}>{title}</h2>
          {children}
        </div>
        <div className="WizardStep__footer u-sticky-buttons">
          {footnote}
          {submitButton}
        </div>
      </div>
      {close && <CloseButton className="WizardStep__close" onClick={close} />}
    </form>
  );
}
