import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';

const DESCRIPTIONS: Record<string, MessageId> = {
  darwin: '_.ai-voice-mode.permissions-denied.description.macos',
  win32: '_.ai-voice-mode.permissions-denied.description.windows',
};

export interface VoicePermissionDeniedProps {
  /** Node's name of the operating system. */
  platform: string;
  /** Opens the system's microphone settings. Only macOS and Windows have them. */
  openSettings: () => void;
  isVisible: boolean;
  onClose: () => void;
}

/** Explains how to give the application access to the microphone. */
export function VoicePermissionDenied({
  platform,
  openSettings,
  isVisible,
  onClose,
}: VoicePermissionDeniedProps) {
  const { formatMessage } = useI18n();
  const description = DESCRIPTIONS[platform];
  const openAndClose = () => {
    openSettings();
    onClose();
  };
  return (
    <ConfirmModal
      isVisible={isVisible}
      headerElement={formatMessage('_.ai-voice-mode.permissions-denied.title')}
      mainElement={formatMessage(description ?? '_.ai-voice-mode.permissions-denied.description.generic')}
      declineElement={description ? formatMessage('_.buttons.close') : null}
      acceptElement={formatMessage(
        description ? '_.ai-voice-mode.permissions-denied.open-settings' : '_.buttons.close',
      )}
      onDecline={onClose}
      onAccept={description ? openAndClose : onClose}
    />
  );
}
