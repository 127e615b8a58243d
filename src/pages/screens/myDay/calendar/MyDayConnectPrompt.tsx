/*
 * Offers one button for each of three calendar providers. Google and Microsoft go through the
 * connect function from the props, while Apple opens a dialog of its own. During a fetch all the
 * buttons are disabled, and the provider being connected shows a spinner in place of its icon.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { openAppleCalendarDialog } from '../../../widgets/events/connections/openAppleCalendarDialog';
import './MyDayConnectPrompt.css';

/**
 * Taken from the result of the hook, so that the caller can spread that result into the props.
 */
type MyDayConnectPromptProps = Pick<
  ReturnType<typeof thirdPartyCalendarsApi.useProviders>,
  'connect' | 'connectingProvider' | 'isFetching'
>;

/** Invites a user without a calendar to connect one. */
export function MyDayConnectPrompt({ connect, connectingProvider, isFetching }: MyDayConnectPromptProps) {
  // The literal types have to stay, because each provider name also completes a message id.
  const options = [
    ['google', () => connect('google')],
    ['microsoft', () => connect('microsoft')],
    ['apple', () => openAppleCalendarDialog()],
  ] as const;
  return (
    <>
      <p>
        <FormattedMessage id="MyDayRouteCalendar.joinMeetings" />
      </p>
      <div className="MyDayConnectPrompt__buttons">
        {options.map(([provider, connectProvider]) => (
          <ButtonRounded key={provider} theme="reminder" disabled={isFetching} onClick={connectProvider}>
            {connectingProvider === provider ? (
              <LoadingSpinnerIcon />
            ) : (
              <ProviderIcon provider={provider} size={14} />
            )}
            <FormattedMessage id={`MyDayRouteCalendar.connectButton.${provider}`} />
          </ButtonRounded>
        ))}
      </div>
    </>
  );
}
