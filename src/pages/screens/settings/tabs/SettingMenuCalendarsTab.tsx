/*
 * Shows a login screen until the calendar providers are ready, then the connected accounts
 * followed by a row for connecting each kind of provider. Each account gets a header with a
 * disconnect button and, if its calendars loaded, one switch per calendar. Both components read
 * the same providers hook: the tab uses it to connect, an account to disconnect and to change
 * which calendars are shown.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { CalendarConnectionErrorReason } from '../../../../model/enums/CalendarConnectionErrorReason';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import type { CalendarProviderState } from '../../../data/calendar/records/CalendarProviderRecord';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ProviderIcon } from '../../../kit/icons/ProviderIcon';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { Switch } from '../../../kit/toggles/Switch';
import { ignoreDoubleClick } from '../../../kit/utils/ignoreDoubleClick';
import { openAppleCalendarDialog } from '../../../widgets/events/connections/openAppleCalendarDialog';
import { TasksMyDayRouteLogin } from '../../../widgets/events/connections/TasksMyDayRouteLogin';
import { CalendarDot } from '../../../widgets/events/form/CalendarDot';
import { useSettingsMenu } from '../SettingsMenuContext';
import './SettingMenuCalendarsTab.css';

/** The ID under which Google's birthdays are shown and hidden. They have no calendar of their own. */
const BIRTHDAYS = 'birthdays';

/** The connected calendar accounts, and which of their calendars are shown. */
export function SettingMenuCalendarsTab() {
  const { formatMessage } = useI18n();
  const { closeMenu } = useSettingsMenu();
  const { isReady, isFetching, connectingProvider, providerStates, connect } =
    thirdPartyCalendarsApi.useProviders();
  const connectWithGoogle = () => connect('google');
  const connectWithMicrosoft = () => connect('microsoft');
  // The login screen offers only Google and Microsoft. Apple can be connected from the list below,
  // once this state is over.
  if (!isReady) {
    return (
      <TasksMyDayRouteLogin
        isConnecting={isFetching}
        connectWithGoogle={connectWithGoogle}
        connectWithMicrosoft={connectWithMicrosoft}
        connectionError={CalendarConnectionErrorReason.NONE}
      />
    );
  }
  // Apple has a dialog of its own instead of the connect call of the other two, and the menu is
  // closed before it opens.
  const connectApple = () => {
    closeMenu();
    openAppleCalendarDialog();
  };
  // The provider selects the icon and the spinner, while the text only completes the message ID of
  // the name. They differ for Apple, whose name is looked up under icloud.
  const options = [
    { provider: 'google', text: 'google', onClick: connectWithGoogle },
    { provider: 'microsoft', text: 'microsoft', onClick: connectWithMicrosoft },
    { provider: 'apple', text: 'icloud', onClick: connectApple },
  ] as const;
  // The connect rows don't depend on the accounts above them, so a provider keeps its row after an
  // account has been connected.
  return (
    <>
      {providerStates.map((state) => (
        <CalendarAccount key={state.record.id} state={state} />
      ))}
      {options.map(({ provider, text, onClick }) => {
        const name = formatMessage(`SettingMenuCalendarsTab.calendarProvider.${text}`);
        return (
          <CardMenuSectionItem
            key={provider}
            icon={
              connectingProvider === provider ? (
                <LoadingSpinnerIcon size="medium" />
              ) : (
                <ProviderIcon provider={provider} size={18} />
              )
            }
            accessory={
              <ButtonInlineText
                theme="action"
                aria-label={`${formatMessage('SettingMenuCalendarsTab.connect')}: ${name}`}
                onClick={onClick}
              >
                <FormattedMessage id="SettingMenuCalendarsTab.connect" />
              </ButtonInlineText>
            }
          >
            {name}
          </CardMenuSectionItem>
        );
      })}
    </>
  );
}

/**
 * An account whose calendars failed to load shows an error row under its header. In a state that
 * is neither error nor success only the header is shown, and disconnecting stays possible in all
 * of them.
 */
function CalendarAccount({ state: { record, status, calendars } }: { state: CalendarProviderState }) {
  const { formatMessage } = useI18n();
  const { disconnect, isDisconnecting, calendarsPendingVisibilityChange, toggleCalendarVisibility } =
    thirdPartyCalendarsApi.useProviders();
  // The config may be missing, and it stores what is hidden, not what is shown. A calendar that
  // isn't listed is therefore on, and birthdays are on unless the setting is exactly false.
  const { disabledCalendars = [], showBirthdays } = record.config ?? {};
  // A made-up row in the shape of a calendar, so it can be rendered like the real ones. It borrows
  // the color of the primary calendar and has none if there is no such calendar.
  const birthdays = {
    id: BIRTHDAYS,
    summary: formatMessage('_.calendar.standard-calendars.birthdays'),
    color: calendars.find(({ isPrimary }) => isPrimary)?.color,
  };
  // Only Google accounts get the birthdays row, and it comes first.
  const rows = record.provider === 'google' ? [birthdays, ...calendars] : calendars;
  // A switch is disabled while its change is pending, looked up by account and calendar together,
  // such as a1/birthdays for an account with the ID a1. The calendar ID alone wouldn't do, as
  // every Google account has a row with the birthdays ID.
  return (
    <div className="SettingMenuCalendarsTab__account">
      <CardMenuSectionItem
        icon={<ProviderIcon provider={record.provider} size={18} />}
        accessory={
          isDisconnecting ? (
            <LoadingSpinnerIcon />
          ) : (
            <ButtonInlineText
              theme="action"
              aria-label={`${formatMessage('SettingMenuCalendarsTab.disconnect')}: ${record.name}`}
              onClick={() => {
                // The next account moves up, so the second half of a double click would disconnect that one too.
                ignoreDoubleClick();
                disconnect(record.id);
              }}
            >
              <FormattedMessage id="SettingMenuCalendarsTab.disconnect" />
            </ButtonInlineText>
          )
        }
      >
        <bdi data-private="lipsum">{record.name}</bdi>
      </CardMenuSectionItem>
      {status === 'error' && (
        <CardMenuSectionItem>
          <FormattedMessage id="SettingMenuCalendarsTab.calendarError" />
        </CardMenuSectionItem>
      )}
      {status === 'success' &&
        rows.map(({ id, summary, color }) => (
          <CardMenuSectionItem
            key={id}
            isLabel
            icon={<CalendarDot color={color} size="small" />}
            accessory={
              <Switch
                size="small"
                label={summary}
                checked={id === BIRTHDAYS ? showBirthdays !== false : !disabledCalendars.includes(id)}
                disabled={calendarsPendingVisibilityChange[`${record.id}/${id}`]}
                onChange={() => toggleCalendarVisibility(record.id, id)}
              />
            }
          >
            <bdi data-private="lipsum">{summary}</bdi>
          </CardMenuSectionItem>
        ))}
    </div>
  );
}
