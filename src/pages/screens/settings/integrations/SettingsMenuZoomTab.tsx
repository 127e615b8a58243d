/*
 * Shows whether a Zoom account is connected and offers one button that connects or disconnects it.
 * The list of meeting providers is the source of truth, while a local flag only remembers that a
 * connection was started, to show the waiting text until an account appears in the list.
 */
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import {
  useMeetingProvidersState,
  useSyncMeetingZoomDisconnect,
} from '../../../data/integrations/useMeetingProvidersState';
import { UserAbortError, useConnectZoom } from '../../../data/integrations/zoomConnection';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { useDialogRequest } from '../../../data/rest/useDialogRequest';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import './SettingsMenuZoomTab.css';

/** Connects and disconnects the Zoom account with which meetings are created. */
export function SettingsMenuZoomTab() {
  const [providers, setProviders, , failure] = useMeetingProvidersState();
  const [isWaiting, setIsWaiting] = useState(false);
  const connect = useConnectZoom();
  const disconnect = useSyncMeetingZoomDisconnect();
  const { isBusy, run } = useDialogRequest(() => {});
  // Undefined both while the list is loading and when Zoom isn't connected. The rendering below
  // tells the two apart by checking the list itself.
  const account = providers?.find(({ provider }) => provider === 'zoom');
  // A failure replaces the page only if no account is known, so a failed later fetch doesn't hide
  // a connected account or its disconnect button.
  if (failure && !account) {
    return (
      <p className="SettingsMenu__hint" role="alert">
        <RequestErrorMessage error={failure.error} />
      </p>
    );
  }
  const handleConnect = () =>
    run(async () => {
      // The user goes on in the browser. The account is fetched again when they come back to this window.
      await connect().catch((error) => {
        // An abort by the user isn't shown as an error. Other errors are passed on, and the
        // waiting text isn't set for them.
        if (!(error instanceof UserAbortError)) throw error;
      });
      setIsWaiting(true);
    });
  const handleDisconnect = () =>
    run(async () => {
      // The steps below run only after this has succeeded, so a failed request leaves the account
      // on display.
      await disconnect();
      setIsWaiting(false);
      // An empty list means loaded without an account, so the connect button returns at once. Null
      // would show the button as loading.
      setProviders([]);
    });
  // Until the list has loaded, the status text is left empty and the button shows as loading.
  return (
    <div className="SettingsMenu__text">
      <div className="SettingsMenuZoomTab__state">
        <p role="status">
          {providers && (
            <FormattedMessage
              id={
                account
                  ? 'SettingsMenuZoomTab.connected'
                  : isWaiting
                    ? 'SettingsMenuZoomTab.waiting'
                    : 'SettingsMenuZoomTab.description'
              }
            />
          )}
        </p>
        {account && <b>{account.name}</b>}
      </div>
      <ButtonBlock
        theme={providers && !account ? 'primary' : 'default'}
        isLoading={isBusy || !providers}
        onClick={() => void (account ? handleDisconnect() : handleConnect())}
      >
        <FormattedMessage id={account ? '_.buttons.disconnect' : '_.buttons.connect'} />
      </ButtonBlock>
    </div>
  );
}
