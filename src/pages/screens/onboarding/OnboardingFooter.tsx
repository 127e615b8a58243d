import { useI18n } from '../../../i18n/useI18n';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { OnboardingTextButton } from './OnboardingTextButton';
import './OnboardingFooter.css';

interface OnboardingFooterProps {
  /** The skip button is shown only if this is set. */
  onSkipClick?: (() => void) | undefined;
  /** Gives the button the focus when this turns true, for tabs without a field. */
  isContinueFocused: boolean;
  isContinueEnabled: boolean;
  isContinueLoading: boolean;
  /** Shows in green that the invitations were sent. */
  isSent: boolean;
  onContinueClick: () => void;
}

export function OnboardingFooter({
  onSkipClick,
  isContinueFocused,
  isContinueEnabled,
  isContinueLoading,
  isSent,
  onContinueClick,
}: OnboardingFooterProps) {
  const { formatMessage } = useI18n();
  return (
    <footer className="OnboardingFooter">
      {onSkipClick && (
        <OnboardingTextButton onClick={onSkipClick}>
          {formatMessage('Onboarding.button.skip')}
        </OnboardingTextButton>
      )}
      <ConfirmDialogButton
        className="OnboardingFooter__continue"
        size="large"
        autoFocus={isContinueFocused}
        theme={isSent ? 'success' : 'primary'}
        disabled={!isContinueEnabled && !isSent}
        loading={isContinueLoading}
        onClick={onContinueClick}
      >
        {formatMessage(isSent ? '_.buttons.sent' : '_.buttons.continue')}
      </ConfirmDialogButton>
    </footer>
  );
}
