import { logErrorBound } from '../../../../base/logError';
import { LazyModule } from '../../../kit/hooks/LazyModule';
import { openModal } from '../../../kit/modals/openModal';

const dialogModule = new LazyModule(() => import('./MyCalendarNoProvidersModal'));

/** Opens the dialog that offers to connect a calendar. `isPermissionsError` explains why it opens again. */
export function openConnectDialog(options: { isPermissionsError?: boolean } = {}): void {
  dialogModule
    .loadDialog()
    .then(({ MyCalendarNoProvidersModal }) => openModal(MyCalendarNoProvidersModal, options))
    .catch(logErrorBound('openConnectDialog()'));
}
