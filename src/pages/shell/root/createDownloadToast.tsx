/*
 * Turns the message about an ended download into the spec of a toast. It shows nothing itself;
 * `toasts` is used only later, when a click on the button fails to open the folder.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { EndedDownloadMessage } from '../../../model/ipc/EndedDownloadMessage';
import { errorNotification } from '../../kit/toasts/errorNotification';
import {
  type MiniToastNotificationSpec,
  MiniToastNotificationTheme,
} from '../../kit/toasts/MiniToastNotificationSpec';
import type { MiniToastNotificationsService } from '../../kit/toasts/MiniToastNotificationsContext';

/** Says where the file is, with a button that opens the folder, or that it could not be saved. */
export function createDownloadToast(
  { name, folder, isSaved }: EndedDownloadMessage,
  openFolder: () => Promise<boolean>,
  toasts: MiniToastNotificationsService,
): MiniToastNotificationSpec {
  // A failed download leaves here, so its toast has neither `folder` nor an open button.
  if (!isSaved) return errorNotification(<FormattedMessage id="AppDownloads.notSaved" values={{ name }} />);
  return {
    theme: MiniToastNotificationTheme.ACTION,
    message: <FormattedMessage id="AppDownloads.saved" values={{ folder, name }} />,
    actionsId: ['OPEN', 'DISMISS'],
    // Every id other than OPEN gets the dismiss label, so a third action needs its own case here.
    renderButton: (action) => (
      <FormattedMessage id={action === 'OPEN' ? 'AppDownloads.openFolder' : '_.buttons.dismiss'} />
    ),
    onActionClick(action) {
      if (action !== 'OPEN') return;
      void openFolder().then((isOpened) => {
        if (!isOpened) toasts.set(errorNotification());
      });
    },
    yieldsToNext: true,
    leaves: 'onceRead',
  };
}
