import type { ReactNode } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ConfirmDialogButton } from '../buttons/ConfirmDialogButton';
import { useBackdropModalHeaderId } from './BackdropModalContext';
import './ConfirmModalContent.css';

export interface ConfirmModalContentProps {
  headerElement: ReactNode;
  mainElement: ReactNode;
  /** Pass null to hide the decline button. */
  declineElement?: ReactNode;
  acceptElement?: ReactNode;
  disabled?: boolean | undefined;
  isLoading?: boolean | undefined;
  onDecline: () => void;
  onAccept: () => void;
}

export function ConfirmModalContent({
  headerElement,
  mainElement,
  declineElement = <FormattedMessage id="_.buttons.decline" />,
  acceptElement = <FormattedMessage id="_.buttons.accept" />,
  disabled = false,
  isLoading = false,
  onDecline,
  onAccept,
}: ConfirmModalContentProps) {
  const headerId = useBackdropModalHeaderId();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the handler only stops propagation
    // biome-ignore lint/a11y/useKeyWithClickEvents: the handler only stops propagation
    <section className="ConfirmModal" onClick={(event) => event.stopPropagation()}>
      <h2 id={headerId}>{headerElement}</h2>
      <p>{mainElement}</p>
      <div className="ConfirmModal__buttons">
        {declineElement !== null && (
          <ConfirmDialogButton disabled={disabled} onClick={() => onDecline()}>
            {declineElement}
          </ConfirmDialogButton>
        )}
        <ConfirmDialogButton
          autoFocus
          theme="primary"
          disabled={disabled}
          loading={isLoading}
          onClick={() => onAccept()}
        >
          {acceptElement}
        </ConfirmDialogButton>
      </div>
    </section>
  );
}
