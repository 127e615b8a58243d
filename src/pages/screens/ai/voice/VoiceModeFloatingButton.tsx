import { Mic } from 'lucide-react';
import { useRef, useState } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { IconButton } from '../../../kit/buttons/IconButton';
import { ConfirmModal } from '../../../kit/modals/ConfirmModal';
import { TooltipSmallInfo } from '../../../kit/tooltips/TooltipSmallInfo';
import { useAddVoiceTasks } from './useAddVoiceTasks';
import { useVoiceMode } from './useVoiceMode';
import { VoiceIntroduction } from './VoiceIntroduction';
import { VoicePermissionDenied, type VoicePermissionDeniedProps } from './VoicePermissionDenied';
import { VoicePopup } from './VoicePopup';
import { VoiceUnsavedTasksModal } from './VoiceUnsavedTasksModal';
import './VoiceModeFloatingButton.css';

type VoiceModeFloatingButtonProps = Pick<VoicePermissionDeniedProps, 'platform' | 'openSettings'>;

/** Creates tasks from what the user says. */
export function VoiceModeFloatingButton(deniedProps: VoiceModeFloatingButtonProps) {
  const { formatMessage } = useI18n();
  const title = formatMessage('_.ai-voice-mode.title');
  const ball = useRef<HTMLDivElement>(null);
  const voice = useVoiceMode((volume) => ball.current?.style.setProperty('--VoicePopup-volume', `${volume}`));
  const addTasks = useAddVoiceTasks();
  const [isLeaving, setIsLeaving] = useState(false);
  const { phase, drafts, end } = voice;

  /** Whether some of what the user has said may still become tasks. */
  const isIncomplete = voice.isThinking || voice.error !== null;
  const add = () => {
    setIsLeaving(false);
    addTasks(drafts);
    if (!isIncomplete) return end();
    for (const { id } of drafts) voice.remove(id);
  };
  const discard = () => {
    setIsLeaving(false);
    end();
  };
  const close = () => (drafts.length > 0 || isIncomplete ? setIsLeaving(true) : end());
  return (
    <>
      <div className="VoiceModeFloatingButton">
        {phase === 'starting' || phase === 'listening' || phase === 'away' ? (
          <VoicePopup {...voice} ballRef={ball} onAdd={add} onClose={close} />
        ) : (
          <TooltipSmallInfo text={title}>
            <IconButton className="VoiceModeFloatingButton__button" aria-label={title} onClick={voice.open}>
              <Mic aria-hidden />
            </IconButton>
          </TooltipSmallInfo>
        )}
      </div>
      <VoiceIntroduction isVisible={phase === 'introduction'} onEnable={voice.enable} onClose={end} />
      <VoicePermissionDenied {...deniedProps} isVisible={phase === 'denied' && !isLeaving} onClose={close} />
      <ConfirmModal
        isVisible={phase === 'unavailable' && !isLeaving}
        headerElement={title}
        mainElement={formatMessage('_.ai-voice-mode.no-microphone')}
        declineElement={formatMessage('_.buttons.close')}
        acceptElement={formatMessage('_.buttons.tryAgain')}
        onDecline={close}
        onAccept={() => void voice.listen()}
      />
      <VoiceUnsavedTasksModal
        isVisible={isLeaving}
        onClose={() => setIsLeaving(false)}
        onDiscard={discard}
        onAdd={add}
      />
      <ConfirmModal
        isVisible={phase === 'away' && !isLeaving}
        headerElement={formatMessage('_.ai-voice-mode.go-away.title')}
        mainElement={formatMessage('_.ai-voice-mode.go-away.description', { newLine: '' })}
        declineElement={formatMessage('_.buttons.stop')}
        acceptElement={formatMessage('_.buttons.continue')}
        onDecline={close}
        onAccept={() => void voice.listen()}
      />
    </>
  );
}
