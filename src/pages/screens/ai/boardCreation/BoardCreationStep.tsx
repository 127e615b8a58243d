import { ArrowLeft } from 'lucide-react';
import type { ReactNode } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { useBackdropModalHeaderId } from '../../../kit/modals/BackdropModalContext';
import './BoardCreationStep.css';

interface BoardCreationStepProps {
  heading: MessageId;
  /** Shown below the step's fields, which keep what the user has entered. */
  error: MessageId | null;
  /** Absent in the first step. */
  onBack: (() => void) | undefined;
  onClose: () => void;
  /** Asks before the dialog closes. */
  confirmation: ReactNode;
  children: ReactNode;
}

export function BoardCreationStep({
  heading,
  error,
  onBack,
  onClose,
  confirmation,
  children,
}: BoardCreationStepProps) {
  const { formatMessage } = useI18n();
  return (
    <section className="BoardCreationStep">
      <header>
        {onBack && (
          <IconButton aria-label={formatMessage('_.buttons.back')} onClick={onBack}>
            <ArrowLeft className="rtl-mirror-icon" aria-hidden />
          </IconButton>
        )}
        <h2 id={useBackdropModalHeaderId()}>{formatMessage(heading)}</h2>
        <CloseButton onClick={onClose} />
      </header>
      {children}
      {error && <p role="alert">{formatMessage(error)}</p>}
      {confirmation}
    </section>
  );
}
