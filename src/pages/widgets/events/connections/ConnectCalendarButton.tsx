/*
 * Renders a button that starts connecting one calendar provider, with a spinner in place of the
 * provider's icon while a connection is under way. A click is tracked first and then handed to the
 * caller, which does the actual connecting.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import './ConnectCalendarButton.css';

/**
 * Maps a provider to the last part of its translation id. The two differ for 'apple', which gives
 * 'TasksMyDayRouteLogin.buttons.icloud'.
 */
const BUTTONS = {
  google: 'google',
  microsoft: 'microsoft',
  apple: 'icloud',
} as const;

interface ConnectCalendarButtonProps {
  provider: keyof typeof BUTTONS;
  /** Shows a spinner. The button still works, because the user may have closed the browser's page. */
  isConnecting: boolean;
  disabled?: boolean;
  onClick: () => void;
}

export function ConnectCalendarButton({
  provider,
  isConnecting,
  disabled,
  onClick,
}: ConnectCalendarButtonProps) {
  const analytics = useAnalytics();
  return (
    <ButtonRounded
      theme="secondary"
      className="ConnectCalendarButton"
      disabled={disabled}
      onClick={() => {
        // Without analytics the tracking is skipped and the click still reaches the caller.
        analytics?.track('permission_requested', { extra_str1: 'calendar' });
        onClick();
      }}
    >
      {isConnecting ? <LoadingSpinnerIcon size="medium" /> : <ProviderIcon provider={provider} size={18} />}
      <FormattedMessage id={`TasksMyDayRouteLogin.buttons.${BUTTONS[provider]}`} />
    </ButtonRounded>
  );
}
