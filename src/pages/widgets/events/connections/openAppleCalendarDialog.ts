/*
 * Loads the iCloud dialog on demand and then opens it as a modal. Callers get no promise, so a
 * failed load ends in the error log here.
 */
import { logErrorBound } from '../../../../base/logError';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import { openModal } from '../../../kit/modals/openModal';

const dialogModule = new LazyModule(() => import('./ConnectAppleCalendarModal'));

/** Opens the dialog that connects an iCloud account. */
export function openAppleCalendarDialog(): void {
  dialogModule
    .loadDialog()
    .then(({ ConnectAppleCalendarModal }) => openModal(ConnectAppleCalendarModal))
    .catch(logErrorBound('openAppleCalendarDialog()'));
}
