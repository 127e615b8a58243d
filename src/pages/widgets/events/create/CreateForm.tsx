import { type ReactNode, type Ref, useImperativeHandle, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';

export interface CreateFormHandle {
  /** Cancels the event and asks for confirmation if the form holds unsaved input. */
  onClose: (event: Event) => void;
}

/** What the create dialog passes to each of its forms. The title and notes outlive a switch between forms. */
export interface CreateFormProps {
  ref?: Ref<CreateFormHandle> | undefined;
  summary: string;
  onSummaryChange: (text: string) => void;
  description: string;
  onDescriptionChange: (text: string) => void;
  /** Wraps the part of the form below the title. */
  renderContent: (content: ReactNode) => ReactNode;
  /** Closes the dialog. */
  onClose: () => void;
  disabled?: boolean | undefined;
}

/** Implements the form's handle. Returns the confirmation dialog, which the form must render. */
export function useDiscardConfirmation(
  ref: CreateFormProps['ref'],
  isChanged: boolean,
  onDiscard: () => void,
): ReactNode {
  const { formatMessage } = useI18n();
  const [isAsking, setIsAsking] = useState(false);
  useImperativeHandle(ref, () => ({
    onClose(event) {
      if (!isChanged) return;
      event.preventDefault();
      setIsAsking(true);
    },
  }));
  return (
    <ConfirmModal
      isVisible={isAsking}
      headerElement={formatMessage('_.calendar.confirmDiscard.title')}
      mainElement={formatMessage('_.calendar.confirmDiscard.content')}
      declineElement={formatMessage('_.buttons.cancel')}
      acceptElement={formatMessage('_.buttons.yes')}
      onDecline={() => setIsAsking(false)}
      onAccept={() => {
        setIsAsking(false);
        onDiscard();
      }}
    />
  );
}
