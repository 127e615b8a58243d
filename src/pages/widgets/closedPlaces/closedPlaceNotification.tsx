import { useEffect } from 'react';
import { truncateText } from '../../../base/truncateText';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { StoreClient } from '../../data/store/StoreClient';
import type { MiniToastNotificationSpec } from '../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** A toast is a single line, and a longer name would leave no room for what has happened. */
export const MAX_NAME_LENGTH = 40;

const TOAST_ID = 'closedPlace';

/** The workspace, board, grocery list or card that the user can no longer open. */
interface ClosedPlace {
  readonly id: string;
  readonly name: string;
}

interface ClosedPlaceMessageProps {
  reason: 'archived' | 'noAccess' | 'taskGone';
  place: ClosedPlace;
  client: StoreClient;
}

/** Dismisses its toast when somebody restores the place or invites the user again. */
function ClosedPlaceMessage({ reason, place, client }: ClosedPlaceMessageProps) {
  const toasts = useMiniToastNotifications();
  useEffect(
    () =>
      client.onAnyUpdate(({ changes }) => {
        const records = Object.values(changes).map((records) => records.get(place.id));
        // Text that was being typed when the place closed is saved as a local edit, which the service will refuse.
        if (records.some((record) => record && !record.dirty)) toasts.delete(TOAST_ID);
      }),
    [client, toasts, place.id],
  );
  return (
    <FormattedMessage
      id={`ClosedPlace.${reason}`}
      values={{ name: truncateText(place.name, MAX_NAME_LENGTH) }}
    />
  );
}

/**
 * Says why something that the user was looking at has closed. The toast waits until the user is there to read it.
 */
export function closedPlaceNotification(
  reason: ClosedPlaceMessageProps['reason'],
  place: ClosedPlace,
  client: StoreClient,
): MiniToastNotificationSpec {
  return {
    id: TOAST_ID,
    theme: 'DEFAULT',
    message: <ClosedPlaceMessage reason={reason} place={place} client={client} />,
    yieldsToNext: true,
    leaves: 'atNextInput',
    actionsId: ['DISMISS'],
    renderButton: () => <FormattedMessage id="_.buttons.dismiss" />,
    onActionClick: () => {},
  };
}
