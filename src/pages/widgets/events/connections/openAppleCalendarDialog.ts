import { logErrorBound } from '../../../../base/logError';
import { openModal } from '../../../kit/modals/openModal';

/** Opens the dialog that connects an iCloud account. */
export function openAppleCalendarDialog(): void {
  import('./ConnectAppleCalendarModal')
    .then(({ ConnectAppleCalendarModal }) => openModal(ConnectAppleCalendarModal))
    .catch(logErrorBound('openAppleCalendarDialog()'));
}
