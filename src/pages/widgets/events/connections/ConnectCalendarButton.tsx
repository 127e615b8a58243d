import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import './ConnectCalendarButton.css';

const BUTTONS = {
  google: 'google',
  microsoft: 'microsoft',
  apple: 'icloud',
} as const;

interface ConnectCalendarButtonProps {
  provider: keyof typeof BUTTONS;
  isConnecting: boolean;
  onClick: () => void;
}

export function ConnectCalendarButton({ provider, isConnecting, onClick }: ConnectCalendarButtonProps) {
  const analytics = useAnalytics();
  return (
    <ButtonRounded
      theme="secondary"
      className="ConnectCalendarButton"
      isLoading={isConnecting}
      disabled={isConnecting}
      onClick={() => {
        analytics?.track('permission_requested', { extra_str1: 'calendar' });
        onClick();
      }}
    >
      <ProviderIcon provider={provider} size={18} />
      <FormattedMessage id={`TasksMyDayRouteLogin.buttons.${BUTTONS[provider]}`} />
    </ButtonRounded>
  );
}
