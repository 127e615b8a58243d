import { useI18n } from '../../../../i18n/useI18n';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { ConfirmModalContent } from '../../../kit/modals/ConfirmModalContent';

interface PublicLinkQuestionProps {
  isVisible: boolean;
  /** Called when the user closes the question without choosing. */
  onCancel: () => void;
  onAnswer: (shouldTurnOff: boolean) => void;
}

/** Asks whether a board that becomes private keeps the link at which anyone can read it. */
export function PublicLinkQuestion({ isVisible, onCancel, onAnswer }: PublicLinkQuestionProps) {
  const { formatMessage } = useI18n();
  return (
    <BackdropCardModal preventPointerDown isVisible={isVisible} onClose={onCancel}>
      <ConfirmModalContent
        headerElement={formatMessage('PublicLinkQuestion.title')}
        mainElement={formatMessage('PublicLinkQuestion.content')}
        declineElement={formatMessage('PublicLinkQuestion.keep')}
        acceptElement={formatMessage('PublicLinkQuestion.turnOff')}
        onDecline={() => onAnswer(false)}
        onAccept={() => onAnswer(true)}
      />
    </BackdropCardModal>
  );
}
