import { ListChecks, Mic, Sparkles } from 'lucide-react';
import type { CSSProperties } from 'react';
import { useI18n } from '../../../../i18n/useI18n';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentBody } from '../../../kit/modals/CardModalContentBody';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import './VoiceIntroduction.css';

const CARDS = [
  { Icon: Mic, text: '_.ai-voice-mode.permissions.card1' },
  { Icon: Sparkles, text: '_.ai-voice-mode.permissioms.card2' },
  { Icon: ListChecks, text: '_.ai-voice-mode.permissions.card3' },
] as const;

interface VoiceIntroductionProps {
  isVisible: boolean;
  onEnable: () => Promise<void>;
  onClose: () => void;
}

/** Explains the voice mode before its first use. */
export function VoiceIntroduction({ isVisible, onEnable, onClose }: VoiceIntroductionProps) {
  const { formatMessage } = useI18n();
  return (
    <BackdropCardModal isVisible={isVisible} onClose={onClose}>
      <CardModalContent>
        <CardModalContentHeader>{formatMessage('_.ai-voice-mode.title')}</CardModalContentHeader>
        <CardModalContentBody>
          <div className="VoiceIntroduction">
            <p>{formatMessage('_.ai-voice-mode.permssions.line1')}</p>
            <ol>
              {CARDS.map(({ Icon, text }, index) => (
                <li key={text} style={{ '--VoiceIntroduction-index': index } as CSSProperties}>
                  <Icon aria-hidden />
                  {formatMessage(text)}
                </li>
              ))}
            </ol>
            <p>{formatMessage('_.ai-voice-mode.permissions.line2')}</p>
            <ButtonBlock theme="primary" onClick={() => void onEnable()}>
              {formatMessage('_.ai-voice-mode.enable-microphone')}
            </ButtonBlock>
          </div>
        </CardModalContentBody>
      </CardModalContent>
    </BackdropCardModal>
  );
}
