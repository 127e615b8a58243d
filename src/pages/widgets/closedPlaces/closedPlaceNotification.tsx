import { useEffect } from 'react';
import { truncateText } from '../../../base/truncateText';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { StoreClient } from '../../data/store/StoreClient';
import type { MiniToastNotificationSpec } from '../../kit/toasts/MiniToastNotificationSpec';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** A toast is a single line, and a longer name would leave no room for what has happened. */
export const MAX_NAME_LENGTH = 40;

const TOAST_ID = 'closedPlace';

/** Milliseconds that the toast stays after the user has pressed a key or the pointer while it was shown. */
export const READING_TIME = 8000;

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

/** Dismisses the toast some time after the user has shown to be present, since nobody presses "Dismiss" at once. */
function useDismissOnceRead(): void {
  const toasts = useMiniToastNotifications();
  useEffect(() => {
    const controller = new AbortController();
    let timer: ReturnType<typeof setTimeout> | undefined;
    const handleInput = () => {
      timer ??= setTimeout(() => toasts.delete(TOAST_ID), READING_TIME);
    };
    for (const type of ['pointerdown', 'keydown']) {
      window.addEventListener(type, handleInput, { capture: true, signal: controller.signal });
    }
    return () => {
      controller.abort();
      clearTimeout(timer);
    };
  }, [toasts]);
}

/** Dismisses its toast when somebody restores the place or invites the user again. */
function ClosedPlaceMessage({ reason, place, client }: ClosedPlaceMessageProps) {
  const toasts = useMiniToastNotifications();
  useDismissOnceRead();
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
    // With a key, the next place gets its own time to be read.
    message: <ClosedPlaceMessage key={place.id} reason={reason} place={place} client={client} />,
    yieldsToNext: true,
    actionsId: ['DISMISS'],
    renderButton: () => <FormattedMessage id="_.buttons.dismiss" />,
    onActionClick: () => {},
  };
}
