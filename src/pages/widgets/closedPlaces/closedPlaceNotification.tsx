import { truncateText } from '../../../base/truncateText';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MiniToastNotificationSpec } from '../../kit/toasts/MiniToastNotificationSpec';

/** A toast is a single line, and a longer name would leave no room for what has happened. */
const MAX_NAME_LENGTH = 40;

/**
 * Says why something that the user was looking at has closed. The toast waits until it is read, because the user may be
 * away.
 */
export function closedPlaceNotification(
  reason: 'archived' | 'noAccess' | 'taskGone',
  name: string,
): MiniToastNotificationSpec {
  return {
    id: 'closedPlace',
    theme: 'DEFAULT',
    message: (
      <FormattedMessage id={`ClosedPlace.${reason}`} values={{ name: truncateText(name, MAX_NAME_LENGTH) }} />
    ),
    yieldsToNext: true,
    actionsId: ['DISMISS'],
    renderButton: () => <FormattedMessage id="_.buttons.dismiss" />,
    onActionClick: () => {},
  };
}
