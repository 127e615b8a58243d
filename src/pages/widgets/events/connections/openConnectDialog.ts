import { logErrorBound } from '../../../../base/logError';
import { openModal } from '../../../kit/modals/openModal';

/** Opens the dialog that offers to connect a calendar. `isPermissionsError` explains why it opens again. */
export function openConnectDialog(options: { isPermissionsError?: boolean } = {}): void {
  import('./MyCalendarNoProvidersModal')
    .then(({ MyCalendarNoProvidersModal }) => openModal(MyCalendarNoProvidersModal, options))
    .catch(logErrorBound('openConnectDialog()'));
}
