import { useI18n } from '../../../../i18n/useI18n';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { ConfirmModalContent } from '../../../kit/modals/ConfirmModalContent';

interface VoiceUnsavedTasksModalProps {
  isVisible: boolean;
  /** Called when the user dismisses the question, which must not discard anything. */
  onClose: () => void;
  onDiscard: () => void;
  onAdd: () => void;
}

export function VoiceUnsavedTasksModal({
  isVisible,
  onClose,
  onDiscard,
  onAdd,
}: VoiceUnsavedTasksModalProps) {
  const { formatMessage } = useI18n();
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <ConfirmModalContent
        headerElement={formatMessage('_.ai-voice-mode.title')}
        mainElement={formatMessage('_.ai-voice-mode.confirm-dialog.body', { newLine: '' })}
        declineElement={formatMessage('_.buttons.discard')}
        acceptElement={formatMessage('_.ai-voice-mode.add-tasks')}
        onDecline={onDiscard}
        onAccept={onAdd}
      />
    </BackdropCardModal>
  );
}
