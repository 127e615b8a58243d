import { Mic, MicOff } from 'lucide-react';
import { type Ref, useEffect, useRef } from 'react';
import type { MessageId } from '../../../../i18n/MessageId';
import { useI18n } from '../../../../i18n/useI18n';
import { isServiceLocal } from '../../../../model/config/getServiceOrigin';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { CloseButton } from '../../../kit/buttons/CloseButton';
import { ConfirmDialogButton } from '../../../kit/buttons/ConfirmDialogButton';
import { IconButton } from '../../../kit/buttons/IconButton';
import { classNames } from '../../../kit/utils/classNames';
import type { useVoiceMode } from './useVoiceMode';
import { VoiceTaskCard } from './VoiceTaskCard';
import './VoicePopup.css';

interface VoicePopupProps
  extends Pick<
    ReturnType<typeof useVoiceMode>,
    'phase' | 'isMuted' | 'isSpeaking' | 'isThinking' | 'drafts' | 'error' | 'toggleMute' | 'remove' | 'retry'
  > {
  /** The element whose size follows the loudness in `--VoicePopup-volume`. */
  ballRef: Ref<HTMLDivElement>;
  onAdd: () => void;
  onClose: () => void;
}

/** Shows whether the application is listening, and the tasks that it has recognized. */
export function VoicePopup({
  phase,
  isMuted,
  isSpeaking,
  isThinking,
  drafts,
  error,
  toggleMute,
  remove,
  retry,
  ballRef,
  onAdd,
  onClose,
}: VoicePopupProps) {
  const { formatMessage } = useI18n();
  const popup = useRef<HTMLElement>(null);
  useEffect(() => popup.current?.focus(), []);
  const getStatus = (): MessageId => {
    if (phase === 'starting') return '_.ai-voice-mode.loading';
    if (isMuted) return '_.ai-voice-mode.popup.mute-is-on';
    if (isSpeaking) return '_.ai-voice-mode.popup.listening';
    return isThinking ? '_.ai-voice-mode.popup.thinking' : '_.ai-voice-mode.popup.start-talking';
  };
  const muteText = formatMessage(isMuted ? '_.buttons.unmute' : '_.buttons.mute');
  return (
    <section
      ref={popup}
      className="VoicePopup"
      aria-label={formatMessage('_.ai-voice-mode.title')}
      tabIndex={-1}
      onKeyDown={(event) => {
        if (event.key !== 'Escape') return;
        event.stopPropagation();
        onClose();
      }}
    >
      <header>
        <h2>{formatMessage('_.ai-voice-mode.title')}</h2>
        <CloseButton size="small" onClick={onClose} />
      </header>
      <div className="VoicePopup__state">
        <div
          ref={ballRef}
          className={classNames('VoicePopup__ball', isMuted && 'VoicePopup__ball--isMuted')}
        />
        <p role="status">{formatMessage(getStatus())}</p>
        <IconButton
          aria-label={muteText}
          aria-pressed={isMuted}
          disabled={phase !== 'listening'}
          onClick={toggleMute}
        >
          {isMuted ? <MicOff aria-hidden /> : <Mic aria-hidden />}
        </IconButton>
      </div>
      {isServiceLocal() && <p className="VoicePopup__note">{formatMessage('_.ai-voice-mode.sample')}</p>}
      {error && (
        <p className="VoicePopup__error" role="alert">
          {formatMessage(error)}{' '}
          <ButtonInlineText onClick={retry}>{formatMessage('_.buttons.tryAgain')}</ButtonInlineText>
        </p>
      )}
      {drafts.length > 0 && (
        <>
          <ul>
            {drafts.map((draft) => (
              <VoiceTaskCard key={draft.id} task={draft} onRemove={remove} />
            ))}
          </ul>
          <ConfirmDialogButton fullWidth theme="primary" loading={isSpeaking || isThinking} onClick={onAdd}>
            {formatMessage('_.ai-voice-mode.add-tasks')}
          </ConfirmDialogButton>
        </>
      )}
    </section>
  );
}
