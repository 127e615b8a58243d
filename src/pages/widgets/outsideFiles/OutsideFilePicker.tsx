import { useI18n } from '../../../i18n/useI18n';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import type { OutsideFileStore } from '../../data/outsideFiles/OutsideFile';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { BoxFilePicker } from './BoxFilePicker';
import { DropboxFilePicker } from './DropboxFilePicker';
import { GoogleDriveFilePicker } from './GoogleDriveFilePicker';
import { OneDriveFilePicker } from './OneDriveFilePicker';
import { OUTSIDE_FILE_STORES } from './OUTSIDE_FILE_STORES';
import type { PickerProps } from './usePickerTask';

const PICKERS = {
  google_drive: GoogleDriveFilePicker,
  dropbox: DropboxFilePicker,
  onedrive: OneDriveFilePicker,
  box: BoxFilePicker,
};

/** Signs in to a store and shows its picker. If that fails, it says so and closes. */
export function OutsideFilePicker({
  store,
  ...props
}: Omit<PickerProps, 'onError'> & { store: OutsideFileStore }) {
  const { formatMessage } = useI18n();
  const toasts = useMiniToastNotifications();
  const onPick = useStableCallback(props.onPick);
  const onClose = useStableCallback(props.onClose);
  const onError = useStableCallback((error: unknown) => {
    VelmoErrorReporter.captureException(error);
    toasts.set(
      briefErrorNotification(
        formatMessage('AddCardContentButton.not-connected', {
          name: formatMessage(OUTSIDE_FILE_STORES[store]),
        }),
      ),
    );
    onClose();
  });
  const Picker = PICKERS[store];
  return <Picker onPick={onPick} onClose={onClose} onError={onError} />;
}
